import { late } from '@/ui/loading/late';

/** The brand's support chat. The page is whole without it. */
export const SupportChat = late(async () => (await import('./SupportChatWidget')).SupportChatWidget, {
  failed: null,
});
