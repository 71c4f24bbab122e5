import type { Service } from '../../../ground/service';
import { meetingById } from '../meetings/findMeeting';
import { isOwnTelephone } from '../meetings/Participant';
import type { Visit } from '../meetings/visits';
import { isRoom } from './rooms';

/** A person in a room beside a meeting, as who they are in the main one; nothing while they are only looked at. */
export function mainVisit(
  service: Pick<Service, 'data' | 'tables'>,
  { meeting, participant }: Visit,
): Visit | undefined {
  if (!isRoom(meeting) || meeting.breakout.kind === 'waiting') return undefined;
  const main = meetingById(service, meeting.breakout.primary_id);
  const twin = main?.participants.find(
    (one) => one.person_id === participant.person_id && !isOwnTelephone(one),
  );
  return main && twin && { meeting: main, participant: twin, number: twin.visit };
}
