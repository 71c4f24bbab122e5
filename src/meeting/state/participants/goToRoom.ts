import { MediaStreamStore, VideoStore } from '@/media';
import { ParticipantActions } from './ParticipantActions';
import { ParticipantStore } from './ParticipantStore';

const readPresence = () =>
  [
    ParticipantStore.isCurrentOnCall(),
    MediaStreamStore.isCameraWanted(),
    ParticipantStore.isCurrentMuted(),
    VideoStore.getCameraDevices(),
  ] as const;
let presence: ReturnType<typeof readPresence> | undefined;

/**
 * Leaves this room of the meeting for another one, and is there as here: muted or heard, seen or not. Whoever has left
 * already, as after a second press, goes as they were before.
 */
export function goToRoom(path: string): void {
  if (!presence || !ParticipantStore.getCurrent()?.isLeft) presence = readPresence();
  ParticipantActions.leaveConference();
  ParticipantActions.changeRooms(path, ...presence);
}
