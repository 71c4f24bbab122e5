import { WaitingRoomStatus } from '@/core/constants';
import { ParticipantStore } from '@/meeting/state';

/**
 * Whether the viewer may come in: "open", or what holds them back. "phone": they are still in the meeting on their
 * phone, which hands over to this device.
 */
export type Admission = 'open' | 'phone' | 'waiting' | 'left' | 'denied';

const { WAITING, WAITING_AGAIN, LEFT, DENIED } = WaitingRoomStatus;
const byStatus: Readonly<Partial<Record<WaitingRoomStatus, Admission>>> = {
  [WAITING]: 'waiting',
  [WAITING_AGAIN]: 'waiting',
  [LEFT]: 'left',
  [DENIED]: 'denied',
};

export function readAdmission(): Admission {
  if (ParticipantStore.getLinkedParticipant()?.isOnCall) return 'phone';
  const status = ParticipantStore.currentWaitingRoomStatus();
  return (status && byStatus[status]) ?? 'open';
}

export interface Situation {
  /** The page closes, or the viewer has turned away. */
  readonly isLeaving: boolean;
  /** There was no place left when they came. */
  readonly isFull: boolean;
  readonly isOrganizer: boolean;
  readonly isVideoRecorder: boolean;
  readonly hasChosen: boolean;
  readonly admission: Admission;
  readonly showsPhoneDetails: boolean;
  /** Whether they can check their devices first. */
  readonly hasSettings: boolean;
}

export type JoinView =
  'leaving' | 'full' | 'room' | Exclude<Admission, 'open'> | 'phoneDetails' | 'settings' | 'method';

/** The first that fits. */
export function joinViewOf(situation: Situation): JoinView {
  const { isFull, isOrganizer, isVideoRecorder, admission } = situation;
  if (situation.isLeaving) return 'leaving';
  if (isFull && !isOrganizer && !isVideoRecorder) return 'full';
  if (situation.hasChosen) return isVideoRecorder || admission === 'open' ? 'room' : admission;
  if (situation.showsPhoneDetails) return 'phoneDetails';
  return situation.hasSettings ? 'settings' : 'method';
}
