import { setTimeout as wait } from 'node:timers/promises';
import type { Participant } from '../../calls/meetings/Participant';

/** How many of their connections bring them the chat of their meeting. */
const following = new WeakMap<Participant, number>();
/** Their page subscribes the chat over another connection at the same moment. */
const PATIENCE_MS = 3_000;
const LOOK_MS = 50;

/** Counts the pages on which a participant follows the chat: one more, or (-1) one less. */
export const follow = (participant: Participant, more: 1 | -1) =>
  following.set(participant, (following.get(participant) ?? 0) + more);

export const hearsChat = (participant: Participant): boolean => (following.get(participant) ?? 0) > 0;

/** Whoever reads a meeting's chat is in the call, or hears the chat and so is seen there before long. */
export const isFollowing = (participant: Participant): boolean =>
  participant.inside > 0 || hearsChat(participant);

export async function untilFollowing(participant: Participant): Promise<void> {
  const end = Date.now() + PATIENCE_MS;
  while (!isFollowing(participant) && Date.now() < end) await wait(LOOK_MS);
}
