/*
 * Lets people see whether their microphone picks up sound, with the stream that
 * MicrophoneTestStore holds. Yes and no are their own judgement; a hindrance from the browser
 * overrules both and is shown instead of the question. Each way out stores an outcome first and
 * then opens the playback test, so the closed section can show it.
 */
import { HelpLinks } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { AudioSpectrum } from '@/media/screens';
import { buttonClasses } from '@/ui/button/Button';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { MicrophoneTestActions } from '../state/MicrophoneTestActions';
import { MicrophoneTestStore } from '../state/MicrophoneTestStore';
import { TestsActions } from '../state/TestsActions';
import { ClosedTestFrame } from './ClosedTestFrame';
import { FailedTestFrame } from './FailedTestFrame';
import { MicrophoneBlockedFrame } from './MicrophoneBlockedFrame';
import { TestingFrame } from './TestingFrame';

const title = 'microphone.title';

function pass(): void {
  MicrophoneTestActions.setSuccessful();
  TestsActions.showAudioPlaybackTest();
}
/**
 * Also the way on when the browser gave no microphone, where nobody has answered no. Marking the
 * failure here makes sure that the list and the verdict can count it.
 */
function goOn(): void {
  MicrophoneTestActions.setFailed();
  TestsActions.showAudioPlaybackTest();
}

/** Whether the microphone hears anything. */
export function MicrophoneTestSection({ current }: { readonly current: boolean }) {
  const say = useMessage();
  const [hindrance, testing, failed, successful, stream] = useStore(MicrophoneTestStore, () => [
    MicrophoneTestStore.getHindrance(),
    MicrophoneTestStore.isTesting(),
    MicrophoneTestStore.isFailed(),
    MicrophoneTestStore.isSuccessful(),
    MicrophoneTestStore.getMicStream(),
  ]);
  // Both kinds of failure, blocked and unheard, offer the same retry and the same way on.
  const ways = { title, onContinue: goOn, onRetry: MicrophoneTestActions.setTesting } as const;

  if (!current) return <ClosedTestFrame title={title} failed={failed} successful={successful} />;
  // Comes before testing, since without a microphone there is nothing to ask about, even if the
  // test still counts as running.
  if (hindrance) return <MicrophoneBlockedFrame hindrance={hindrance} {...ways} />;
  // The question is there at once; until the stream arrives, a loading sign stands in for the
  // spectrum.
  if (testing)
    return (
      <TestingFrame title={title} yes={pass} no={MicrophoneTestActions.setFailed}>
        <p className="lead">
          <Text id="microphone.body" />
        </p>
        {stream ? <AudioSpectrum stream={stream} label={say('connection_test.spectrum')} /> : <Loading />}
      </TestingFrame>
    );
  // Covers the moment after yes, when the outcome is stored but the next test is not yet current.
  if (!failed) return null;
  return (
    <FailedTestFrame header="microphone.failed_header" {...ways}>
      <p>
        <Text id="microphone.failed_body" />
      </p>
      <p>
        <strong>
          <Text id="microphone.failed_body_restart" />
        </strong>
      </p>
      <ExternalLink
        className={buttonClasses({ look: 'tertiary' })}
        href={RequestHelper.prefixApiUrl(HelpLinks.NOBODY_HEARS_ME)}
        target="_blank"
      >
        <Text id="view_instructions" />
      </ExternalLink>
    </FailedTestFrame>
  );
}
