/*
 * Measures how long a month's meetings take to show when someone steps through eight months.
 * `getJSON` is replaced by a function that makes 400 meetings for the month asked for, so no
 * network is in the times. A step counts as done when the first entry shows another name than
 * before, which works because the names carry ids that no two months share.
 */
import { createRoot } from 'react-dom/client';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { MonthSteps, UpcomingConferencesByMonth } from '@/scheduling/lists';
import { AppRouter } from '@/shell/root/AppRouter';
import type { ReceivedUpcomingConference } from '@/upcoming';
import '@/ui/base.css';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, median, ms, pause } from './bench';

/** As many as one person has in a month when a company plans 5,000 in a year. */
const MEETINGS = 400;
const MONTHS = 8;

function meetingsOf(month: number): ReceivedUpcomingConference[] {
  return Array.from({ length: MEETINGS }, (_, place) => {
    const start = new Date();
    // `month` counts from the present one. The day is set in the same call, and stays within 1 to
    // 28: on the 31st, setting the month alone could run over into the next.
    start.setMonth(start.getMonth() + month, 1 + (place % 28));
    start.setHours(8 + (place % 9), 0, 0, 0);
    // Place 5 of month 2 becomes 2,006. With 400 meetings, the places never reach the next month's
    // thousand.
    const id = 1000 * month + place + 1;
    const start_time = start.toISOString();
    return {
      id,
      master_id: id,
      recurring: '',
      access_code: String(id),
      participant: { start_time, call_organizer: place % 3 === 0 },
      start_time,
      end_time: new Date(start.getTime() + 3600_000).toISOString(),
      starts_in: (start.getTime() - Date.now()) / 1000,
      subject: `Meeting ${id}`,
      organizer: 'Ines Duarte',
      participant_count: 6,
      is_active: false,
      is_webinar: false,
      is_past: false,
      pormiel_studio: false,
      personal_call: false,
      outbound_call: false,
      broadcast_stream: false,
    };
  });
}

const firstMeeting = () => document.querySelector('.book .entry__name')?.textContent;

async function untilAnother(before: string | null | undefined) {
  const start = performance.now();
  // An empty list isn't the end of a step: the wait goes on until a name is there and differs.
  // With `undefined` as `before`, the first name to appear ends it.
  while (!firstMeeting() || firstMeeting() === before) await frame();
  return performance.now() - start;
}

export default {
  [`months of ${MEETINGS} meetings`]: async () => {
    applyDefaultFeatureFlags();
    RequestHelper.getJSON = (async (_: string, { month }: { month: number }) => meetingsOf(month)) as never;
    const place = document.createElement('div');
    document.body.append(place);
    const root = createRoot(place);
    root.render(
      <InEnglish>
        <AppRouter>
          <MonthSteps />
          <UpcomingConferencesByMonth />
        </AppRouter>
      </InEnglish>,
    );
    const first = await untilAnother(undefined);
    const times: number[] = [];
    for (let month = 0; month < MONTHS; month++) {
      // The pause lies outside the timed stretch and lets the last step's work run out before the
      // next click.
      await pause(300);
      // Read before the click, as the old name is what tells when the new month has come.
      const before = firstMeeting();
      document.querySelector<HTMLElement>('#next-month')?.click();
      times.push(await untilAnother(before));
    }
    root.unmount();
    place.remove();
    return {
      'the first opens in': ms(first),
      'the next in': ms(median(times)),
      'at most': ms(Math.max(...times)),
    };
  },
} satisfies Bench;
