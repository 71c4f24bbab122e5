import type { Command } from './Command';
import { toggleAudio } from './toggleAudio';
import { toggleInvite } from './toggleInvite';
import { toggleVideo } from './toggleVideo';

/** Whatever has a shortcut of its own in the room. */
export const hotKeyCommands: readonly Command[] = [toggleAudio, toggleVideo, toggleInvite];
