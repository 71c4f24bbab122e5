import { delay } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { isRequestError, RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { ErrorScreen } from '@/ui/error/ErrorScreen';
import { Loading } from '@/ui/loading/Loading';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text } from '@/ui/text';

const AGAIN_MS = 5000;
const SHOWN_MS = 600;

/** Whether the service says anything at all. */
const answers = () =>
  RequestHelper.getJSON('/current_session/').then(
    () => true,
    (error) => isRequestError(error),
  );

/**
 * The client has nothing to start with. When the service can't be reached, the page starts anew as soon as it
 * answers; when it answers and still something is wrong, trying again is left to the person.
 */
export function StartFailed() {
  const [state, setState] = useState<'looking' | 'away' | 'broken'>('looking');

  useEffect(() => {
    void answers().then((isThere) => setState(isThere ? 'broken' : 'away'));
    // A newer release may be the cure.
    import('../inside').then(({ watchReleases }) => watchReleases()).catch(() => undefined);
  }, []);

  const isAway = state === 'away';
  useEffect(() => {
    if (!isAway) return undefined;
    const timer = setInterval(startAnew, AGAIN_MS);
    window.addEventListener('online', startAnew);
    return () => {
      clearInterval(timer);
      window.removeEventListener('online', startAnew);
    };
  }, [isAway]);

  const [isTrying, setTrying] = useState(false);
  const tryAgain = async () => {
    setTrying(true);
    // Long enough to be seen: the press did something.
    await Promise.all([startAnew(), delay(SHOWN_MS)]);
    setTrying(false);
  };

  if (state === 'looking') return <LoadingScreen />;
  if (!isAway) return <ErrorScreen />;
  return (
    <ErrorPage
      className="error-page--screen"
      heading="error_page.offline.heading"
      description="error_page.offline.description"
      buttons={
        <Button onClick={() => void tryAgain()} disabled={isTrying}>
          {isTrying && <Loading size="small" style="simple" wrapper={false} />}
          <Text id="error_page.try_again" />
        </Button>
      }
    />
  );
}

/** Only once the service answers: a browser without a network would show its own error in place of this page. */
async function startAnew(): Promise<void> {
  if (await answers()) location.reload();
}
