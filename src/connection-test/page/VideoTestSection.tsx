/*
 * Shows people the picture that comes back from the service and asks whether they see it.
 * VideoTestStore gives the stream and the error, VideoTestActions starts and ends the test, and
 * both ways out lead to the verdict. The section stays mounted while other tests are current, so
 * giving up the test cleans up by itself instead of relying on unmounting.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { VideoElement } from '@/media/screens';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { TestsActions } from '../state/TestsActions';
import { VideoTestActions, VideoTestStore } from '../video';
import { ClosedTestFrame } from './ClosedTestFrame';
import { FailedTestFrame } from './FailedTestFrame';
import { TestingFrame } from './TestingFrame';

const title = 'video.title';

/**
 * The outcome has to be stored before the verdict opens, which sums up all tests.
 */
function pass(): void {
  VideoTestActions.setSuccessful();
  TestsActions.showCompleteTest();
}
/**
 * Does not wait for the cleaning up, so the verdict appears at once.
 */
function goOn(): void {
  void VideoTestActions.cleanUp();
  TestsActions.showCompleteTest();
}

/** Whether the camera's picture reaches the service and comes back. */
export function VideoTestSection({ current }: { readonly current: boolean }) {
  const [testing, failed, successful, error, stream] = useStore(VideoTestStore, () => [
    VideoTestStore.isTesting(),
    VideoTestStore.isFailed(),
    VideoTestStore.isSuccessful(),
    VideoTestStore.getError(),
    VideoTestStore.getRemoteStream(),
  ]);
  // For leaving the list in the middle of the test. It stands above the early returns because
  // React needs the same hooks in every render.
  useEffect(() => () => void VideoTestActions.cleanUp(), []);

  if (!current) return <ClosedTestFrame title={title} failed={failed} successful={successful} />;
  // The error is needed for the message id, as in "video." plus its key; a failure without one
  // draws nothing here.
  if (failed && error)
    return (
      <FailedTestFrame
        title={title}
        header="video.failed_header"
        onContinue={goOn}
        onRetry={() => void VideoTestActions.setTesting()}
      >
        <p>
          <Text id={`video.${error}`} />
        </p>
      </FailedTestFrame>
    );
  if (!testing) return null;
  // The loading sign shows twice over: until a remote stream exists, and then until the video
  // element has a picture.
  return (
    <TestingFrame title={title} yes={pass} no={VideoTestActions.setFailed}>
      <p className="lead">
        <Text id="video.body" />
      </p>
      <div className="test__picture">
        {stream ? (
          <VideoElement
            stream={stream}
            muted
            className="test__video"
            renderWhileLoading={() => <Loading centered />}
          />
        ) : (
          <Loading centered />
        )}
      </div>
    </TestingFrame>
  );
}
