/*
 * Shows the bandwidth test, which asks people nothing: BandwidthTestStore changes as the measuring
 * goes on, and the frame follows. The order of the checks decides which frame wins: closed,
 * network error, failed, not running, done, running. From the open frames people go on to the
 * video test or, where a retry is offered, measure again.
 */
import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { BandwidthTestActions } from '../state/BandwidthTestActions';
import { BandwidthTestStore } from '../state/BandwidthTestStore';
import { TestsActions } from '../state/TestsActions';
import { BandwidthResults } from './BandwidthResults';
import { ClosedTestFrame } from './ClosedTestFrame';
import { FailedTestFrame } from './FailedTestFrame';
import { PassedTestFrame } from './PassedTestFrame';
import { Speedometer } from './Speedometer';
import { TestingFrame } from './TestingFrame';

const title = 'bandwidth.title';

/** Whether the connection is fast enough. It finds out by itself. */
export function BandwidthTestSection({ current }: { readonly current: boolean }) {
  const [testing, failed, successful, isBroken, isDone] = useStore(BandwidthTestStore, () => [
    BandwidthTestStore.isTesting(),
    BandwidthTestStore.isFailed(),
    BandwidthTestStore.isSuccessful(),
    BandwidthTestStore.failedWithNetworkError(),
    BandwidthTestStore.areTestsDone(),
  ]);
  // Shared by the failed and the passed frame, which take the same title and the same two ways on.
  const ways = {
    title,
    onContinue: TestsActions.showVideoTest,
    onRetry: BandwidthTestActions.setTesting,
  } as const;

  if (!current) return <ClosedTestFrame title={title} failed={failed} successful={successful} />;
  // Comes before the check of failed, so that a network error gets its own words even when failed
  // holds too. No onRetry is given, so the frame offers only to continue.
  if (isBroken)
    return (
      <FailedTestFrame title={title} header="bandwidth.failed_network_header" onContinue={ways.onContinue}>
        <p>
          <Text id="bandwidth.failed_network_body" />
        </p>
      </FailedTestFrame>
    );
  if (failed)
    return (
      <FailedTestFrame header="bandwidth.failed_header" {...ways}>
        <p>
          <Text id="bandwidth.failed_body" />
        </p>
      </FailedTestFrame>
    );
  if (!testing) return null;
  // Testing can still hold when the measuring is done, so this has to come before the running
  // frame, or the gauge would stay.
  if (isDone)
    return (
      <PassedTestFrame {...ways}>
        <p className="lead">
          <Text id="bandwidth.passed" />
        </p>
        <BandwidthResults />
      </PassedTestFrame>
    );
  return (
    <TestingFrame title={title}>
      <p className="lead">
        <Text id="bandwidth.body" />
      </p>
      <Speedometer />
      <BandwidthResults />
    </TestingFrame>
  );
}
