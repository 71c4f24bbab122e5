import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Account } from '../../people/accounts/Account';
import { newAccessCode } from '../../people/accounts/accessCodes';
import { writerOf } from '../../people/accounts/mailShare';
import { signedIn } from '../../people/accounts/rights';
import { scheduledDocument, scheduledParticipants } from './document';
import { hasRoom } from './hasRoom';
import { isPlanned } from './isPlanned';
import { ownPlanOrRefusal } from './ownPlan';
import { changePlanned, changeSeries, planMeeting } from './planning';
import { codeToken, ScheduleRequest } from './request';
import { seriesOf } from './Series';
import { StartRequest, startMeeting } from './startNow';

type ById = { Querystring: { id?: string; include_call_schedule?: string } };

function checkRoom(service: Service, account: Account): void {
  if (!hasRoom(service, account))
    throw new Refusal(422, 'There is no room for more in your calendar. Delete a meeting first.');
}

/** Meetings and series as their organizers plan and change them. */
export function servePlans(service: Service): void {
  const { http, data, limits } = service;

  http.get('/conf/generate_onetime_pin', ({ session }) => {
    const account = signedIn(data, session);
    limits.count(`new access codes of ${account.id}`, 300, 3600);
    const code = newAccessCode(data);
    return { encrypted_id: codeToken(service, account, code), to_s: code };
  });

  http.get<ById>('/participant/fetch', ({ session, query }) => {
    const { meeting, whole } = ownPlanOrRefusal(service, session, query.id);
    return scheduledParticipants(meeting, whole);
  });

  /** The last plan of each account: clients that got no answer send the same once more, and it stays one meeting. */
  const latest = new Map<number, { text: string; id: number; sequence: number }>();
  http.post('/conf/conference_info', ({ session, body }) => {
    const account = signedIn(data, session);
    limits.count(`meetings planned by ${account.id}`, 200, 3600);
    const atOnce = StartRequest.safeParse(body);
    if (atOnce.success) {
      const { id, access_code } = startMeeting(service, account, atOnce.data);
      return { id, access_code };
    }
    const text = JSON.stringify(body);
    const last = latest.get(account.id);
    // One that was changed since is another meeting: the same wish means a new one.
    const isIt = ({ id, plan }: Meeting) => id === last?.id && plan?.sequence === last.sequence;
    const known = last?.text === text ? data.meetings.find(isIt) : undefined;
    if (!known) checkRoom(service, account);
    const meeting = isPlanned(known)
      ? known
      : planMeeting(service, account, ScheduleRequest.parse(body), writerOf(service, session));
    latest.set(account.id, { text, id: meeting.id, sequence: meeting.plan.sequence });
    return { ...scheduledDocument(service, meeting, seriesOf(data, meeting)), updates_sent: false };
  });

  /** The last change of each account: clients that got no answer may send it again. */
  const saved = new Map<number, string>();
  http.post<{ Params: { id: string } }>('/conf/conference_info/:id', ({ session, body, params }) => {
    const { account, meeting: held, whole } = ownPlanOrRefusal(service, session, params.id);
    checkRoom(service, account);
    const request = ScheduleRequest.parse(body);
    const text = `${params.id} ${JSON.stringify(body)}`;
    const { sequence } = (whole?.meeting ?? held).plan;
    // Two windows: the one that saves last would take back what the other has saved.
    if (request.revision !== undefined && request.revision !== sequence && saved.get(account.id) !== text)
      throw new Refusal(
        409,
        'This meeting was changed in another window after you opened it here. Open it again, then make your changes.',
      );
    saved.set(account.id, text);
    const { meeting, updatesSent } = whole
      ? changeSeries(service, account, whole, request, writerOf(service, session))
      : changePlanned(service, account, held, request, writerOf(service, session));
    return {
      ...scheduledDocument(service, meeting, seriesOf(data, meeting)),
      // of what the form shows: a meeting of the series may have been changed more often, by itself
      revision: (whole?.meeting ?? meeting).plan.sequence,
      updates_sent: updatesSent,
    };
  });
}
