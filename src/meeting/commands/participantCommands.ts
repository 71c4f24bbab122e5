import type { Command } from './Command';
import { toggleHand } from './toggleHand';
import { togglePin } from './togglePin';

/** What can be done with somebody: a tile shows these as it is pointed at, a list in its menu, in this order. */
export const participantCommands: readonly Command<number>[] = [togglePin, toggleHand];
