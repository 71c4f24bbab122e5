import { HotKey } from '@/core/constants';
import { Platform } from '@/core/platform';
import type { Message } from '@/locales';
import { MediaActions, Phone, VideoStore } from '@/media';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command, type CommandLook } from './Command';

const LABEL = 'button_bar.audio';

const isReady = () => VideoStore.isVideoReady() && !VideoStore.isVideoConnectionFailed();
/**
 * Also while the connection is interrupted: the others may hear the viewer still, or will again in a moment, and
 * nobody may be kept from muting themselves.
 */
const isConnected = () => ParticipantStore.isCurrentOnCall() && VideoStore.hasJoined() && Phone.isOnCall();

function look(): CommandLook {
  const isMuted = ParticipantStore.isCurrentMuted();
  if (!isConnected()) {
    const isPossible = isReady() && Phone.isUserAgentConnected();
    const tooltip = isPossible ? 'button_bar.audio_tooltip' : 'button_bar.audio_tooltip_disconnected';
    return { icon: 'headphones', label: LABEL, tooltip, isPossible };
  }
  if (!isMuted)
    return {
      icon: 'microphone',
      label: LABEL,
      state: 'live',
      tooltip: Platform.hotkeySuffix('button_bar.mute'),
      isPossible: true,
    };
  const canUnmute = ConferenceCall.canUnmute();
  const isPossible = canUnmute && isReady();
  let tooltip: Message = Platform.hotkeySuffix('button_bar.unmute');
  if (!canUnmute) tooltip = 'button_bar.hard_muted_tooltip';
  else if (!isPossible) tooltip = 'button_bar.audio_tooltip_disconnected';
  return { icon: 'microphone-slash', label: LABEL, state: 'off', tooltip, isPossible };
}

/** The viewer's microphone: muting acts at once, unmuting asks first. Without audio it connects that. */
export const toggleAudio = new Command({
  follows: [ParticipantStore, ConferenceCall, Phone, VideoStore],
  hotKey: HotKey.TOGGLE_AUDIO,
  look,
  outcome: () => [isConnected(), ParticipantStore.isCurrentMuted()],
  run() {
    const id = ConferenceCall.getParticipantId();
    if (id === undefined) return;
    if (!isConnected()) MediaActions.enableAudio();
    else if (ParticipantStore.isCurrentMuted()) void ParticipantActions.unmute(id);
    else void ParticipantActions.mute(id);
  },
});
