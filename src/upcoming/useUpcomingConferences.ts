/*
 * Joins a component to one month of the store: it renders what the selector yields, asks for the
 * month when it mounts or the month changes, and asks again when the store announces a change.
 */
import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { CURRENT_MONTH } from './normalizeMonth';
import { UpcomingConferenceActions } from './UpcomingConferenceActions';
import type { UpcomingConferenceEntry } from './UpcomingConferenceEntry';
import { UpcomingConferencesStore } from './UpcomingConferencesStore';

type Selector = (monthIndex: number) => readonly UpcomingConferenceEntry[];

/** Reads one month of meetings and keeps it fresh. `isDashboard`: for today's list, not for a page of months. */
export function useUpcomingConferences(selector: Selector, isDashboard: boolean, firstMonth = CURRENT_MONTH) {
  const [monthIndex, setMonthIndex] = useState(firstMonth);
  const conferences = useStore(UpcomingConferencesStore, () => selector(monthIndex));
  // Lets the listener below see the latest list without being a dependency of the effect, which
  // would otherwise ask again after each new list.
  const shown = useRef(conferences);
  shown.current = conferences;

  useEffect(() => {
    let takeBack = () => {};
    const ask = () => {
      // Withdraws the previous question first, so that this component has one at most.
      takeBack();
      takeBack = UpcomingConferenceActions.getWithDebounce(monthIndex, isDashboard);
    };
    const stop = UpcomingConferencesStore.listen(
      'UPCOMING_CONFERENCES_UDPATED',
      ({ monthIdx, conferenceCallIds = [] }) => {
        const concerns = ({ id, master_id }: UpcomingConferenceEntry) =>
          conferenceCallIds.includes(id) || conferenceCallIds.includes(master_id);
        // A change to series 9 also concerns a shown meeting whose `master_id` is 9.
        if (monthIdx === monthIndex || shown.current.some(concerns)) ask();
      },
    );
    ask();
    return () => {
      stop();
      takeBack();
    };
  }, [monthIndex, isDashboard]);

  return { conferences, monthIndex, setMonthIndex };
}
