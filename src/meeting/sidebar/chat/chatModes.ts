/*
 * Picks the chat modes on offer, and their order, from feature flags and the site. The first
 * condition that holds decides: with both flags on, the list with private chat is returned and
 * CHAT_USER isn't in it.
 */
import { ChatMode } from '@/core/constants';
import { Features } from '@/core/features';
import { Site } from '@/session/site';

const { CHAT_OPEN_AND_PRIVATE_CHAT, CHAT_OPEN, CHAT_MODERATOR, CHAT_CLOSED, CHAT_USER } = ChatMode;

/** What moderators can choose from here. */
export function chatModes(): readonly ChatMode[] {
  if (Features.enabled('FEATURE_FLAG_PRIVATE_CHAT'))
    return [CHAT_OPEN_AND_PRIVATE_CHAT, CHAT_OPEN, CHAT_MODERATOR, CHAT_CLOSED];
  if (Features.enabled('FEATURE_FLAG_CHAT_MODE_USER')) return [CHAT_OPEN, CHAT_USER, CHAT_MODERATOR];
  if (Site.isPormiel()) return [CHAT_CLOSED, CHAT_MODERATOR, CHAT_OPEN, CHAT_USER];
  return [CHAT_CLOSED, CHAT_MODERATOR, CHAT_OPEN];
}
