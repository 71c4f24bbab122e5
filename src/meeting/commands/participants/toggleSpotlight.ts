/*
 * Builds a command that puts one participant in the spotlight or takes them out. The meeting holds
 * a single spotlighted id, and comparing it with the subject decides label, outcome and action
 * alike.
 */
import { Features } from '@/core/features';
import { ConferenceCall, ConferenceCallActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { isHere, leads } from './rights';
import { sayNoEffect } from './sayNoEffect';

const isSpotlighted = (id: number) => ConferenceCall.getSpotlightedParticipantId() === id;

/** Puts a participant on everybody's stage. */
export const toggleSpotlight = new Command<number>({
  follows: [ParticipantStore, ConferenceCall, Features],
  look(id) {
    if (!leads() || !Features.enabled('FEATURE_FLAG_VIDEO')) return undefined;
    const one = ParticipantStore.get(id);
    // Somebody in the spotlight keeps the command even when they are no active human, since
    // otherwise it couldn't be taken from them here.
    if (!isHere(one) || !(one.activeHuman || isSpotlighted(id))) return undefined;
    return {
      icon: 'spotlight',
      label: isSpotlighted(id) ? 'participants.unspotlight' : 'participants.spotlight',
      isPossible: true,
    };
  },
  outcome: isSpotlighted,
  onSilence: sayNoEffect,
  run(id) {
    const own = ConferenceCall.getParticipantId();
    // Both actions take the viewer's own id first, so without one nothing is sent.
    if (own === undefined) return;
    if (isSpotlighted(id)) void ConferenceCallActions.unspotlightParticipant(own, id);
    else void ConferenceCallActions.spotlightParticipant(own, id);
  },
});
