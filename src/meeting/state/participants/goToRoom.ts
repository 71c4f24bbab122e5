import { VideoStore } from '@/media';
import { ParticipantActions } from './ParticipantActions';
import { ParticipantStore } from './ParticipantStore';

/** Leaves this room of the meeting for another one, and is there as here: muted or heard, seen or not. */
export function goToRoom(path: string): void {
  ParticipantActions.leaveConference();
  ParticipantActions.changeRooms(
    path,
    ParticipantStore.isCurrentOnCall(),
    ParticipantStore.isCurrentCameraActive(),
    ParticipantStore.isCurrentMuted(),
    VideoStore.getCameraDevices(),
  );
}
