/*
 * Makes the one weekly series of the demo, the continuation of the past rounds, from which it
 * takes subject, agenda, length and guests. Without the host's account there is none.
 */
import { DEFAULT_RECURRING_SETTINGS } from '../../src/scheduling/recurrence/RecurringSettings';
import { likingsOf } from '../areas/calls/meetings/Meeting';
import type { Series } from '../areas/planning/scheduling/Series';
import { usualPlan } from '../areas/planning/scheduling/usualPlan';
import type { Data } from '../ground/area';
import { daysToRound, ROUND, STUDIO } from './pastMeetings';

/**
 * The same account that hosts the past rounds. It isn't in `STUDIO`, so the host doesn't turn up
 * among the guests.
 */
const HOST = 11;

/** The round that the studio of the demo has every week, from the next working day on. */
export function seedSeries({ accounts }: Data): Series[] {
  const host = accounts.find(({ id }) => id === HOST);
  if (!host) return [];
  const start = new Date();
  // Must come before `start.getDay()` is read below: the weekday of the rule is that of the first
  // date. On a Friday this moves to Monday, and the rule says day 1.
  start.setDate(start.getDate() + daysToRound());
  start.setHours(9, 0, 0, 0);
  return [
    {
      id: 600,
      organizer_id: host.id,
      recurring_settings: {
        ...DEFAULT_RECURRING_SETTINGS,
        type: 'recurring',
        period: 'weekly',
        weekly: { every: '1', day: [String(start.getDay())] },
      },
      start_time: start.toISOString(),
      minutes: ROUND[2],
      meeting: {
        subject: ROUND[0],
        agenda: ROUND[1],
        access_code: '6151863840',
        is_webinar: false,
        ...likingsOf(host),
        plan: usualPlan(host, 600),
      },
      guests: accounts
        .filter(({ id }) => STUDIO.includes(id))
        .map(({ id, person }) => ({
          contact_id: person.id,
          name: person.name,
          email: person.email,
          person_id: person.id,
          account_id: id,
          role: 'participant',
          passcode: null,
        })),
      made_until: '',
    },
  ];
}
