import { seedSeries } from '../../../demo/seedSeries';
import { defineArea } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { meetingEnds } from '../../calls/meetings/attendance';
import { plannedDocuments } from '../../calls/meetings/entrance';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import { newAccessCode } from '../../people/accounts/accessCodes';
import { accountEnds } from '../../people/accounts/accountEnds';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { roomChanges } from '../../people/accounts/roomChanges';
import { scheduledDocument, scheduledParticipants } from './document';
import { extendSeries } from './extendSeries';
import { sendReminders } from './invitations';
import { isPlanned } from './isPlanned';
import { followRoom } from './ownRoom';
import { cancelPlanned, changePlanned, changeSeries, planMeeting } from './planning';
import { codeToken, ScheduleRequest } from './request';
import { serveRsvp } from './rsvp';
import { type Series, seriesOf } from './Series';
import { StartRequest, startMeeting } from './startNow';
import { usualPlan } from './usualPlan';

type ById = { Querystring: { id?: string; include_call_schedule?: string } };

const REMIND_MS = 20_000;
const EXTEND_MS = 3600_000;

/** What the organizer has planned under this id: a meeting, or a whole series by the id that heads it. */
function ownPlan(service: Service, session: Session, id: unknown) {
  const { data } = service;
  const account = signedIn(data, session);
  const whole = data.series.find((one) => String(one.id) === String(id));
  const held = whole
    ? (data.meetings.find(({ series_id, ended_at }) => series_id === whole.id && ended_at === null) ??
      data.meetings.findLast(({ series_id }) => series_id === whole.id))
    : meetingById(service, id);
  if (held?.organizer_id !== account.id) return undefined;
  if (isPlanned(held)) return { account, meeting: held, whole };
  // What began without a plan can be copied, too, and goes on without one.
  const plan = usualPlan(account, held.id, { own_room: held.personal });
  return { account, meeting: { ...held, plan }, whole };
}

function ownPlanOrRefusal(service: Service, session: Session, id: unknown) {
  const found = ownPlan(service, session, id);
  if (!found) throw new Refusal(404, 'You have no such meeting.');
  return found;
}

plannedDocuments.add((service, session, id) => {
  const found = ownPlan(service, session, id);
  if (!found) return undefined;
  const { meeting, whole } = found;
  return scheduledDocument(service, meeting, whole ?? seriesOf(service.data, meeting), Boolean(whole));
});
roomChanges.add(followRoom);

export default defineArea({
  name: 'series',
  byRecord: true,
  seed: seedSeries,
  start(service) {
    const { http, data, limits, onClose } = service;

    serveRsvp(service);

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

    /** By account: whoever didn't get the answer sends the same once more, and has planned one meeting all the same. */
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
      const meeting = isPlanned(known) ? known : planMeeting(service, account, ScheduleRequest.parse(body));
      latest.set(account.id, { text, id: meeting.id, sequence: meeting.plan.sequence });
      return { ...scheduledDocument(service, meeting, seriesOf(data, meeting)), updates_sent: false };
    });

    /** By account, what was changed last: whoever didn't get the answer may send it again. */
    const saved = new Map<number, string>();
    http.post<{ Params: { id: string } }>('/conf/conference_info/:id', ({ session, body, params }) => {
      const { account, meeting: held, whole } = ownPlanOrRefusal(service, session, params.id);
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
        ? changeSeries(service, account, whole, request)
        : changePlanned(service, account, held, request);
      return {
        ...scheduledDocument(service, meeting, seriesOf(data, meeting)),
        // of what the form shows: a meeting of the series may have been changed more often, by itself
        revision: (whole?.meeting ?? meeting).plan.sequence,
        updates_sent: updatesSent,
      };
    });

    // The day that the series gave it gets no other, also when the series changes long after.
    meetingEnds.of(service).add((meeting) => {
      const { series_start = '' } = meeting;
      const series = seriesOf(data, meeting);
      if (series && Date.parse(series_start) > Date.now())
        touch(series).held = [...(series.held ?? []), series_start];
    });

    // One mail for the whole series; single meetings end with their host by themselves.
    accountEnds.of(service).add(({ id }) => {
      for (const series of data.series.filter(({ organizer_id }) => organizer_id === id))
        cancelPlanned(service, series);
      for (const series of data.series)
        touch(series).guests = series.guests.filter(({ account_id }) => account_id !== id);
    });

    const extend = () => {
      const living = (series: Series) => findAccount(data, series.organizer_id) !== undefined;
      for (const series of data.series.filter(living)) extendSeries(service, series);
      service.save();
    };
    extend();
    const timers = [setInterval(extend, EXTEND_MS), setInterval(() => sendReminders(service), REMIND_MS)];
    onClose(() => {
      for (const timer of timers) clearInterval(timer);
    });
  },
});
