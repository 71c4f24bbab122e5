/*
 * Declares the tables for calls, charges and meeting summaries, with the fields they are looked up
 * and searched by, and starts what writes and reports on them. The report routes are set up by the
 * imported functions, which share the one `service`. The route written out here joins two of the
 * tables: it finds a person's meeting summaries and adds the minutes from the charges of those
 * meetings.
 */
import { groupBy } from 'es-toolkit';
import { z } from 'zod';
import { defineArea } from '../../../ground/area';
import { startOfDay } from '../../../ground/clocks';
import { signedIn } from '../../people/accounts/rights';
import { zoneIn } from '../../people/console/lists';
import { serveCallReports } from './callReports';
import { serveLiveMeetings } from './liveMeetings';
import { serveMoneyReports } from './moneyReports';
import { serveGroupSummaries } from './serveGroupSummaries';
import { serveNumberSummaries } from './serveNumberSummaries';
import { servePlanSummaries } from './servePlanSummaries';
import { writeUsage } from './writeUsage';

/**
 * Both dates may be missing, together or singly.
 */
const Range = z.object({ start_date: z.string(), end_date: z.string() }).partial();

/** What meetings have used of the telephone network and of the plan, and what that costs. */
export default defineArea({
  tables: {
    calls: {
      by: [
        'conference_call_id',
        'minute_usage_id',
        'account_transaction_id',
        'billing_account_invoice_id',
        'organizer_id',
        'participant_id',
        'name_of_attendee',
        'organizer_name',
        'organizer_email',
        'month',
        ['start_time'],
        ['end_time'],
        ['organization_id', 'start_time'],
        ['organization_id', 'end_time'],
      ],
      search: ['name_of_attendee', 'organizer_name', 'organizer_email', 'ani', 'dnis'],
    },
    charges: {
      by: [
        'conference_call_id',
        'account_transaction_id',
        'billing_account_invoice_id',
        'month',
        'name',
        'email',
        ['conference_call_end_time'],
        ['organization_id', 'conference_call_end_time'],
        ['account_id', 'conference_call_end_time'],
      ],
      search: ['name', 'email'],
    },
    meetingSummaries: {
      by: [
        'billing_account_invoice_id',
        'name',
        'email',
        ['start_time'],
        ['organization_id', 'start_time'],
        ['account_id', 'start_time'],
      ],
      search: ['subject', 'name', 'email'],
    },
  },
  start(service) {
    const { http, data, tables } = service;
    writeUsage(service);
    serveCallReports(service);
    serveMoneyReports(service);
    servePlanSummaries(service);
    serveNumberSummaries(service);
    serveGroupSummaries(service);
    serveLiveMeetings(service);

    /** The signed-in person's own meetings, this month's or those of the days they name. */
    http.get('/usage_summaries', ({ session, query }) => {
      // The account comes from the session and not from the query, so nobody can ask for another
      // person's meetings here.
      const { id: account_id } = signedIn(data, session);
      const { start_date = '', end_date = '' } = Range.parse(query);
      const zone = zoneIn({ query });
      // Each end has its own fallback when `startOfDay` gives nothing: the first of the current
      // month in GMT, and this moment. On 15 January 2027 the first is "2027-01-01".
      const start_time = {
        from: startOfDay(start_date, zone) ?? `${new Date().toISOString().slice(0, 7)}-01`,
        below: startOfDay(end_date, zone, 1) ?? new Date().toISOString(),
      };
      // The minus sign asks for the latest start first, and the answer keeps this order.
      const meetings = tables.meetingSummaries.find({ account_id, start_time }, { order: '-start_time' });
      // The charges of all the meetings are fetched in one go and then sorted out by meeting,
      // which saves a query per meeting. This works because a summary's id is the meeting's own
      // id.
      const charges = groupBy(
        tables.charges.find({ conference_call_id: meetings.map(({ id }) => id) }),
        ({ conference_call_id }) => conference_call_id,
      );
      // A meeting without charges stays in the answer with an empty `minute_usages`. One with
      // charges in two groups of numbers gets two entries there.
      return meetings.map(({ id, start_time: date, subject: conference_subject }) => ({
        date,
        conference_subject,
        minute_usages: (charges[id] ?? []).map(({ grouped_billing_id: billing_group, minutes }) => ({
          billing_group,
          minutes,
        })),
      }));
    });
  },
});
