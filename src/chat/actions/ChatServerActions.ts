/*
 * Turns each piece of chat news into one action and dispatches it to whichever stores listen.
 * Nothing is checked, converted or remembered here, so the action holds just what the caller gave.
 * Fetching and searching are told in steps: a start, then either results or an error. The steps of
 * a fetch carry the same roomID, by which a listener can match them, while those of a search carry
 * no key in common.
 */
import { dispatch } from '@/core/dispatcher';
import type { ReceivedChatMessage } from '../messages/ChatMessage';
import '../messages/chatPayloads';

/** What the service tells of chat becomes an action. */
export const ChatServerActions = {
  chatConnected: () => dispatch({ type: 'CHAT_CONNECTED' }),
  // Screens use this one too: ChatActions offers it as stopLookingInto.
  roomUntold: (roomID: number) => dispatch({ type: 'CHAT_ROOM_UNTOLD', roomID }),
  fetchStarting: (roomID: number) => dispatch({ type: 'FETCH_CHAT_MESSAGES_STARTING', roomID }),
  receiveChatMessage: (message: ReceivedChatMessage) => dispatch({ type: 'RECEIVE_CHAT_MESSAGE', message }),
  // The room is named beside the messages, so it is known even when the list is empty. A
  // newMessages that is left out arrives as undefined.
  receiveChatMessages: (
    messages: readonly ReceivedChatMessage[],
    { roomID, newMessages }: { roomID: number; newMessages?: boolean },
  ) => dispatch({ type: 'RECEIVE_CHAT_MESSAGES', messages, roomID, newMessages }),
  // The error is handed on as unknown: a listener has to find out its kind before reading from it.
  receiveChatMessagesError: ({ error, roomID }: { error: unknown; roomID: number }) =>
    dispatch({ type: 'RECEIVE_CHAT_MESSAGES_ERROR', error, roomID }),
  // Takes the same shape as the data of the "writing" push, hence room_id here and not roomID.
  receivePersonWriting: ({ room_id, person_id }: { room_id: number; person_id: number }) =>
    dispatch({ type: 'PERSON_WRITING', room_id, person_id }),
  receiveChatError: (message: { readonly uuid: string; readonly error: string }) =>
    dispatch({ type: 'RECEIVE_CHAT_ERROR', message }),
  // A number, so it can only mean a message that the service has numbered; one that is still being
  // sent goes by its uuid, a string.
  receiveChatDelete: (id: number) => dispatch({ type: 'RECEIVE_CHAT_DELETE', id }),
  receiveUnreadMessageCounts: (data: Readonly<Record<string, number>>) =>
    dispatch({ type: 'RECEIVE_CHAT_UNREAD_MESSAGE_COUNTS', data }),
  searchStarting: (searchParams: { readonly query: string; readonly page: number }) =>
    dispatch({ type: 'FETCH_SEARCH_RESULTS_STARTING', searchParams }),
  resetSearch: () => dispatch({ type: 'RESET_SEARCH_RESULTS' }),
  receiveSearchResults: (searchResults: {
    readonly results: readonly ReceivedChatMessage[];
    readonly total_count: number;
  }) => dispatch({ type: 'RECEIVE_SEARCH_RESULTS', searchResults }),
  searchFailed: () => dispatch({ type: 'RECEIVE_SEARCH_RESULTS_ERROR' }),
  conferenceCreated: () => dispatch({ type: 'CHAT_CONFERENCE_CREATED' }),
  conferenceCreationError: () => dispatch({ type: 'CHAT_CONFERENCE_CREATION_ERROR' }),
};
