/*
 * Shows a dialog that ranks rooms and colleagues by what is typed and opens the chosen one. Rooms
 * and people become one list of places, which `rank` orders again whenever the places or the words
 * change. Keys, pointer and click all work on that ranked list, and `at` is the index of the
 * marked entry in it. Words typed before the dialog was there are handed over through `keepTyped`
 * and `takeTyped`.
 */
import { type KeyboardEvent, useEffect, useId, useMemo, useState } from 'react';
import { ChatRoomType } from '@/core/constants';
import { Platform } from '@/core/platform';
import { useShallowEqualSelector } from '@/core/slices';
import { Avatar } from '@/ui/avatar/Avatar';
import { useAccount } from '@/ui/contexts';
import { Modal, ModalActions, ModalStore } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { UnreadMessages } from '../messages/UnreadMessages';
import { chatRooms } from '../rooms/chatRooms';
import { allColleagues } from './colleagues';
import { type Place, placesOf, rank } from './findPlaces';
import { recentRooms } from './recentRooms';
import { openRoom } from './roomAddress';
import { startConversation } from './startConversation';
import { keepTyped, takeTyped } from './typedAhead';
import { useOwnRoomName } from './useOwnRoomName';

export const FINDER_KEYS = Platform.isOnMac() ? '⌘K' : 'Ctrl K';
export function openFinder(): void {
  // Comes before the dialog is shown, because the dialog takes the words over in its first effect.
  keepTyped();
  ModalActions.show(<RoomFinder />);
}

/** Opens it from wherever somebody is on the page, unless a dialog asks them for something else. */
export function useFinderKey(isThere: boolean): void {
  useEffect(() => {
    if (!isThere) return undefined;
    const press = (event: globalThis.KeyboardEvent) => {
      const { key, ctrlKey, metaKey, shiftKey, altKey } = event;
      if (key.toLowerCase() !== 'k' || !(ctrlKey || metaKey) || shiftKey || altKey) return;
      // The browser's own use of the key is held back even when another dialog is open and the
      // finder stays closed.
      event.preventDefault();
      if (!ModalStore.exists()) openFinder();
    };
    window.addEventListener('keydown', press);
    return () => window.removeEventListener('keydown', press);
  }, [isThere]);
}

/**
 * Made once outside the component, so that each render passes the same selector.
 */
const allRooms = chatRooms.getAll();

function Face({ place }: { place: Place }) {
  // A place without a room is a colleague with whom no conversation is open yet; it gets a
  // picture, as private chats do.
  if (place.room && place.room.room_type !== ChatRoomType.PRIVATE_CHAT)
    return (
      <b className="rooms__sign" aria-hidden="true">
        #
      </b>
    );
  return <Avatar name={place.name} src={place.picture} size="small" />;
}

/**
 * Everybody and every channel by their first letters. Before anything is typed, what is new stands first, then where
 * one was last: one key opens it, Enter leads there.
 */
export function RoomFinder() {
  const say = useMessage();
  const list = useId();
  const { id: ownId } = useAccount();
  const own = useOwnRoomName();
  const rooms = useShallowEqualSelector(allRooms);
  const people = useShallowEqualSelector(allColleagues);
  const places = useMemo(() => placesOf(rooms, people, ownId, own), [rooms, people, ownId, own]);
  const [typed, setTyped] = useState('');
  const [isDone, setDone] = useState(false);
  const [at, setAt] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  // Unread counts and recent rooms are read while ranking. They aren't dependencies, so a message
  // that comes in doesn't by itself move entries under the pointer.
  const found = useMemo(
    () => rank(places, typed, UnreadMessages.getUnreadMessageMap(), recentRooms()),
    [places, typed],
  );

  // A room opens at once. For a colleague the conversation has to be started first; if that fails,
  // the dialog stays open and shows the error.
  const open = async ({ room, accountId }: Place) => {
    if (room) openRoom(room);
    else if (accountId !== undefined && !(await startConversation([accountId]))) return setFailed(true);
    ModalActions.hide();
  };
  // Runs once on mounting. Both values are set together, so the render in which `isDone` turns
  // true already has its list ranked by the words taken over.
  useEffect(() => {
    const ahead = takeTyped();
    setTyped(ahead.words);
    setDone(ahead.isDone);
  }, []);
  const [first] = found;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it leads on once, with the words that were typed
  useEffect(() => {
    // Enter was already pressed before the field was there, so the best match opens without
    // another key.
    if (isDone && first) void open(first);
  }, [isDone]);
  const press = (event: KeyboardEvent) => {
    // The step wraps around at both ends. With three entries, up from 0 gives (0 - 1 + 3) % 3 = 2,
    // and down from 2 gives (2 + 1 + 3) % 3 = 0. Other keys have no step.
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const chosen = found[at];
    // An Enter that only confirms a composed character, as in Japanese input, must not open a
    // room.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing && chosen) void open(chosen);
    else if (step && found.length > 0) setAt((at + step + found.length) % found.length);
    else return;
    // Reached only for keys that were used here; the others returned above and keep their effect
    // in the text field.
    event.preventDefault();
  };
  return (
    <Modal
      size="small"
      className="finder"
      aria-label={say('dashboard.chat.finder.title')}
      onClose={ModalActions.hide}
    >
      <input
        className="finder__input"
        type="text"
        role="combobox"
        autoComplete="off"
        aria-expanded
        aria-controls={list}
        aria-activedescendant={found[at] && `${list}-${at}`}
        aria-label={say('dashboard.chat.finder.title')}
        placeholder={say('dashboard.chat.finder.placeholder')}
        value={typed}
        onChange={({ target }) => {
          setTyped(target.value);
          // Other words give another list: the mark returns to the best match and can't point past
          // the end of a shorter one.
          setAt(0);
        }}
        onKeyDown={press}
      />
      {hasFailed && (
        <p role="alert">
          <Text id="errors.generic_error" />
        </p>
      )}
      <div
        id={list}
        role="listbox"
        aria-label={say('dashboard.chat.rooms')}
        className="finder__list fs-exclude"
      >
        {found.map((place, index) => (
          // biome-ignore lint/a11y/useKeyWithClickEvents: the field above has the keys
          <div
            key={place.key}
            id={`${list}-${index}`}
            role="option"
            tabIndex={-1}
            aria-selected={index === at}
            className="finder__item"
            onPointerMove={() => setAt(index)}
            onClick={() => void open(place)}
          >
            <Face place={place} />
            <span className="finder__name">{place.name}</span>
            <span className="small quiet">{place.note}</span>
          </div>
        ))}
        {found.length === 0 && (
          <p className="quiet">
            <Text id="label.no_matches" />
          </p>
        )}
      </div>
    </Modal>
  );
}
