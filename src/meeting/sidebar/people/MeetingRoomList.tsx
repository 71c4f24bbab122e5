import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Card } from '@/ui/card/Card';
import { SearchInput } from '@/ui/form/SearchInput';
import { Text, useMessage } from '@/ui/text';
import { ParticipantListStore } from './ParticipantListStore';
import { PeopleList, useLines } from './PeopleList';

type Props = {
  /** Those of the main meeting, seen from one of its rooms. */
  main: boolean;
  /** This is a room beside an event, where people are spoken to before they go in. */
  isScreeningRoom: boolean;
  isWebinar: boolean;
};

/** While somebody presents, participants see those who lead, and themselves. */
const isVisible = (one: ParticipantRecord) =>
  one.isCurrent
    ? !one.isStreaming
    : one.isModerator || ParticipantStore.isCurrentModerator() || !ConferenceCall.isPresentationMode();

/** Who is there, who was, and who should be. */
export function MeetingRoomList({ main, isScreeningRoom, isWebinar }: Props) {
  const say = useMessage();
  const [filter, setFilter] = useState('');
  const lines = useLines(() => ParticipantListStore.getJoinedAndInvited(filter, main).filter(isVisible));
  const count = useStore(
    ParticipantListStore,
    () => ParticipantListStore.getJoinedAndInvited(filter, main).length,
  );
  const [isModerator, isSomebodyWaiting] = useStore(ParticipantListStore, () => [
    ParticipantStore.isCurrentModerator(),
    ParticipantListStore.getWaitingRoom(isScreeningRoom).length > 0,
  ]);
  // in some modes only those who lead are seen
  useStore(ConferenceCall, ConferenceCall.isPresentationMode);
  const isScreening = isScreeningRoom && !main;
  const title = isScreening
    ? 'participant_list.screening_room_header'
    : 'participant_list.currently_attending_header';
  return (
    <Card
      className="people__inside"
      title={isModerator && isSomebodyWaiting && <Text id={title} values={{ n: count }} />}
    >
      {!isScreening && (
        <SearchInput
          className="people__search"
          placeholder={say('participant_list.search.placeholder')}
          value={filter}
          onChange={setFilter}
        />
      )}
      <PeopleList
        id={isWebinar ? 'webinar_panelists_list' : 'participants_list'}
        label={say('sidebar.panels.participant_list')}
        lines={lines}
      />
    </Card>
  );
}
