/*
 * Draws a room's messages from the UnreadMessages store and keeps the reader's place among them.
 * On each render the held messages go through useFirstNew, then RoomScroll picks the part to draw,
 * and that part reaches ChatMessageDays inside HeldPlace. One RoomScroll is shared by the hooks
 * and changes without React noticing, so a change that has to be seen needs a state update beside
 * it. Going up draws held messages first and asks ChatActions for an older page once none are
 * left.
 */
import { useCallback, useEffect, useReducer, useState } from 'react';
import type { ChatRoomType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Alert } from '@/ui/alert/Alert';
import { useElementSize } from '@/ui/layout/useElementSize';
import { Text } from '@/ui/text';
import { ChatActions } from '../actions/ChatActions';
import { CHAT_MESSAGES_PAGE_SIZE, type ChatMessage } from '../messages/ChatMessage';
import { UnreadMessages } from '../messages/UnreadMessages';
import { ChatListLoading, NewMessagesButton, RoomBeginningInfo } from '../rendering/ChatInfoBoxes';
import { ListEntry } from '../rendering/ListEntry';
import { useChatContext } from './ChatContext';
import { ChatErrorBanner } from './ChatErrorBanner';
import { ChatFileNotifier } from './ChatFileNotifier';
import { ChatMessageDays } from './ChatMessageDays';
import { HeldPlace } from './HeldPlace';
import { MessageConferencesFetcher } from './MessageConferencesFetcher';
import { RoomScroll } from './RoomScroll';
import { useFirstNew, useStartAtNew } from './useFirstNew';
import { useReading } from './useReading';
import './chat-room.css';

type Props = {
  roomID: number;
  roomType: ChatRoomType | undefined;
  /**
   * Handed on to ChatMessageDays through `rest`, like canShareMedia; the list itself doesn't use
   * it.
   */
  canPresentDocs: boolean;
  canShareMedia: boolean;
  /** Where it is clear who reads, names stand alone. */
  isPrivateChatMessage: boolean;
  /**
   * Outside of team chat useFirstNew counts nothing as new, so there is no first new message to
   * open at.
   */
  isTeamChat: boolean;
};

/** How near to the top earlier messages are called for. */
const NEAR_PX = 75;

/** Brings in what was written before: first what is held already, then the service's next page. */
function useEarlier(
  roomID: number,
  conferenceId: number | undefined,
  messages: readonly ChatMessage[],
  scroll: RoomScroll,
  { error, hasOlder }: { error: unknown; hasOlder: boolean },
) {
  // RoomScroll.goUp moves a private field that React can't see; counting up forces the render in
  // which `drawn` starts from there.
  const [, drawMore] = useReducer((count: number) => count + 1, 0);
  const load = useCallback(
    (retry: boolean) => {
      // Scroll events come in quick succession near the top, so a page under way must block the
      // next request.
      if (UnreadMessages.isLoading(roomID)) return;
      // After a failure scrolling asks no more; the retry button gets past this with `retry`.
      if (!retry && UnreadMessages.getLoadingError(roomID) !== undefined) return;
      // A retry also closes a gap towards the newest messages. This stands before the check for
      // older ones, which would otherwise end the retry in a room whose beginning is already held.
      if (retry && UnreadMessages.getKnownUntil(roomID) !== undefined)
        void ChatActions.fetchNewMessages({ chat_room_id: roomID, conference_call_id: conferenceId });
      if (!UnreadMessages.hasOlderMessages(roomID)) return;
      void ChatActions.fetchMoreOlderMessages({ room_id: roomID, conference_call_id: conferenceId });
    },
    [roomID, conferenceId],
  );
  // With 100 messages held and drawing begun at index 60, the first call moves the start to 20 and
  // the next to 0. After that RoomScroll.goUp returns false and a page is loaded.
  const goUp = useCallback(() => {
    const { container } = scroll;
    if (!container || container.scrollTop >= NEAR_PX) return;
    if (scroll.goUp(messages)) drawMore();
    else load(false);
  }, [scroll, messages, load]);
  // A list too short to scroll sends no scroll events, so it is filled from here. Each change of
  // the messages runs this again, until the list is long enough or nothing older is left.
  useEffect(() => {
    // whoever reads tries again, or the new connection does
    if (error !== undefined) return;
    const { container } = scroll;
    // A view 500 px high counts as filled when its content is higher than 575 px: then it can be
    // scrolled out of the zone that loads more.
    const isFilled = container && container.scrollHeight > container.clientHeight + NEAR_PX;
    if (messages.length >= CHAT_MESSAGES_PAGE_SIZE && isFilled) goUp();
    else if (hasOlder) load(false);
  }, [scroll, messages, error, hasOlder, load, goUp]);
  return { load, goUp };
}

