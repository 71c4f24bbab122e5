import { ConferenceChatSubscription } from '@/chat';
import { NotificationPrompt } from '@/notifications';
import { ChatNotificationToasts } from './ChatNotificationToasts';

type Props = {
  participantToken: string | undefined;
  inCall?: boolean;
  /** Whether the viewer waits at the door: there they hear only of what is written to them. */
  inWaitingRoom?: boolean;
};

/** Brings the meeting's chat to people who aren't looking at it. */
export function CallNotifications({ participantToken, inCall = false, inWaitingRoom = false }: Props) {
  if (!inCall && !inWaitingRoom) return null;
  return (
    <>
      <ConferenceChatSubscription participantToken={participantToken} />
      <NotificationPrompt />
      <ChatNotificationToasts inCall={inCall} inWaitingRoom={inWaitingRoom} />
    </>
  );
}
