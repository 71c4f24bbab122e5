import { isEqual } from 'es-toolkit';
import type { ParticipantRecord } from '@/meeting/state';

const stateOf = (one: ParticipantRecord) => ({
  id: Number(one.id),
  name: String(one.name ?? ''),
  isCurrent: Boolean(one.isCurrent),
  isOrganizer: Boolean(one.isOrganizer),
  isModerator: Boolean(one.isModerator),
  isObserver: Boolean(one.isObserver),
  isJoining: Boolean(one.isJoining),
  isOnCall: Boolean(one.isOnCall),
  isViewingOnly: Boolean(one.isViewingOnly),
  isLeft: Boolean(one.isLeft),
  isMuted: Boolean(one.isMuted),
  isCameraOn: Boolean(one.video?.camera),
  isPhone: Boolean(one.isPhone),
  isInternet: Boolean(one.isInternet),
  isStreaming: Boolean(one.isStreaming),
  isBlocked: Boolean(one.blocked),
  handRaised: Boolean(one.handRaised),
});

/** What other sites learn of a participant. */
export class ParticipantState {
  /** The record that it was made of: while the store hands out the same one, nothing has changed. */
  readonly record: ParticipantRecord;
  readonly state: ReturnType<typeof stateOf>;

  constructor(record: ParticipantRecord) {
    this.record = record;
    this.state = stateOf(record);
  }

  equals = (other: ParticipantState | undefined): boolean =>
    other !== undefined && isEqual(this.state, other.state);
}
