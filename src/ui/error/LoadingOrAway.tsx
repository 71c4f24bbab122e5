import { useEffect, useState } from 'react';
import { Loading } from '../loading/Loading';
import { answers } from './answers';
import { ErrorPage } from './ErrorPage';

const LOOKS_EVERY_MS = 3_000;

/** A sign of loading for what goes on by itself after an outage. Meanwhile it says that the service can't be reached. */
export function LoadingOrAway() {
  const [isAway, setAway] = useState(false);
  useEffect(() => {
    let isShown = true;
    const look = async () => {
      const isThere = await answers();
      if (isShown) setAway(!isThere);
    };
    const timer = setInterval(look, LOOKS_EVERY_MS);
    return () => {
      isShown = false;
      clearInterval(timer);
    };
  }, []);
  if (!isAway) return <Loading centered />;
  return (
    <ErrorPage
      className="error-page--screen"
      heading="error_page.offline.heading"
      description="error_page.offline.description"
    />
  );
}
