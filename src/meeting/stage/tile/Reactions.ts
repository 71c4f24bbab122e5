import { Emitter, type StoreEvents } from '@/core/dispatcher';

/** A sign that somebody gave: it floats over their picture for a few seconds. */
export interface Reaction {
  readonly uuid?: string | undefined;
  readonly emoji: string;
}

interface Source {
  getReaction(participantId: number): Reaction | undefined;
  listen(event: 'PARTICIPANT_REACTION_EVENT', listener: () => void): unknown;
}

/** Reactions travel with the chat, which hands its store in (`connect`). */
class ReactionLink extends Emitter<StoreEvents> {
  #source: Source | undefined;

  connect(source: Source): void {
    this.#source = source;
    source.listen('PARTICIPANT_REACTION_EVENT', () => this.emit('CHANGE'));
  }
  get = (participantId: number): Reaction | undefined => this.#source?.getReaction(participantId);
}

export const Reactions = new ReactionLink();
