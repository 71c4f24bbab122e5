/*
 * Shows the search results held in the UnreadMessages store and asks ChatActions for more of them.
 * Scrolling near the end requests the next page, a rejected request can be repeated, and clearing
 * resets the search. Each message is drawn by MessageItem with a link to its room, and after
 * rendering an effect marks the query's words in the list.
 */
import { type UIEvent, useEffect, useMemo, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { useShallowEqualSelector } from '@/core/slices';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount } from '@/ui/contexts';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { ChatActions } from '../../actions/ChatActions';
import type { ChatMessage } from '../../messages/ChatMessage';
import { UnreadMessages } from '../../messages/UnreadMessages';
import { MessageItem } from '../../rendering/MessageItem';
import { chatRooms } from '../../rooms/chatRooms';
import { openRoom } from '../roomAddress';
import { useOwnRoomName } from '../useOwnRoomName';
import { markWords } from './markWords';
import { SidebarToggle } from './SidebarToggle';

/** How near to the end more is called for. */
const NEAR_PX = 75;
/**
 * Created once for the module, so that the entries share one selector and don't build their own on
 * each render.
 */
const allRooms = chatRooms.getAll();

/** One message, under the room in which it was written. */
function Found({ message }: { message: ChatMessage }) {
  const { id: ownId } = useAccount();
  const own = useOwnRoomName();
  // A message carries only its room's id. If that room isn't in the list, this is undefined and
  // the message appears without a link.
  const room = useShallowEqualSelector((state) =>
    allRooms(state).find(({ id }) => id === message.chat_room_id),
  );
  const place = useMemo(() => {
    if (!room) return undefined;
    const open = () => {
      // The search may have begun in that very room.
      ChatActions.resetSearchResults();
      openRoom(room);
    };
    return (
      <button type="button" className="link" onClick={open}>
        {room.slug ? `# ${room.slug}` : chatRooms.getListOfNames(room.accounts, ownId, own)}
      </button>
    );
  }, [room, ownId, own]);
  // MessageItem takes a list; the memo hands it the same array until the message itself changes.
  const messages = useMemo(() => [message], [message]);
  return <MessageItem messages={messages} place={place} canPresentDocs={false} />;
}

/** Every message that holds the words, the newest first. */
export function ChatSearchResults() {
  const say = useMessage();
  // The default keeps the comparisons with total numeric while the store has no count yet.
  const [results, total = 0, query, page, status] = useStore(UnreadMessages, UnreadMessages.getSearchResults);
  const list = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page brings more to underline
  useEffect(() => (list.current ? markWords(list.current, query) : undefined), [query, results]);
  // The query comes from the store, so further pages belong to the search on show and not to what
  // is being typed in the field meanwhile.
  const fetch = (next: number) => void ChatActions.fetchSearchResults({ query, page: next });
  const more = ({ currentTarget: { scrollHeight, scrollTop, clientHeight } }: UIEvent) => {
    // With a scrollHeight of 2000, a clientHeight of 600 and a scrollTop of 1330, 70 pixels
    // remain, which is near enough.
    const isNear = scrollHeight - scrollTop - clientHeight < NEAR_PX;
    // Scroll events come in quick succession: asking only after 'fulfilled' keeps them from
    // requesting a page while another is pending. After a rejection the retry button takes over,
    // and once total messages are there nothing more is fetched.
    if (isNear && status === 'fulfilled' && results.length < total) fetch(page + 1);
  };
  return (
    <>
      <header className="talk__head">
        <SidebarToggle />
        <h1 className="title fs-exclude">{query}</h1>
        <p className="talk__about small quiet" aria-live="polite">
          {status === 'fulfilled' && total > 0 && (
            <Text id="dashboard.chat.search.count" values={{ count: total }} />
          )}
        </p>
        <IconButton icon="remove" label={say('buttons.clear')} onClick={ChatActions.resetSearchResults} />
      </header>
      <div className="talk__scroll" onScroll={more}>
        {results.length > 0 && (
          // biome-ignore lint/a11y/useSemanticElements: its entries are drawn as everywhere in chat
          <div ref={list} id="chat_list_tabpanel" role="list" className="fs-exclude">
            {results.map((message) => (
              <Found key={message.id} message={message} />
            ))}
          </div>
        )}
        {status === 'pending' && <Loading />}
        {status === 'rejected' && <FetchFailed onRetry={() => fetch(page)} />}
        {status === 'fulfilled' && results.length === 0 && (
          <p className="talk__begin quiet">
            <Text id="dashboard.chat.search.no_results" />
          </p>
        )}
      </div>
    </>
  );
}
