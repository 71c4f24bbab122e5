import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ChatActions } from '../actions/ChatActions';
import { UnreadMessages } from '../messages/UnreadMessages';

/** Whether messages are being searched. A search ends with the place where it began. */
export function useMessageSearch(place: number | string | undefined): boolean {
  const isOffered = useStore(Features, () => Features.enabled('FEATURE_FLAG_TEAM_CHAT_SEARCH'));
  const isSearching = useStore(UnreadMessages, () => UnreadMessages.getSearchResults()[4] !== undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another place ends it
  useEffect(ChatActions.resetSearchResults, [place]);
  return isOffered && isSearching;
}
