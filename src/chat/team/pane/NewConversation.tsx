/*
 * Lets people choose whom to write to and shows what fits the choice: a list of colleagues while
 * nobody is chosen, the existing room of exactly these people, or an offer to start one. The
 * choice is turned into account ids, the own id is added, and the rooms are searched for that set.
 * Sending a message in the room shown, or finishing the choice, moves on to the room itself.
 */
import { useMemo, useState } from 'react';
import { ChatMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Avatar } from '@/ui/avatar/Avatar';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useAccount } from '@/ui/contexts';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Entry } from '@/ui/frames/Book';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { UnreadMessages } from '../../messages/UnreadMessages';
import { ChatRoomView } from '../../room/ChatRoomView';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatParticipants } from '../../rooms/chatParticipants';
import { chatRooms } from '../../rooms/chatRooms';
import { allColleagues, colleaguesLoaded } from '../colleagues';
import { type Member, MemberSelect } from '../MemberSelect';
import { openRoom, openRoomById } from '../roomAddress';
import { startConversation } from '../startConversation';
import type { Writer } from './ChatRoomPane';
import { SidebarToggle } from './SidebarToggle';

const fetching = chatParticipants.getRequestStatus('fetch');

/** The conversation of exactly these people. */
function useExistingRoom(members: readonly number[]): ChatRoom | undefined {
  // Makes one selector per mounted component and keeps it across renders.
  const search = useMemo(() => chatRooms.searchByAccountIDs(), []);
  // Equal length together with every account being included means the same set, as long as members
  // has no duplicates. For [1, 2], a room of 1, 2 and 3 fails on length and a room of 1 and 3 on
  // the second test.
  return useShallowEqualSelector((state) =>
    search(state, members).find(
      ({ accounts }) =>
        accounts.length === members.length && accounts.every(({ id }) => members.includes(id)),
    ),
  );
}

function Suggestion({ people, onStart }: { people: readonly Member[]; onStart: () => Promise<boolean> }) {
  // Going through 'busy' on each attempt removes an earlier error message before the new outcome
  // is known.
  const [phase, setPhase] = useState<'ready' | 'busy' | 'failed'>('ready');
  const start = async () => {
    setPhase('busy');
    // The promise resolves to whether the start worked; false brings up the error and leaves the
    // button usable for another try.
    setPhase((await onStart()) ? 'ready' : 'failed');
  };
  return (
    <div className="talk__begin">
      <p className="talk__faces">
        {people.slice(0, 5).map(({ account_id, name, picture_url }) => (
          <Avatar key={account_id} name={name} src={picture_url} />
        ))}
      </p>
      <h2 className="title fs-exclude">
        <Text
          id="dashboard.chat.create_chat_room.description"
          values={{ people: people.map(({ name }) => name).join(', ') }}
        />
      </h2>
      {phase === 'failed' && (
        <p role="alert">
          <Text id="errors.generic_error" />
        </p>
      )}
      <LoadingButton
        type="button"
        loading={phase === 'busy'}
        text={<Text id="dashboard.chat.create_chat_room.chat" />}
        onClick={() => void start()}
      />
    </div>
  );
}

/** The most people to choose from without typing; a search finds the others. */
const MOST_SHOWN = 20;

/** Most people write to one colleague: a press opens their conversation. */
function Colleagues({ people }: { people: readonly Member[] }) {
  const [hasFailed, setFailed] = useState(false);
  // A later success also clears the error left by an earlier failure.
  const open = async (id: number) => setFailed(!(await startConversation([id])));
  return (
    <div className="talk__begin">
      <p className="quiet">
        <Text id="dashboard.chat.start_new_chat.select_participants" />
      </p>
      {hasFailed && (
        <p role="alert">
          <Text id="errors.generic_error" />
        </p>
      )}
      <ul className="talk__colleagues fs-exclude">
        {people.slice(0, MOST_SHOWN).map(({ account_id, name, picture_url }) => (
          <Entry
            key={account_id}
            at={<Avatar name={name} src={picture_url} />}
            name={name}
            onClick={() => void open(account_id)}
          />
        ))}
      </ul>
    </div>
  );
}

/** The choice of a partner: the conversation shows as soon as they are chosen. */
export function NewConversation({ isConnected, personId, personName }: Writer) {
  const { id: ownId } = useAccount();
  const isLoaded = useShallowEqualSelector(colleaguesLoaded);
  const hasFailed = useShallowEqualSelector((state) => fetching(state) === 'rejected');
  const people = useShallowEqualSelector(allColleagues);
  const [chosen, setChosen] = useState<readonly Member[]>([]);

  const chosenIds = new Set(chosen.map(({ account_id }) => account_id));
  // Picks from the current colleagues, so the order is theirs and not that of choosing, and
  // somebody chosen who is no longer among them drops out.
  const selected = people.filter(({ account_id }) => chosenIds.has(account_id));
  const ids = selected.map(({ account_id }) => account_id);
  // The search compares whole rooms, own account included. For account 3, choosing 7 gives [3, 7];
  // choosing only oneself gives [3], without a duplicate.
  const members = ownId === undefined || ids.includes(ownId) ? ids : [ownId, ...ids];
  // With nobody chosen, members holds at most the own id and could still match a room, which is
  // why the rendering tests selected before existing.
  const existing = useExistingRoom(members);

  // Subscribes for the event alone. The room is shown here as a preview, and the first message one
  // sends in it opens it properly.
  useStore(UnreadMessages, null, {
    event: 'CREATE',
    onEvent: ({ sentByMe, chat_room_id }) => {
      if (sentByMe && chat_room_id === existing?.id) openRoomById(chat_room_id);
    },
  });
  // Passes the chosen ids without adding the own one, unlike the search above.
  const start = () => startConversation(ids);

  // A rejected fetch matters only while there are no colleagues to show; once they are loaded, a
  // later failure doesn't replace the page.
  if (!isLoaded)
    return hasFailed ? (
      <FetchFailed onRetry={() => void sliceStore.dispatch(chatParticipants.fetch())} />
    ) : (
      <Loading />
    );
  return (
    <>
      <header className="talk__head talk__head--to">
        <SidebarToggle />
        <span id="chat-to" className="quiet">
          <Text id="dashboard.chat.start_new_chat.to" />
        </span>
        <MemberSelect
          aria-labelledby="chat-to"
          people={people}
          chosen={chosen}
          onChange={setChosen}
          hidesList
          onDone={() => (existing ? openRoom(existing) : void start())}
          autoFocus={Platform.isAutoFocusAllowed()}
        />
      </header>
      {selected.length === 0 ? (
        <Colleagues people={people.filter(({ account_id }) => account_id !== ownId)} />
      ) : existing ? (
        <div className="talk__room">
          <ChatRoomView
            key={existing.id}
            roomID={existing.id}
            roomType={existing.room_type}
            chatMode={ChatMode.CHAT_OPEN}
            isConnected={isConnected}
            isChatAllowed
            isTeamChat
            docshareEnabled
            canPresentDocs={false}
            currentPersonId={personId}
            currentPersonName={personName}
            disableAutoFocus
          />
        </div>
      ) : (
        <Suggestion people={selected} onStart={start} />
      )}
    </>
  );
}
