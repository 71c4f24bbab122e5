import { type ReactNode, startTransition, useLayoutEffect, useState } from 'react';
import { type NavigationType, Router } from 'react-router';
import { RequestHelper } from '@/core/requests';

const read = () => {
  const { location, action } = RequestHelper.history;
  return { location, action };
};

/** Binds the screens to the client's one history. The old screen stays until the new one has come. */
export function AppRouter({ children }: { children: ReactNode }) {
  const [{ location, action }, setPlace] = useState(read);
  useLayoutEffect(() => {
    // A move between the first drawing and now counts too.
    setPlace((place) => (place.location === RequestHelper.history.location ? place : read()));
    return RequestHelper.listen(() => startTransition(() => setPlace(read)));
  }, []);
  useLayoutEffect(() => RequestHelper.history.arriveAt(location), [location]);
  return (
    <Router location={location} navigator={RequestHelper.history} navigationType={action as NavigationType}>
      {children}
    </Router>
  );
}
