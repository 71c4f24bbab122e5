/*
 * Draws the audience through the shared PeopleList, with lines that come from
 * ParticipantListStore.
 */
import { ParticipantStore } from '@/meeting/state';
import { useMessage } from '@/ui/text';
import { ParticipantListStore } from './ParticipantListStore';
import { PeopleList, useLines } from './PeopleList';

/**
 * Searches the streaming attendees only, and gives undefined for somebody who has gone. Defined
 * outside the component, it stays the same function from one drawing to the next.
 */
const findAttendee = (id: number) => ParticipantStore.getStreamingAttendees().find((one) => one.id === id);

/** The audience of a webinar. */
export function AttendeeList({ main }: { main: boolean }) {
  const say = useMessage();
  const lines = useLines(() => ParticipantListStore.getStreamingAttendees(main));
  return (
    <PeopleList
      id="webinar_attendees_list"
      label={say('participant_list.webinar.attendees')}
      lines={lines}
      find={findAttendee}
    />
  );
}
