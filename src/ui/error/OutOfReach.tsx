import { delay } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { sendError } from '@/core/errors';
import { isPageKept } from '@/core/requests';
import { Button } from '../button/Button';
import { Loading } from '../loading/Loading';
import { LoadingScreen } from '../loading/LoadingScreen';
import { Text } from '../text';
import { answers } from './answers';
import { ErrorPage } from './ErrorPage';
import { ErrorScreen } from './ErrorScreen';

const AGAIN_MS = 5000;
const SHOWN_MS = 600;

type Props = {
  /** What is done once the service answers. A browser without a network would show its own error in place of ours. */
  goOn: () => void;
  /** Stands in a page that keeps its menu. */
  isPart?: boolean;
  /** It was asked for before. Firefox remembers for a page's life what didn't come: only a new page gets it. */
  isSecondTry?: boolean;
};

/**
 * In place of what didn't arrive. When the service can't be reached, it goes on as soon as that answers; when it answers
 * and still something is wrong, trying again is left to the person.
 */
export function OutOfReach({ goOn, isPart = false, isSecondTry = false }: Props) {
  const [state, setState] = useState<'looking' | 'away' | 'broken'>('looking');
  useEffect(() => {
    void answers().then((isThere) => {
      if (isThere && isSecondTry && !isPageKept()) return location.reload();
      setState(isThere ? 'broken' : 'away');
      if (isThere && isPart)
        sendError('OutOfReach', new Error('The service answers, and the page has not come'));
    });
  }, [isPart, isSecondTry]);

  const [isTrying, setTrying] = useState(false);
  const tryAgain = async () => {
    setTrying(true);
    // Long enough to be seen: the press did something.
    const [isThere] = await Promise.all([answers(), delay(SHOWN_MS)]);
    setTrying(false);
    if (isThere) goOn();
  };

  const isAway = state === 'away';
  useEffect(() => {
    if (!isAway) return undefined;
    const look = async () => {
      if (await answers()) goOn();
    };
    const timer = setInterval(look, AGAIN_MS);
    window.addEventListener('online', look);
    return () => {
      clearInterval(timer);
      window.removeEventListener('online', look);
    };
  }, [isAway, goOn]);

  if (state === 'looking') return <LoadingScreen />;
  if (!isAway) return <ErrorScreen isPart={isPart} />;
  return (
    <ErrorPage
      {...(!isPart && { className: 'error-page--screen' })}
      heading="error_page.offline.heading"
      description="error_page.offline.description"
      buttons={
        <Button onClick={() => void tryAgain()} disabled={isTrying}>
          {isTrying && <Loading size="small" style="simple" wrapper={false} />}
          <Text id="error_page.reload" />
        </Button>
      }
    />
  );
}
