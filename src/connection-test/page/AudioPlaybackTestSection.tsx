/*
 * Asks people whether they hear the music that AudioPlaybackTestActions plays, and draws what
 * AudioPlaybackTestStore says of it. Yes ends the test and opens the bandwidth test; no stays here
 * and brings the failed frame, whose retry starts the music anew.
 */
import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';
import { AudioPlaybackTestActions } from '../state/AudioPlaybackTestActions';
import { AudioPlaybackTestStore } from '../state/AudioPlaybackTestStore';
import { TestsActions } from '../state/TestsActions';
import { ClosedTestFrame } from './ClosedTestFrame';
import { FailedTestFrame } from './FailedTestFrame';
import { TestingFrame } from './TestingFrame';

const title = 'audio_playback.title';

/**
 * Stores the outcome, which also stops the music, before the next test opens, so that this section
 * closes with its result already known.
 */
function pass(): void {
  AudioPlaybackTestActions.setSuccessful();
  TestsActions.showBandwidthTest();
}

/** Whether the speakers can be heard. */
export function AudioPlaybackTestSection({ current }: { readonly current: boolean }) {
  const [testing, failed, successful] = useStore(AudioPlaybackTestStore, () => [
    AudioPlaybackTestStore.isTesting(),
    AudioPlaybackTestStore.isFailed(),
    AudioPlaybackTestStore.isSuccessful(),
  ]);
  if (!current) return <ClosedTestFrame title={title} failed={failed} successful={successful} />;
  if (testing)
    return (
      <TestingFrame title={title} yes={pass} no={AudioPlaybackTestActions.setFailed}>
        <p className="lead">
          <Text id="audio_playback.body" />
        </p>
      </TestingFrame>
    );
  // Neither asking nor failed: for instance right after yes, until the bandwidth test has become
  // the current one.
  if (!failed) return null;
  return (
    <FailedTestFrame
      title={title}
      header="audio_playback.failed_header"
      onContinue={TestsActions.showBandwidthTest}
      onRetry={AudioPlaybackTestActions.setTesting}
    >
      <p>
        <Text id="audio_playback.failed_body" />
      </p>
    </FailedTestFrame>
  );
}
