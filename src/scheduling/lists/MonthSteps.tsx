/*
 * Shows the month that the address names between buttons to its neighbours, and tells whether a
 * given month is being requested. The chosen month isn't kept in state here: a press calls
 * openMonth, and the index comes back through the address on the next render.
 */
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { IconButton } from '@/ui/button/IconButton';
import { CURRENT_MONTH, UpcomingConferencesStore } from '@/upcoming';
import { monthInAddress, openMonth } from './monthAddress';
import './lists.css';

/** Whether a request for this month is under way. */
export function useIsFetching(monthIndex: number): boolean {
  const [fetched, setFetched] = useState<number>();
  useStore(UpcomingConferencesStore, null, {
    event: 'GET_UPCOMING_CONFERENCES_REQUEST_STARTING',
    onEvent: setFetched,
  });
  useStore(UpcomingConferencesStore, null, {
    event: 'GET_UPCOMING_CONFERENCES_REQUEST_DONE',
    // Only the end of the month that started last clears the state: if 4 starts and then 5, the
    // end of 4 leaves 5 in place, and the end of 5 clears it.
    onEvent: (month) => setFetched((last) => (last === month ? undefined : last)),
  });
  return fetched === monthIndex;
}

/** The month that is shown, and the ways to its neighbours. There is none before this one. */
export function MonthSteps() {
  const { pathname, search } = useLocation();
  const monthIndex = monthInAddress(search);
  const isFetching = useIsFetching(monthIndex);
  const isKnown = useStore(UpcomingConferencesStore, () => UpcomingConferencesStore.hasMonth(monthIndex));
  const name = UpcomingConferencesStore.getFormattedMonth;
  // The buttons are disabled only while the shown month is both unknown and being fetched;
  // fetching a known month again leaves them usable.
  const step = (by: 1 | -1) => (
    <IconButton
      id={by < 0 ? 'previous-month' : 'next-month'}
      icon={by < 0 ? 'arrow-left' : 'arrow-right'}
      size="small"
      label={name(monthIndex + by)}
      disabled={isFetching && !isKnown}
      onClick={() => openMonth(pathname, monthIndex + by)}
    />
  );
  return (
    <div className="month-steps">
      {monthIndex > CURRENT_MONTH && step(-1)}
      <h2 className="strong" aria-live="polite">
        {name(monthIndex)}
      </h2>
      {step(1)}
    </div>
  );
}
