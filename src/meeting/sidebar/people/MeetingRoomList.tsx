import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { isTurnedAway } from '@/meeting/commands/participants/rights';
import { ConferenceCall, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Card } from '@/ui/card/Card';
import { SearchInput } from '@/ui/form/SearchInput';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { ParticipantListStore } from './ParticipantListStore';
import { PeopleList, useLines } from './PeopleList';

type Props = {
  /** Whether to list the people of the main meeting, seen from one of its rooms. */
  main: boolean;
  /** This is a room beside an event, where people are spoken to before they go in. */
  isScreeningRoom: boolean;
  isWebinar: boolean;
};

/** While somebody presents, participants see moderators, and themselves. */
const isVisible = (one: ParticipantRecord) =>
  one.isCurrent
    ? !one.isStreaming
    : one.isModerator || ParticipantStore.isCurrentModerator() || !ConferenceCall.isPresentationMode();

/** Whoever is kept out can be let in again, and whoever is in a breakout room comes back: both stay in sight. */
const hasLeft = (one: ParticipantRecord) =>
  one.isLeft && !one.blocked && !one.twin_in_breakout && !isTurnedAway(one);

/** Who is there, and who should be. Those who were are one line, until somebody wants to see them. */
export function MeetingRoomList({ main, isScreeningRoom, isWebinar }: Props) {
  const say = useMessage();
  const [filter, setFilter] = useState('');
  const [showsLeft, setShowsLeft] = useState(false);
  const isShown = (one: ParticipantRecord) => isVisible(one) && (showsLeft || filter !== '' || !hasLeft(one));
  const lines = useLines(() => ParticipantListStore.getJoinedAndInvited(filter, main).filter(isShown));
  const leftCount = useStore(
    ParticipantListStore,
    () =>
      ParticipantListStore.getJoinedAndInvited('', main).filter((one) => isVisible(one) && hasLeft(one))
        .length,
  );
  const count = useStore(
    ParticipantListStore,
    () => ParticipantListStore.getJoinedAndInvited(filter, main).filter((one) => !hasLeft(one)).length,
  );
  const [isModerator, isSomebodyWaiting] = useStore(ParticipantListStore, () => [
    ParticipantStore.isCurrentModerator(),
    ParticipantListStore.getWaitingRoom(isScreeningRoom).length > 0,
  ]);
  // in some modes only moderators are seen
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
        isFiltered={filter !== ''}
      />
      {leftCount > 0 && filter === '' && (
        <button
          type="button"
          className="people__left"
          aria-expanded={showsLeft}
          onClick={() => setShowsLeft(!showsLeft)}
        >
          <Icon name={showsLeft ? 'chevron-down' : 'chevron-right'} size="small" />
          <Text id="participant_list.left_count" values={{ count: leftCount }} />
        </button>
      )}
    </Card>
  );
}
