import { getHeapStatistics } from 'node:v8';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Account } from '../../people/accounts/Account';

/** About how many bytes the meetings of one account may take. All lie in the memory, also after the service's next start. */
const MOST_BYTES = 64e6;
const PARTICIPANT_BYTES = 1_000;

/**
 * About how many bytes all meetings may take: whoever adds hosts, or signs up again and again, has many calendars. They
 * lie there twice, and once more while the service starts.
 */
export const room = { ofAll: getHeapStatistics().heap_size_limit / 8 };
/** When that much is taken, who has few meetings still plans others, up to half as much again. */
const FEW_BYTES = 200_000;

/** To write down all plans of everybody takes seconds: the others' are known from when they were last looked at. */
const known = new WeakMap<Meeting, number>();
function bytesOf(meeting: Meeting, isExact: boolean): number {
  const { agenda, plan, participants } = meeting;
  const held = isExact ? undefined : known.get(meeting);
  const bytes = held ?? JSON.stringify([agenda, plan]).length;
  if (held === undefined) known.set(meeting, bytes);
  return bytes + participants.length * PARTICIPANT_BYTES;
}

/** Whether an organizer's calendar can take another meeting; or, with `isPlanned`, the next one of a series that it has. */
export function hasRoom(
  { data }: Pick<Service, 'data'>,
  { id }: Account,
  { isPlanned = false } = {},
): boolean {
  let own = 0;
  let all = 0;
  for (const meeting of data.meetings) {
    const isOwn = meeting.organizer_id === id;
    const bytes = bytesOf(meeting, isOwn);
    all += bytes;
    if (isOwn) own += bytes;
  }
  const most = isPlanned || all <= room.ofAll ? MOST_BYTES : FEW_BYTES;
  return own <= most && all <= room.ofAll * 1.5;
}
