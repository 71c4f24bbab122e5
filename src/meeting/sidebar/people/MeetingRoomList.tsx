import { useDeferredValue, useMemo, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Card } from '@/ui/card/Card';
import { SearchInput } from '@/ui/form/SearchInput';
import { Text, useMessage } from '@/ui/text';
import { ParticipantListStore } from './ParticipantListStore';
import { PeopleList } from './PeopleList';

type Props = {
  /** Those of the main meeting, seen from one of its rooms. */
  main: boolean;
  /** This is a room beside an event, where people are spoken to before they go in. */
  isScreeningRoom: boolean;
  isWebinar: boolean;
};

/** Who is there, who was, and who should be. */
export function MeetingRoomList({ main, isScreeningRoom, isWebinar }: Props) {
  const say = useMessage();
  const [filter, setFilter] = useState('');
  const people = useStore(ParticipantListStore, () => ParticipantListStore.getJoinedAndInvited(filter, main));
  const [isModerator, isSomebodyWaiting] = useStore(ParticipantListStore, () => [
    ParticipantStore.isCurrentModerator(),
    ParticipantListStore.getWaitingRoom(isScreeningRoom).length > 0,
  ]);
  const isPresentation = useStore(ConferenceCall, ConferenceCall.isPresentationMode);
  const visible = useMemo(
    () =>
      people.filter(
        (one) =>
          (isModerator || one.isCurrent || one.isModerator || !isPresentation) &&
          !(one.isCurrent && one.isStreaming),
      ),
    [people, isModerator, isPresentation],
  );
  const isScreening = isScreeningRoom && !main;
  const title = isScreening
    ? 'participant_list.screening_room_header'
    : 'participant_list.currently_attending_header';
  return (
    <Card
      className="people__inside"
      title={isModerator && isSomebodyWaiting && <Text id={title} values={{ n: people.length }} />}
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
        people={useDeferredValue(visible)}
      />
    </Card>
  );
}
