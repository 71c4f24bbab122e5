import { useStore } from '@/core/dispatcher';
import { useMessage } from '@/ui/text';
import { ParticipantListStore } from './ParticipantListStore';
import { PeopleList } from './PeopleList';

/** The audience of a webinar. */
export function AttendeeList({ main }: { main: boolean }) {
  const say = useMessage();
  const attendees = useStore(ParticipantListStore, () => ParticipantListStore.getStreamingAttendees(main));
  return (
    <PeopleList
      id="webinar_attendees_list"
      label={say('participant_list.webinar.attendees')}
      people={attendees}
    />
  );
}
