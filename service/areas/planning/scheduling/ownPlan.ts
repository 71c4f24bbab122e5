import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { meetingFor } from '../../calls/meetings/findMeeting';
import { signedIn } from '../../people/accounts/rights';
import { isPlanned } from './isPlanned';
import { usualPlan } from './usualPlan';

/** What the organizer has planned under this id: a meeting, or a whole series by the id that heads it. */
export function ownPlan(service: Service, session: Session, id: unknown) {
  const { data } = service;
  const account = signedIn(data, session);
  const whole = data.series.find((one) => String(one.id) === String(id));
  const held = whole
    ? (data.meetings.find(({ series_id, ended_at }) => series_id === whole.id && ended_at === null) ??
      data.meetings.findLast(({ series_id }) => series_id === whole.id))
    : meetingFor(service, session, id);
  if (held?.organizer_id !== account.id) return undefined;
  if (isPlanned(held)) return { account, meeting: held, whole };
  // What began without a plan can be copied, too, and goes on without one.
  const plan = usualPlan(account, held.id, { own_room: held.personal });
  return { account, meeting: { ...held, plan }, whole };
}

export function ownPlanOrRefusal(service: Service, session: Session, id: unknown) {
  const found = ownPlan(service, session, id);
  if (!found) throw new Refusal(404, 'You have no such meeting.');
  return found;
}
