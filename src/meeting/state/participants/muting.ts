import { dispatch } from '@/core/dispatcher';
import { VideoActions } from '@/media';
import { ConferenceCall } from '../conference';
import { HeldEvents } from './HeldEvents';
import { ParticipantAPI } from './ParticipantAPI';
import type { ParticipantId } from './participantPayloads';

/** What the engine notices of the viewer's media; it waits while their microphone opens. */
export const mediaEvents = new HeldEvents();
export const isOwn = (id: ParticipantId) => String(id) === String(ConferenceCall.getParticipantId());

/** The viewer thought better of it after they had asked to speak, or was muted while their microphone opened. */
let isWithdrawn = false;
/** Their wish was granted, and the microphone opens. */
let isOpening = false;

/** `fromServer`: the service muted the viewer, and the microphone follows. True when it is off now. */
export async function mute(id: number, fromServer = false): Promise<boolean> {
  if (!isOwn(id)) {
    if (!fromServer) ParticipantAPI.mute(id);
    return false;
  }
  // what the service said before it gave permission doesn't take that back
  if (!fromServer || isOpening) isWithdrawn = true;
  if (fromServer) mediaEvents.release();
  const stopped = await VideoActions.stopAudio();
  if (fromServer) return stopped;
  dispatch({ type: 'UPDATE_LOCAL_PARTICIPANT', data: { hotkeyUnmute: false, muted: 1, isMuted: true } });
  ParticipantAPI.mute(id);
  return stopped;
}

/**
 * Nobody unmutes themselves: they ask, the service permits (`requested`), the microphone starts, and then it is said.
 * True when the microphone is heard now.
 */
export async function unmute(id: number, fromServer = false, requested = false): Promise<boolean> {
  if (!fromServer) {
    if (!isOwn(id)) ParticipantAPI.unmute(id);
    else {
      isWithdrawn = false;
      ParticipantAPI.requestUnmute(id);
    }
    return false;
  }
  if (!isOwn(id) || (requested && isWithdrawn)) return false;
  if (!requested) {
    mediaEvents.release();
    return VideoActions.startAudio();
  }
  mediaEvents.hold();
  isOpening = true;
  // permission may come when the call is over
  const started = await VideoActions.startAudio().catch(() => false);
  isOpening = false;
  if (!started) {
    // There is no microphone to hear: everybody goes on seeing the mute mark.
    mediaEvents.release();
    return false;
  }
  if (isWithdrawn) {
    mediaEvents.release();
    await VideoActions.stopAudio();
    return false;
  }
  dispatch({ type: 'UPDATE_LOCAL_PARTICIPANT', data: { hotkeyUnmute: true, muted: 0, isMuted: false } });
  ParticipantAPI.unmute(id);
  return true;
}
