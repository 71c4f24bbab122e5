/*
 * Shows the minutes of each meeting for a range of days, starting with the whole billing cycle.
 * The whole cycle is read from the store's current-cycle summaries; other days are asked of the
 * service by choose and read from the store's date-range summaries. Days travel as yyyy-mm-dd
 * text, so plain string comparison puts them in calendar order. Whether the range lies inside the
 * cycle decides the plan columns, the last column's heading and what its numbers count, and these
 * three have to agree.
 */
import { useRef, useState } from 'react';
import {
  UsagePlanHeaderCell,
  UsagePlanMinutesCell,
  UsagePlanTotalCell,
  UsageSummaries,
  UsageSummariesStore,
  type UsageSummary,
} from '@/billing/usage';
import { useStore } from '@/core/dispatcher';
import { localDay } from '@/core/formats/localDay';
import type { Failure } from '@/core/requests';
import { DateField } from '@/ui/dates/DateField';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Text, useMessage } from '@/ui/text';
import { useCountedPlans } from './PlanUsageBars';

/** Moments, in GMT. */
type Cycle = { start: number; end: number };
/**
 * Days as yyyy-mm-dd, both ends included; unlike Cycle, which holds milliseconds.
 */
interface Range {
  readonly start: string;
  readonly end: string;
}

/**
 * Takes the day in UTC: a time of 2024-03-01T00:00Z gives 2024-03-01 wherever the page is opened.
 */
const isoDay = (time: number) => new Date(time).toISOString().slice(0, 10);
/** The service reads days in English, whatever language the page speaks. */
const words = new Intl.DateTimeFormat('en-US', { dateStyle: 'long', timeZone: 'UTC' });
/**
 * Reads the day as midnight UTC and writes it in UTC as well, so it can't slip to a neighbour:
 * 2024-03-05 becomes March 5, 2024.
 */
const written = (day: string) => words.format(new Date(`${day}T00:00:00Z`));

