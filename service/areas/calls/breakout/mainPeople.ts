import { omit } from 'es-toolkit';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import type { ReceivedParticipant } from '../../../../src/meeting/state/participants/ParticipantRecord';
import type { Service } from '../../../ground/service';
import { meetingHas } from '../../people/features';
import { leadsBeside } from '../meetings/commands';
import { meetingById } from '../meetings/findMeeting';
import type { Meeting } from '../meetings/Meeting';
import { isModerator, isOwnTelephone, type Participant } from '../meetings/Participant';
import { participantDocument } from '../meetings/participantDocument';
import { hears, participantChanges, peopleBeside, pushEachParticipant } from '../meetings/pushes';
import type { Visit } from '../meetings/visits';
import { isRoom, roomsOf } from './rooms';

/** Whether people are spoken to at the door of this meeting, one after the other, before they come in. */
const isEvent = (service: Service, meeting: Meeting) =>
  meetingHas(service, meeting, FeatureType.EVENT_CONFERENCES);

/** The moderator of an event who sits in one of its rooms, as who they are in the main meeting. */
function overseer(service: Service, { meeting: room, participant }: Visit): Visit | undefined {
  const meeting = isRoom(room) ? meetingById(service, room.breakout.primary_id) : undefined;
  const twin = meeting?.participants.find(
    (one) => one.person_id === participant.person_id && !isOwnTelephone(one),
  );
  if (!meeting || !twin || !isModerator(twin) || !isEvent(service, meeting)) return undefined;
  const visit = { meeting, participant: twin, number: twin.visit };
  return hears(visit) ? visit : undefined;
}

/** Without the number: how a call to somebody goes is told where it was begun. */
const documents = (service: Service, meeting: Meeting, people: readonly Participant[]) =>
  people.flatMap((one): ReceivedParticipant | [] => {
    const seen = participantDocument(service, meeting, one, 'moderator');
    return seen ? omit(seen, ['dialout_phone_number']) : [];
  });

/** At an event moderators see, from its rooms too, who is in the main meeting and who waits for it, and let them in. */
export function showMainPeople(service: Service): void {
  leadsBeside.of(service).add((visit) => overseer(service, visit));
  peopleBeside.of(service).add((visit) => {
    const main = overseer(service, visit);
    return main ? documents(service, main.meeting, main.meeting.participants) : [];
  });
  participantChanges.of(service).add((meeting, changed) => {
    const rooms = isRoom(meeting) ? undefined : roomsOf(service, meeting);
    if (!rooms?.length || !isEvent(service, meeting)) return;
    const participants = documents(service, meeting, changed);
    for (const room of rooms)
      pushEachParticipant(service, room, (visit) =>
        hears(visit) && overseer(service, visit) ? { event: 'update_participants', participants } : undefined,
      );
  });
}