/** What was written in a room: by days, from the first page down to what comes in. */
export function ChatMessageList({ roomID, roomType, isPrivateChatMessage, ...rest }: Props) {
  const { conferenceId, noMessage: NoMessage } = useChatContext();
  const [messages, isLoading, hasOlder, error] = useStore(UnreadMessages, () => [
    UnreadMessages.getMessages(roomID),
    UnreadMessages.isLoading(roomID),
    UnreadMessages.hasOlderMessages(roomID),
    UnreadMessages.getLoadingError(roomID),
  ]);
  // Held twice: RoomScroll reads its own reference at any time, while this state makes the effects
  // run again once the element is there.
  const [container, setContainer] = useState<HTMLElement | null>(null);
  const [content, setContent] = useState<HTMLElement | null>(null);
  const [hasUnseen, setUnseen] = useState(false);
  // Made once, in the initializer, as its reading position must outlast renders. ChatRoomView keys
  // the list by room, so another room begins with a new one.
  const [scroll] = useState(() => new RoomScroll(() => setUnseen(false)));
  // The list is known before the first effects run: a room that is held already opens at its end.
  const attach = useCallback(
    (list: HTMLElement | null) => {
      // React passes null when the list goes away; scrollToBottom and checkMessagePosition then
      // return early.
      scroll.container = list;
      setContainer(list);
    },
    [scroll],
  );
  const { firstNew, isAbove } = useFirstNew(roomID, messages, rest.isTeamChat);
  // Needs firstNew from the line above and also changes `scroll`. With 100 messages and a new goal
  // at index 20, a reader at the end gets the list from index 10 instead of 60, and following
  // stops.
  const drawn = scroll.drawn(messages, firstNew);

  useReading(messages, conferenceId, scroll, () => setUnseen(true));
  const { load, goUp } = useEarlier(roomID, conferenceId, messages, scroll, { error, hasOlder });
  useStartAtNew(firstNew, container, scroll, () => setUnseen(true));
  // Loads page after page, as the end of each one changes isLoading. It stops when the first new
  // message is found, nothing older is left, a load fails, or useFirstNew gives up the search.
  useEffect(() => {
    if (isAbove && !isLoading && hasOlder) load(false);
  }, [isAbove, isLoading, hasOlder, load]);
  // Unforced, so a change of size moves the list only while it follows the end and the reader
  // hasn't just scrolled up.
  const stay = { stateful: false, onResize: () => scroll.scrollToBottom(false) };
  useElementSize(container, stay);
  // Pictures that come in late push the end down.
  useElementSize(content, stay);
  useEffect(() => {
    // checkMessagePosition is an arrow function kept in a field: it works without its object, and
    // the same reference removes the listener again.
    container?.addEventListener('scrollend', scroll.checkMessagePosition);
    return () => container?.removeEventListener('scrollend', scroll.checkMessagePosition);
  }, [container, scroll]);
  // The newest message is followed, or not, by where the reader was before it came: only then we look again.
  useEffect(() => {
    // With no dependency list, each render replaces a check that is still waiting. The timer lets
    // this render's effects finish first, while they still go by the old following state.
    const timer = setTimeout(scroll.checkMessagePosition);
    return () => clearTimeout(timer);
  });
  useStore(UnreadMessages, null, {
    event: 'SCROLL_TO_CHAT_MESSAGE',
    // The forced scroll goes to the end of the list and turns following on again. An unknown id
    // leaves the position alone and asks for new messages.
    onEvent: (id) => {
      if (UnreadMessages.getMessage(roomID, id)) return scroll.scrollToBottom();
      Logger.warn('Message not found in room', roomID);
      void ChatActions.fetchNewMessages({ chat_room_id: roomID, conference_call_id: conferenceId });
    },
  });

  // Tells only the kind of room; whether it is empty is checked where NoMessage is drawn, which
  // such a room leaves out.
  const isEmptyPrivateRoom = isPrivateChatMessage && conferenceId !== undefined;
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: days lie between the list and its entries */}
      <div
        ref={attach}
        id="chat_list_tabpanel"
        className="chat__list scroll"
        role="list"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: whoever has no mouse scrolls it by keys
        tabIndex={0}
        onScroll={goUp}
      >
        <ListEntry className="chat__error">
          <ChatErrorBanner />
        </ListEntry>
        <div ref={setContent} className="messages fs-exclude">
          {error !== undefined && (
            <ListEntry>
              <Alert
                open
                type="error"
                message={<Text id="chat.chat_list.error" />}
                button={<Text id="buttons.retry" />}
                onButtonClick={() => load(true)}
              />
            </ListEntry>
          )}
          {isLoading && <ChatListLoading />}
          <HeldPlace container={container} first={drawn[0]?.id}>
            {messages.length > 0 && conferenceId === undefined && !hasOlder && (
              <RoomBeginningInfo roomType={roomType} />
            )}
            <ChatMessageDays
              messages={drawn}
              firstNew={firstNew}
              isPrivateChatMessage={isPrivateChatMessage}
              {...rest}
            />
          </HeldPlace>
          {messages.length === 0 && !isLoading && !hasOlder && !isEmptyPrivateRoom && <NoMessage />}
        </div>
        {hasUnseen && <NewMessagesButton onClick={() => scroll.scrollToBottom()} />}
      </div>
      <MessageConferencesFetcher messages={messages} />
      <ChatFileNotifier />
    </>
  );
}
