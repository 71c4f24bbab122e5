/*
 * Asks for the purchased products and the usage summaries side by side, then draws the billing
 * period, the plan bars and the table of meetings. Of the two answers only the first error is kept
 * in state; the dates of the cycle are read from the store. A retry counts the turn up, which runs
 * the effect and both requests again.
 */
import { useEffect, useState } from 'react';
import { PurchasedProducts, PurchasedProductsStore, UsageSummaries } from '@/billing/usage';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import type { Failure } from '@/core/requests';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { PlanUsageBars } from './PlanUsageBars';
import { UsageSummaryTable } from './UsageSummaryTable';
import './billing.css';

/** What a billing cycle has used: minutes of each plan, and of each meeting. */
export function UsageReportSettings() {
  const [answer, setAnswer] = useState<{ error?: Failure | undefined }>();
  const [turn, setTurn] = useState(0);
  // Dates are compared by what they say: each reading makes new ones.
  const [start, end] = useStore(PurchasedProductsStore, () => [
    PurchasedProductsStore.getStartBillingDate().getTime(),
    PurchasedProductsStore.getEndBillingDate().getTime(),
  ]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the turn asks again
  useEffect(() => {
    setAnswer(undefined);
    // Each run of the effect has its own flag. The cleanup lowers it, so an answer that comes
    // after unmounting, or after a newer turn began, changes nothing.
    let isWanted = true;
    void Promise.all([PurchasedProducts.getAll(), UsageSummaries.getAll()]).then(
      (outcomes) => isWanted && setAnswer({ error: outcomes.find(({ error }) => error)?.error }),
    );
    return () => {
      isWanted = false;
    };
  }, [turn]);

  if (!answer) return <Loading />;
  if (answer.error) return <FetchFailed onRetry={() => setTurn(turn + 1)} />;
  // An invalid date gives NaN here. Then the period line is left out and the table gets no cycle,
  // so it falls back to the current month. The two times are also the table's key: when they
  // change, it mounts anew and its chosen range starts over.
  const hasCycle = !Number.isNaN(start) && !Number.isNaN(end);
  // Formatted in GMT, or a cycle that starts at midnight GMT would show the day before to someone
  // west of it.
  const day = (time: number) => getTime(new Date(time).toISOString(), 'LL', 'GMT');
  return (
    <div className="stack stack--wide">
      <div className="stack stack--tight">
        <p className="quiet">
          <Text id="settings.usage_summary.summary" />
        </p>
        {hasCycle && (
          <p>
            <b>
              <Text id="settings.usage_summary.billing_period" />
            </b>{' '}
            {day(start)} - {day(end)}
          </p>
        )}
      </div>
      <PlanUsageBars />
      <UsageSummaryTable key={`${start} ${end}`} cycle={hasCycle ? { start, end } : undefined} />
    </div>
  );
}
