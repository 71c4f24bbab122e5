import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { isModerator } from '../meetings/Participant';
import { hears } from '../meetings/pushes';
import { ownVisit, type Visit } from '../meetings/visits';
import { isRoom } from './rooms';

/** The visit of a moderator who looks after the rooms from the main meeting. */
export function leading(service: Service, session: Session, id: string): Visit {
  const visit = ownVisit(service, session, id);
  if (isRoom(visit.meeting) || !isModerator(visit.participant) || !hears(visit))
    throw new Refusal(403, 'Only a moderator can do that.');
  return visit;
}
