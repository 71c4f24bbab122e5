import { ChatMode, ConferenceMode } from '../constants';
import { Features } from './Features';

/** Who may write in the chat when a meeting changes to this mode. */
export function getInitialChatMode(mode: ConferenceMode): ChatMode {
  if (mode !== ConferenceMode.CONVERSATION_MODE) return ChatMode.CHAT_MODERATOR;
  return Features.enabled('FEATURE_FLAG_PRIVATE_CHAT')
    ? ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT
    : ChatMode.CHAT_OPEN;
}
