import { ResourceSlice } from '@/core/slices';

/** A meeting that a message tells of. */
export interface AttachedConference {
  readonly id: number;
  readonly subject: string;
  readonly access_code: string;
  readonly is_past: boolean;
}

class ConferenceCalls extends ResourceSlice<AttachedConference> {
  constructor() {
    super('conferenceCalls', { path: '/conference_calls', mergeOnFetch: true });
  }

  /** The meeting is over; the service says so with a message of its own. */
  readonly callEnded = this.action('callEnded', ({ records }, call: { conference_call_id: number }) => {
    const ended = records.find(({ id }) => id === call.conference_call_id);
    if (ended) ended.is_past = true;
  });
}

export const conferenceCalls = new ConferenceCalls();
