/*
 * Derives what the chat needs to know about colleagues from the chatParticipants selectors. A
 * presence is found by looking the person up in a map by account id and reducing the record to one
 * of four codes, while faceOf works on a room's accounts alone.
 */
import { useShallowEqualSelector } from '@/core/slices';
import type { ChatParticipant, ChatRoomMember } from '../rooms/ChatRoom';
import { chatParticipants } from '../rooms/chatParticipants';

export const colleaguesLoaded = chatParticipants.isLoaded();
export const allColleagues = chatParticipants.getAll();

/**
 * Should two records share an account_id, the later one wins.
 */
const byAccount = chatParticipants.map<ChatParticipant, ReadonlyMap<number, ChatParticipant>>({
  resultMapper: (all) => new Map(all.map((one) => [one.account_id, one])),
});
export const colleagueOf = (
  state: Parameters<typeof byAccount>[0],
  accountId: number | undefined,
): ChatParticipant | undefined => (accountId === undefined ? undefined : byAccount(state).get(accountId));

export type Presence = 0 | 1 | 2 | 3;

/** Nothing for somebody of whom nothing is known; a code of a later service counts as being there. */
function presenceOf(colleague: ChatParticipant | undefined): Presence | undefined {
  const code: unknown = colleague?.user_presence?.details;
  if (!Number.isInteger(code)) return undefined;
  // Other integers, such as 7 or -1, become 1; a missing or fractional code has already given
  // undefined.
  return code === 0 || code === 2 || code === 3 ? code : 1;
}
export const usePresence = (accountId: number | undefined): Presence | undefined =>
  useShallowEqualSelector((state) => presenceOf(colleagueOf(state, accountId)));

/** Whose face stands for a conversation. */
export const faceOf = (
  accounts: readonly ChatRoomMember[],
  ownId: number | undefined,
): ChatRoomMember | undefined => accounts.find(({ id }) => id !== ownId) ?? accounts[0];
