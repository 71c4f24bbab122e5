/*
 * Draws the foot of a chat: a notice if writing isn't allowed, a button to join a main team room
 * the reader isn't in, or else the composer. In the composer, text goes from ChatEditor through
 * onInput into the draft and the writing notice, and through send to ChatActions, either as a
 * command or as a message; pictures in the text are split off and shared as files. Each check in
 * send that holds a message back returns before the field is cleared, so the words remain there.
 */
import { useEffect, useRef, useState } from 'react';
import { CHAT_MESSAGE_MAX_LENGTH, ChatMode, ChatRoomType, SESSION_FLAG_VALUES } from '@/core/constants';
import { dispatch, type Nothing } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { isInField } from '@/ui/layout/keyboard';
import { Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { useTimedFlag } from '@/ui/useTimedFlag';
import { ChatActions } from '../actions/ChatActions';
import { shareFiles } from '../files/shareFiles';
import type { ChatRoomViewProps } from '../room/ChatRoomViewProps';
import { ChatEditor, type ChatEditorHandle } from './ChatEditor';
import { ChatUploadButton } from './ChatUploadButton';
import { draftOf, keepDraft } from './drafts';
import { EmojiButton } from './EmojiButton';
import { JoinChannelButton } from './JoinChannelButton';
import { messageText } from './messageText';
import { pictureFile } from './pictureFiles';
import { TypingIndicator } from './TypingIndicator';
import { useToolbarPreference } from './useToolbarPreference';
import './composer.css';

/**
 * Adds the action to the dispatcher's own payload types, so that the dispatch in send is checked
 * like any other.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** A viewer of a live stream wants to write: its page asks for something first. */
    LIVE_STREAM_INTERCEPT_CHAT: Nothing;
  }
}

export type ChatFooterProps = Omit<ChatRoomViewProps, 'canPresentDocs' | 'canShareMedia'>;

/** How long a page that has just opened may take to connect before it says that it isn't connected. */
const CONNECTING_MS = 2_000;

function Disconnected() {
  // This is mounted anew whenever the connection is lost, so the wait begins again each time. The
  // empty paragraph is there from the start, because screen readers announce text that comes into
  // a status region they already know.
  const [isConnecting] = useTimedFlag(CONNECTING_MS, true);
  return (
    <p className="composer__notice small" role="status">
      {!isConnecting && <Text id="chat.info_box.disconnected" />}
    </p>
  );
}

/** A command for the page around the client, which has said that it listens. */
const isCommand = (text: string) =>
  /^\/\S/.test(text) &&
  Platform.isSdkEnabled() &&
  Platform.getSessionValue('bot') === SESSION_FLAG_VALUES.TRUE;

/** Keeps what is written above the device's own keyboard. */
function useKeyboardRoom(): void {
  useEffect(() => {
    const { visualViewport } = window;
    if (!visualViewport) return undefined;
    const make = () => {
      // The keyboard makes the visual viewport smaller than the window: with 800 and 500 pixels
      // the gap is 300, and a page scrolled less than that is moved to 300.
      const gap = window.innerHeight - visualViewport.height;
      if (document.body.scrollTop < gap) window.scrollTo(0, gap);
    };
    visualViewport.addEventListener('resize', make);
    return () => visualViewport.removeEventListener('resize', make);
  }, []);
}

/**
 * The order counts: a team chat is asked for first, then a private room, and only in the common
 * room does the mode decide.
 */
function usePlaceholder({ isTeamChat, privateRoom, privateChatParticipant, chatMode }: ChatFooterProps) {
  const say = useMessage();
  if (isTeamChat) return say('chat.enter_message');
  if (privateRoom) return say('chat.message_individual', { name: privateChatParticipant?.name ?? '' });
  return say(chatMode === ChatMode.CHAT_MODERATOR ? 'chat.message_moderators' : 'chat.message_everyone');
}