/** The minutes of each meeting: of the billing cycle, or of other days. */
export function UsageSummaryTable({ cycle }: { cycle: Cycle | undefined }) {
  const say = useMessage();
  const plans = useCountedPlans();
  const today = localDay();
  // The earliest day that can be chosen, 365 days back. It bounds the first date field, and choose
  // checks it again.
  const yearAgo = localDay(Date.now() - 365 * 24 * 3600_000);
  // The range that the table opens with, and the last day that can be chosen. Without a cycle it
  // runs from the first of this month to today: on 2024-03-15 that is 2024-03-01 to 2024-03-15.
  const whole: Range = cycle
    ? { start: isoDay(cycle.start), end: isoDay(cycle.end) }
    : { start: `${today.slice(0, 7)}-01`, end: today };
  // Takes whole only on the first render. A changed cycle reaches the range because the parent
  // gives the table a new key.
  const [range, setRange] = useState(whole);
  const [error, setError] = useState<Failure>();
  // The number of the newest request. It is a ref because a change needs no new render, and
  // because waiting calls must see the present value.
  const latest = useRef(0);
  // Inside the cycle is wider than being the cycle. With a cycle of 2024-03-01 to 2024-03-31, the
  // range 2024-03-10 to 2024-03-20 is inside, so plan columns show, but it isn't whole, so its
  // summaries come from the date-range request.
  const isInCycle = whole.start <= range.start && whole.end >= range.end;
  const isWhole = whole.start === range.start && whole.end === range.end;
  const summaries = useStore(UsageSummariesStore, () =>
    isWhole
      ? UsageSummariesStore.getCurrentBillingCycleUsageSummaries()
      : UsageSummariesStore.getDateRangeUsageSummaries(),
  );
  // Also serves as the retry: called with the unchanged range, it clears the error and asks again.
  async function choose(next: Range) {
    setRange(next);
    setError(undefined);
    // A year that is still being typed isn't asked for.
    const isKnown = next.start >= yearAgo && next.start <= next.end;
    // The whole cycle needs no request here, since its summaries are read from their own place in
    // the store.
    if (!isKnown || (next.start === whole.start && next.end === whole.end)) return;
    // Two quick choices get turns 1 and 2. If the first answers last, 1 no longer equals 2 and its
    // error is not shown over the newer range.
    const turn = ++latest.current;
    const outcome = await UsageSummaries.getDateRangedUsageSummaries(written(next.start), written(next.end));
    if (turn === latest.current) setError(outcome.error);
  }

  /** All minutes, or those that cost something: as the head of the column says. */
  const countedIn = (listed: readonly UsageSummary[]) =>
    UsageSummariesStore.getTotalPremiumMinutes(listed) +
    (isInCycle ? UsageSummariesStore.getTotalFreeMinutes(listed) : 0);

  // Outside the cycle there are no plan columns. Date, subject, free and total remain, which is
  // the 4 in the empty row's colSpan: with two plans it spans 6.
  const shownPlans = isInCycle ? plans : [];
  const title = say('settings.usage_summary.usage_summary_table.subject');
  const [date, subject, free] = (['date', 'subject', 'free'] as const).map((name) =>
    say(`settings.usage_summary.usage_summary_table.table.header.${name}`),
  );
  // Follows the same condition as countedIn: total minutes, with the free ones added, inside the
  // cycle; premium minutes alone outside it.
  const total = say(
    `settings.usage_summary.usage_summary_table.table.header.${isInCycle ? 'total_minutes' : 'premium_minutes'}`,
  );
  return (
    <section className="stack">
      <h2 className="title">{title}</h2>
      <div className="usage-period">
        <span id="usage-period">
          <Text id="settings.usage_summary.usage_period" />
        </span>
        <DateField
          aria-labelledby="usage-period"
          value={range.start}
          minDate={yearAgo}
          maxDate={range.end}
          onChange={(start) => start && void choose({ ...range, start })}
        />
        <span>-</span>
        <DateField
          aria-labelledby="usage-period"
          value={range.end}
          minDate={range.start}
          maxDate={whole.end}
          onChange={(end) => end && void choose({ ...range, end })}
        />
      </div>
      {error ? (
        <FetchFailed onRetry={() => void choose(range)} />
      ) : (
        <div className="usage-table">
          <table aria-label={title}>
            <thead>
              <tr>
                <th scope="col">{date}</th>
                <th scope="col">{subject}</th>
                <th scope="col">{free}</th>
                {shownPlans.map((plan) => (
                  <UsagePlanHeaderCell key={plan.id} plan={plan} />
                ))}
                <th scope="col">{total}</th>
              </tr>
            </thead>
            <tbody>
              {summaries.map((summary, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: meetings of one subject can begin in the same minute
                <tr key={`${summary.date} ${place}`}>
                  <td data-title={date}>{summary.date}</td>
                  <td data-title={subject} dir="auto">
                    <b>{summary.conference_subject}</b>
                  </td>
                  <td data-title={free}>{UsageSummariesStore.getFreeMinutes(summary)}</td>
                  {shownPlans.map((plan) => (
                    <UsagePlanMinutesCell key={plan.id} plan={plan} usageSummary={summary} />
                  ))}
                  <td data-title={total}>{countedIn([summary])}</td>
                </tr>
              ))}
              {summaries.length === 0 && (
                <tr>
                  <td colSpan={4 + shownPlans.length} className="quiet">
                    <Text id="table.no_data" />
                  </td>
                </tr>
              )}
            </tbody>
            <tfoot>
              <tr>
                <th scope="row">
                  <Text id="settings.usage_summary.usage_summary_table.table.footer.total_minutes" />
                </th>
                <td />
                <th data-title={free}>{UsageSummariesStore.getTotalFreeMinutes(summaries)}</th>
                {shownPlans.map((plan) => (
                  <UsagePlanTotalCell key={plan.id} plan={plan} usageSummaries={summaries} />
                ))}
                <th data-title={total}>{countedIn(summaries)}</th>
              </tr>
            </tfoot>
          </table>
        </div>
      )}
    </section>
  );
}
