import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { isModerator } from './Participant';
import { hears } from './pushes';
import { ownVisit, type Visit } from './visits';

/** The visit of somebody who is in the meeting, and no longer at its door. */
export function inside(service: Service, session: Session, id: unknown): Visit {
  const visit = ownVisit(service, session, id);
  if (!hears(visit)) throw new Refusal(403, 'You have not been admitted yet.');
  return visit;
}

/** The visit of a moderator. */
export function leading(service: Service, session: Session, id: unknown): Visit {
  const visit = inside(service, session, id);
  if (!isModerator(visit.participant)) throw new Refusal(403, 'Only a moderator can do that.');
  return visit;
}
