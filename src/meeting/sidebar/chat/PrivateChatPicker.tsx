/*
 * Lists the people with whom the viewer may write alone, narrowed by a search, and hands the
 * chosen one to onParticipantSelected. Candidates come from the participant store, the marks for
 * new messages from the unread counts of the rooms. Choosing opens no chat here: that is left to
 * the caller.
 */
import { useState } from 'react';
import { ChatRoomStore, UnreadMessages } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { mayWriteAlone } from '@/meeting/commands/participants/rights';
import { ConferenceCall, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Person } from '@/ui/avatar/Person';
import { Badge } from '@/ui/badge/Badge';
import { SearchInput } from '@/ui/form/SearchInput';
import { VirtualList } from '@/ui/list/VirtualList';
import { Text, useMessage } from '@/ui/text';

/** Everybody whom the viewer can turn to; the audience of a presentation, only to moderators. */
function candidates(): readonly ParticipantRecord[] {
  const ownId = ConferenceCall.getParticipantId();
  // Leaves out the viewer and whomever the rights refuse; the narrowing to moderators comes on top
  // of that.
  const others = ParticipantStore.getViewing().filter((one) => one.id !== ownId && mayWriteAlone(one));
  return ConferenceCall.isPresentationMode() && !ParticipantStore.isCurrentModerator()
    ? others.filter(({ isModerator }) => isModerator)
    : others;
}

type ItemProps = { participant: ParticipantRecord; hasUnreadMessages: boolean; onClick: () => void };

const PrivateChatParticipantItem = ({ participant, hasUnreadMessages, onClick }: ItemProps) => (
  <button type="button" className="chat-partner" onClick={onClick}>
    <Person name={participant.name ?? ''} src={participant.picture_url} e164_ani={participant.e164_ani}>
      {hasUnreadMessages && (
        <Badge kind="live">
          <Text id="chat.new_message" />
        </Badge>
      )}
    </Person>
  </button>
);

/** Chooses somebody to write with alone. */
export function PrivateChatPicker({
  onParticipantSelected,
}: {
  onParticipantSelected: (participant: ParticipantRecord) => void;
}) {
  const say = useMessage();
  const [search, setSearch] = useState('');
  const people = useStore(ParticipantStore, candidates);
  const unread = useStore(UnreadMessages, UnreadMessages.getUnreadMessageMap);
  // Spaces alone count as no search, so an empty list then says that nobody else is there, not
  // that nothing matches. Typing " Ann " becomes "ann", which also finds Joanna.
  const wanted = search.trim().toLowerCase();
  // Somebody without a name counts as an empty string: they are listed while nothing is searched
  // for and drop out with the first letter.
  const found = people.filter(({ name = '' }) => name.toLowerCase().includes(wanted));
  // Unread messages are counted by room and not by person, so the room has to be found first.
  // Somebody with whom no room exists yet gets no mark.
  const hasNews = ({ id }: ParticipantRecord) => {
    const room = ChatRoomStore.findByParticipantID(id);
    return room !== undefined && (unread[room.id] ?? 0) > 0;
  };
  return (
    <div id="chat_private_tabpanel" className="chat-partners">
      <p className="small quiet">
        <Text id="chat.info_box.private_message_deleted" />
      </p>
      <SearchInput
        value={search}
        onChange={setSearch}
        placeholder={say('participant_list.search.placeholder')}
      />
      <div className="chat-partners__list">
        <VirtualList
          aria-label={say('chat.button.private_chat')}
          rowCount={found.length}
          noRowsRenderer={() => (
            <p className="quiet">
              <Text id={wanted ? 'label.no_matches' : 'chat.private_chat.no_other_participants'} />
            </p>
          )}
          rowRenderer={({ index }) => {
            // The list is told found.length rows, so an index that it asks for has a person behind
            // it.
            const participant = found[index]!;
            return (
              <PrivateChatParticipantItem
                participant={participant}
                hasUnreadMessages={hasNews(participant)}
                onClick={() => onParticipantSelected(participant)}
              />
            );
          }}
        />
      </div>
    </div>
  );
}
