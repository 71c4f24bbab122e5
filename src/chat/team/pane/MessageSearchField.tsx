/*
 * Draws the search field if its feature is enabled and starts a search on submit. The typed text
 * is local state, while the query, results and status live in UnreadMessages, which is consulted
 * at the moment of submitting.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { DashboardActions } from '@/session/dashboard';
import { SearchInput } from '@/ui/form/SearchInput';
import { useMessage } from '@/ui/text';
import { ChatActions } from '../../actions/ChatActions';
import { UnreadMessages } from '../../messages/UnreadMessages';

/** Looks for words in all rooms of the signed-in person. */
export function MessageSearchField() {
  const say = useMessage();
  const hasSearch = useStore(Features, () => Features.enabled('FEATURE_FLAG_TEAM_CHAT_SEARCH'));
  const [text, setText] = useState('');
  // Must stay below the hooks, which have to run in the same order whether or not the feature is
  // on.
  if (!hasSearch) return null;
  const search = () => {
    const query = text.trim();
    const [, , current, , status] = UnreadMessages.getSearchResults();
    if (!query) return;
    DashboardActions.toggleSidebar(false);
    // Submitting the same words again sends nothing while their search is pending or done; a
    // rejected one is tried again.
    if (!status || status === 'rejected' || current !== query)
      void ChatActions.fetchSearchResults({ query, page: 1 });
  };
  return (
    <SearchInput
      className="talk__search"
      placeholder={say('dashboard.chat.search.placeholder')}
      maxLength={200}
      value={text}
      onChange={(typed) => {
        setText(typed);
        // Only an entirely empty field resets the results; one that holds just spaces leaves them.
        if (!typed) ChatActions.resetSearchResults();
      }}
      onSubmit={search}
    />
  );
}
