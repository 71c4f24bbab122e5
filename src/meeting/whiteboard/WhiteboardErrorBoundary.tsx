/*
 * Wraps a whiteboard in an error boundary whose error page takes the board's place when drawing it
 * fails. One flag picks the wording and the buttons: a layer over a video can also be switched off
 * through its feature flag, which makes reloading the second choice, while for an ordinary board
 * reloading is the main and sole button.
 */
import { type ReactNode, useMemo } from 'react';
import { FeatureActions } from '@/core/features';
import { Button } from '@/ui/button/Button';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { Text } from '@/ui/text';

/** A board that can't be drawn says so in its own place, and the meeting goes on around it. */
function WhiteboardErrorPage({ videoWhiteboard = false }: { videoWhiteboard?: boolean }) {
  return (
    <ErrorPage
      className="board__failed"
      heading={videoWhiteboard ? 'error_page.video_whiteboard.heading' : 'error_page.whiteboard.heading'}
      description={
        <>
          <p>
            <Text
              id={
                videoWhiteboard
                  ? 'error_page.video_whiteboard.description'
                  : 'error_page.whiteboard.description'
              }
            />
          </p>
          <p>
            <Text id="error_page.whiteboard.support_notified" />
          </p>
        </>
      }
      buttons={
        <>
          {videoWhiteboard && (
            <Button onClick={() => FeatureActions.disable('FEATURE_FLAG_WHITEBOARD')}>
              <Text id="error_page.video_whiteboard.disable" />
            </Button>
          )}
          <Button look={videoWhiteboard ? 'tertiary' : 'primary'} onClick={() => location.reload()}>
            <Text id="error_page.reload" />
          </Button>
        </>
      }
    />
  );
}

type Props = { videoWhiteboard?: boolean; children: ReactNode };

export function WhiteboardErrorBoundary({ videoWhiteboard = false, children }: Props) {
  // The element is kept between renders and made anew when the flag changes, so that ErrorBoundary
  // gets the same errorPage prop each time the children are drawn again.
  const page = useMemo(() => <WhiteboardErrorPage videoWhiteboard={videoWhiteboard} />, [videoWhiteboard]);
  return <ErrorBoundary errorPage={page}>{children}</ErrorBoundary>;
}