function Composer(props: ChatFooterProps) {
  const { roomID, isTeamChat = false, isConnected, chatMode, currentParticipantId, currentPersonId } = props;
  const { isRestrictedChat, isModerator, isLiveStream, docshareEnabled, interceptChat } = props;
  const say = useMessage();
  const placeholder = usePlaceholder(props);
  const editor = useRef<ChatEditorHandle>(null);
  // Read once, at mounting. What keepDraft stores later doesn't flow back into the editor, and
  // another roomID brings its draft only with a new mount.
  const [draft] = useState(() => draftOf(roomID));
  const [isEmpty, setEmpty] = useState(draft === undefined);
  const [hidesToolbar, toggleToolbar] = useToolbarPreference();
  useKeyboardRoom();

  const isForModerators = !isTeamChat && !props.privateRoom && chatMode === ChatMode.CHAT_MODERATOR;
  // For whom the present text was begun, as against isForModerators, which says who would read it
  // now. It comes back with the draft, so leaving the room doesn't lose it. A ref is enough, as
  // nothing drawn depends on it.
  const begunForModerators = useRef(draft?.isForModerators ?? false);
  /** Everybody could read it now: whoever wrote it for a few has to say so once more. */
  const [asksAgain, setAsksAgain] = useState(false);
  /** How many characters too long the last message was. */
  const [surplus, setSurplus] = useState(0);

  const isClosed = chatMode === ChatMode.CHAT_CLOSED;
  const takesFocus = Platform.isAutoFocusAllowed() && !props.disableAutoFocus && !isLiveStream && !isClosed;
  useEffect(() => {
    // Whoever has begun to search meanwhile goes on there.
    if (takesFocus && !isInField()) editor.current?.focus();
    // A writing notice that is still held back must not go out once the composer is gone.
    return () => ChatActions.writingMessage.cancel();
  }, [takesFocus]);

  // In a restricted chat only moderators may attach files, and in a live stream nobody may.
  const canAttach = Boolean(!isLiveStream && docshareEnabled && (!isRestrictedChat || isModerator));
  const attach = (files: readonly File[]) => {
    const place = { roomID, personName: props.currentPersonName, participantId: currentParticipantId };
    // Files come from the button, the editor and send: the check here covers all three.
    if (canAttach) void shareFiles(files, place);
  };

  // Empties the composer for the next message. The pending writing notice is cancelled first, so
  // that nobody is shown as writing what has already been sent.
  const begin = (focus = false) => {
    ChatActions.writingMessage.cancel();
    editor.current?.clear();
    if (focus) editor.current?.focus();
    setEmpty(true);
  };
  const send = () => {
    // The page takes over from here: what was typed isn't sent, and the field is emptied.
    if (interceptChat) {
      dispatch({ type: 'LIVE_STREAM_INTERCEPT_CHAT' });
      begin();
      return;
    }
    // Say a text was begun for the moderators and the chat has since been turned to everyone. The
    // first send only shows the notice and forgets the old audience; a second one, with the text
    // unchanged or not, goes through.
    if (!isEmpty && begunForModerators.current && !isForModerators) {
      begunForModerators.current = false;
      setAsksAgain(true);
      return;
    }
    const markdown = editor.current?.getMarkdown();
    // The editor can't give its content yet; the text stays, and sending can be tried again.
    if (markdown === undefined) return;
    const { text, pictures } = messageText(markdown);
    // "/news" is a command, while "/ news" is an ordinary message. This comes before the check of
    // length, so that limit doesn't apply to commands.
    if (isTeamChat && isCommand(text)) {
      void ChatActions.sendClientBotMessage(text, { room_id: roomID, person_id: currentPersonId });
      begin();
      return;
    }
    // Measured without the blanks at both ends, as sendMessage trims them too. A text 12
    // characters over the limit gives a surplus of 12, which the notice names.
    if (text.trim().length > CHAT_MESSAGE_MAX_LENGTH) {
      setSurplus(text.trim().length - CHAT_MESSAGE_MAX_LENGTH);
      return;
    }
    // Words wait for the connection, files can't: they stay in the text until it is back.
    if (pictures.length > 0 && !isConnected) return;
    // Pictures are numbered by their place in the text, and one that yields no file is dropped: if
    // the second of three fails, img:1.png and img:3.png remain.
    const files = pictures.flatMap((address, index) => pictureFile(address, `img:${index + 1}.png`) ?? []);
    if (files.length > 0) attach(files);
    // Pictures alone may leave an empty text; sendMessage then sends nothing, and only the files
    // go.
    ChatActions.sendMessage(text, {
      roomID,
      currentPersonId,
      currentPersonName: props.currentPersonName,
      isTeamChat,
    });
    begin(true);
  };

  // In a meeting, writers aren't shown while the chat is turned to the moderators or closed; in a
  // team chat they always are.
  const showsWriters = isTeamChat || (chatMode !== ChatMode.CHAT_MODERATOR && !isClosed);
  return (
    <>
      <ChatEditor
        ref={editor}
        placeholder={placeholder}
        draft={draft?.content}
        hideToolbar={hidesToolbar}
        takesFiles={canAttach}
        onSend={send}
        onFiles={attach}
        onInput={(content) => {
          // isEmpty still tells how things stood before this input, so the audience is noted only
          // when a text begins. Going on with it after the mode has changed leaves the note as it
          // was.
          if (isEmpty) begunForModerators.current = isForModerators;
          setEmpty(content === undefined);
          setAsksAgain(false);
          setSurplus(0);
          // An emptied field hands over undefined in place of a draft.
          keepDraft(roomID, content && { content, isTeamChat, isForModerators: begunForModerators.current });
          // Emptying the field isn't announced as writing.
          if (content) ChatActions.writingMessage({ isTeamChat, roomID });
        }}
      />
      {asksAgain && (
        <p className="composer__notice small" role="alert">
          <Text id="chat.now_to_everyone" />
        </p>
      )}
      {surplus > 0 && (
        <p className="composer__notice small" role="alert">
          <Text id="chat.message_too_long" values={{ count: surplus }} />
        </p>
      )}
      {isConnected ? (
        <div className="composer__controls">
          {canAttach && (
            <ChatUploadButton
              onFiles={(files) => {
                attach(files);
                // On the button, Enter would ask for files again.
                if (Platform.isAutoFocusAllowed()) editor.current?.focus();
              }}
            />
          )}
          <IconButton
            id="format-toggle"
            icon="font"
            size="small"
            label={say(hidesToolbar ? 'chat.button.show_formatting' : 'chat.button.hide_formatting')}
            aria-pressed={!hidesToolbar}
            onClick={() => {
              toggleToolbar();
              editor.current?.focus();
            }}
          />
          {!Platform.isMobileOrTablet() && !Platform.isPhoneShell() && (
            <EmojiButton onEmojiInput={(emoji) => editor.current?.insertText(emoji)} />
          )}
          <p className="composer__writers small quiet" aria-live="polite">
            {showsWriters && <TypingIndicator roomID={roomID} />}
          </p>
          <IconButton
            id="submit-button"
            type="submit"
            icon="send"
            size="small"
            className="composer__send"
            label={say('chat.send_message')}
            disabled={isEmpty}
            onClick={send}
          />
        </div>
      ) : (
        <Disconnected />
      )}
    </>
  );
}

/** Where people write, or why they can't. */
export function ChatFooter(props: ChatFooterProps) {
  const { isChatAllowed, isTeamChat, roomType, roomID, privateRoom } = props;
  const { chatParticipants = [], currentAccountId } = props;
  // Only main team rooms have to be joined. A list of participants that isn't given counts as
  // empty, so the button to join is shown then.
  const isOutside =
    isTeamChat &&
    roomType === ChatRoomType.MAIN &&
    !chatParticipants.some(({ id }) => id === currentAccountId);
  return (
    <footer className="panel__foot composer">
      {!isChatAllowed ? (
        <p className="composer__notice quiet">
          <Text id={privateRoom ? 'chat.private_chat.closed' : 'chat.disabled_message'} />
          {!privateRoom && (
            <Tooltip text="chat.disabled">
              <Icon name="info" size="small" />
            </Tooltip>
          )}
        </p>
      ) : isOutside ? (
        <JoinChannelButton channelId={roomID} text={<Text id="chat.button.join_channel" />} />
      ) : (
        <Composer {...props} />
      )}
    </footer>
  );
}
