import { useEffect } from 'react';
import { ChatActions } from '../actions/ChatActions';

/** Keeps a meeting's chat coming in, whatever is on the screen. */
export function ConferenceChatSubscription({ participantToken }: { participantToken: string | undefined }) {
  useEffect(() => {
    void ChatActions.initializeNotificationSetting();
  }, []);
  useEffect(() => {
    if (!participantToken) return undefined;
    ChatActions.subscribeToConferenceChat({ participant_token: participantToken });
    return ChatActions.unsubscribeFromConferenceChat;
  }, [participantToken]);
  return null;
}
