/*
 * Ties planned meetings and series into the rest of the service. Loading it registers hooks for
 * plan documents, room changes and dates to open. Starting it serves plans and answers, listens
 * for meetings and accounts that end, and keeps two timers running until the service closes.
 */
import { defineArea } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import { meetingEnds } from '../../calls/meetings/attendance';
import { plannedDocuments } from '../../calls/meetings/entrance';
import { datesToOpen } from '../../calls/meetings/findMeeting';
import { accountEnds } from '../../people/accounts/accountEnds';
import { findAccount } from '../../people/accounts/rights';
import { roomChanges } from '../../people/accounts/roomChanges';
import { claimInvitations } from './claimInvitations';
import { meetingOn } from './dates';
import { scheduledDocument } from './document';
import { extendSeries } from './extendSeries';
import { sendReminders } from './invitations';
import { ownPlan } from './ownPlan';
import { followRoom } from './ownRoom';
import { cancelPlanned } from './planning';
import { type Series, seriesOf } from './Series';
import { servePlans } from './servePlans';
import { serveRsvp } from './serveRsvp';

const REMIND_MS = 20_000;
const EXTEND_MS = 3600_000;

plannedDocuments.add((service, session, id) => {
  const found = ownPlan(service, session, id);
  if (!found) return undefined;
  const { meeting, whole } = found;
  // One meeting of a series is shown with its series too, but the flag stays false.
  return scheduledDocument(service, meeting, whole ?? seriesOf(service.data, meeting), Boolean(whole));
});
roomChanges.add(followRoom);
datesToOpen.add(meetingOn);

export default defineArea({
  name: 'series',
  byRecord: true,
  seed: () => [],
  start(service) {
    const { data, onClose } = service;

    serveRsvp(service);
    servePlans(service);
    claimInvitations(service);

    // The day that the series gave it gets no other, also when the series changes long after.
    meetingEnds.of(service).add((meeting) => {
      const { series_start = '' } = meeting;
      const series = seriesOf(data, meeting);
      // Friday's meeting held on Wednesday puts Friday into `held`, which `changeSeries` reads to
      // leave that day out.
      if (series && Date.parse(series_start) > Date.now())
        touch(series).held = [...(series.held ?? []), series_start];
    });

    // One mail for the whole series; single meetings end with their host by themselves.
    accountEnds.of(service).add(({ id }) => {
      for (const series of data.series.filter(({ organizer_id }) => organizer_id === id))
        cancelPlanned(service, series);
      // `cancelPlanned` has taken the host's own series out of `data.series` by now, so this
      // reaches only other hosts' guest lists.
      for (const series of data.series)
        touch(series).guests = series.guests.filter(({ account_id }) => account_id !== id);
    });

    const extend = () => {
      const living = (series: Series) => findAccount(data, series.organizer_id) !== undefined;
      for (const series of data.series.filter(living)) extendSeries(service, series);
      service.save();
    };
    // The interval first fires after an hour, so one round runs at once.
    extend();
    // A reminder leaves within about 20 seconds of the 15-minute mark, and `plan.reminded` stops
    // later rounds from repeating it.
    const timers = [setInterval(extend, EXTEND_MS), setInterval(() => sendReminders(service), REMIND_MS)];
    onClose(() => {
      for (const timer of timers) clearInterval(timer);
    });
  },
});
