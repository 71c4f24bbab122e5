import { useEffect, useState } from 'react';
import type { Id } from 'react-toastify/unstyled';
import { ChatActions, type ChatMessage, ChatMessageType, UnreadMessages } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ParticipantStore, SidebarActions, SidebarStore } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { PageVisibilityWatcher } from '@/ui/layout/PageVisibilityWatcher';
import { late } from '@/ui/loading/late';
import { useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { Bounce, ToastContainer } from '@/ui/toast/ToastContainer';
import { DesktopNotice } from './DesktopNotice';
import './chat-notice.css';

const CONTAINER = 'ToastContainerChatNotification';
const SHOWN_MS = 8_000;
/** More would cover the meeting: the latest stay. Whoever waits has no chat to read the others in. */
const MOST = { inCall: 3, waiting: 8 };
/** Only this is said aloud. */
const ALARM = '!!!';

// The words of a message need their Markdown, which comes with the first one.
const ChatNotice = late(async () => (await import('./ChatNotice')).ChatNotice, { failed: null });

type Props = { inCall: boolean; inWaitingRoom: boolean };

/** A reaction is seen on the picture of whoever gave it. */
const isWanted = ({ docshare, isReaction, private: isPrivate }: ChatMessage, inWaitingRoom: boolean) =>
  !docshare &&
  !isReaction &&
  !Features.enabled('FEATURE_FLAG_STRIP_MODE') &&
  UnreadMessages.chatNotificationsEnabled() &&
  (!inWaitingRoom || isPrivate);

/** Turns to the room where the message was written. */
function open({ chat_room_id, participant_id }: ChatMessage): void {
  SidebarActions.showChat();
  const isPrivate = UnreadMessages.getRoomId(chat_room_id) !== undefined;
  ChatActions.switchToChatRoom(
    isPrivate && participant_id ? ParticipantStore.get(participant_id) : undefined,
  );
}

/** Announces what is written in the meeting to people who aren't reading it. */
export function ChatNotificationToasts({ inCall, inWaitingRoom }: Props) {
  const say = useMessage();
  const [notice] = useState(() => new DesktopNotice());
  const [shown] = useState(() => new Set<Id>());
  useEffect(() => notice.close, [notice]);

  /** Tells people who look at another window. */
  const notify = (message: ChatMessage) => {
    const { name, content, participant_id, message_type } = message;
    const isFile = message_type === ChatMessageType.DRIVE_FILES_SHARED;
    notice.show(
      say(isFile ? 'chat.notification.file_shared' : 'chat.notification.message_title', { sender: name }),
      {
        body: content,
        tag: String(participant_id),
        icon: Organization.getIcon(),
        silent: content !== ALARM,
      },
      () => inCall && open(message),
    );
  };

  const announce = (message: ChatMessage) => {
    const content = (
      <ErrorBoundary place={String(message.id)} errorPage={`${message.name}: ${message.content}`}>
        <ChatNotice message={message} />
      </ErrorBoundary>
    );
    const onClick = () => inCall && open(message);
    const [oldest] = shown;
    if (oldest !== undefined && shown.size >= (inCall ? MOST.inCall : MOST.waiting)) {
      // Closed, it would stay for its last moments, and in a lively chat many would.
      Toasts.update(oldest, { containerId: CONTAINER, render: content, onClick });
      shown.delete(oldest);
      shown.add(oldest);
      return;
    }
    const toast = Toasts.default(content, {
      containerId: CONTAINER,
      position: 'top-right',
      theme: 'dark',
      autoClose: inCall && SHOWN_MS,
      // Otherwise they would lie over the meeting as long as its reader writes in another window.
      pauseOnFocusLoss: false,
      icon: false,
      onClick,
      onClose: () => shown.delete(toast),
    });
    shown.add(toast);
  };

  useStore(UnreadMessages, null, {
    event: 'RECEIVE_CHAT_MESSAGE',
    onEvent: (message) => {
      if (!isWanted(message, inWaitingRoom)) return;
      announce(message);
      notify(message);
    },
  });
  // an open chat is read by nobody while the page is hidden
  useStore(UnreadMessages, null, {
    event: 'CREATE',
    onEvent: (message) => {
      const isOpen = message.chat_room_id === UnreadMessages.getChatRoomIDBeingViewed();
      if (isOpen && document.hidden && !message.sentByMe && isWanted(message, inWaitingRoom)) notify(message);
    },
  });
  useStore(SidebarStore, null, {
    event: 'CHANGE',
    onEvent: () => {
      if (!SidebarStore.isChatOpen()) return;
      for (const toast of shown) Toasts.dismiss(toast);
      shown.clear();
    },
  });
  return (
    <>
      <ToastContainer containerId={CONTAINER} transition={Bounce} />
      <PageVisibilityWatcher onVisible={notice.close} />
    </>
  );
}
