import { Features } from '@/core/features';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { toggleAudio } from '../toggleAudio';
import { leads } from './rights';
import { sayNoEffect } from './sayNoEffect';

const isOwn = (id: number) => id === ConferenceCall.getParticipantId();

/** A participant's microphone: one's own, and everybody's for moderators. */
export const toggleMute = new Command<number>({
  // with `toggleAudio` come the participants, the meeting and the media
  follows: [Features, toggleAudio],
  look(id) {
    const one = ParticipantStore.get(id);
    if (!one?.isOnCall || !(isOwn(id) || leads())) return undefined;
    return {
      icon: one.isMuted ? 'microphone-slash' : 'microphone',
      label: one.isMuted ? 'participants.unmute' : 'participants.mute',
      tooltip: one.isMuted ? 'participants.muted_selectable' : 'participants.unmuted_selectable',
      // the own microphone has rules of its own
      isPossible: !isOwn(id) || toggleAudio.look()?.isPossible === true,
    };
  },
  outcome: (id) => ParticipantStore.get(id)?.isMuted,
  // of the own microphone other signs tell
  onSilence: (id) => isOwn(id) || sayNoEffect(id),
  run(id) {
    if (isOwn(id)) toggleAudio.press();
    else if (ParticipantStore.get(id)?.isMuted) void ParticipantActions.unmute(id);
    else void ParticipantActions.mute(id);
  },
});
