/*
 * Subscribes to team chat for a signed-in account when the feature is on, and shows the prompt for
 * notifications beside it. The subscription follows the token: another token ends the old one
 * before the next begins.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { NotificationPrompt } from '@/notifications';
import { Account } from '@/session/account';
import { ChatActions } from '../actions/ChatActions';

function TeamChannel() {
  // A guest, or an account still loading, gives no token, and so no subscription.
  const token = useStore(Account, () =>
    Account.isLoaded() && !Account.isGuest() ? Account.get('token') : undefined,
  );
  useEffect(() => {
    if (!token) return undefined;
    ChatActions.subscribeToTeamChat({ account_token: token });
    void ChatActions.fetchUnreadMessageCounts();
    return ChatActions.unsubscribeFromTeamChat;
  }, [token]);
  return null;
}

/** Keeps team chat coming in while somebody is signed in. */
export function TeamChatSubscription() {
  const isOffered = useStore(Features, () => Features.enabled('FEATURE_FLAG_ENTERPRISE_CHAT'));
  if (!isOffered) return null;
  return (
    <>
      <TeamChannel />
      <NotificationPrompt />
    </>
  );
}
