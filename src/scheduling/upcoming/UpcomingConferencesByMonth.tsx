/*
 * Shows upcoming meetings for one month, with buttons to the neighbouring months. The address is
 * the source of truth: a button only navigates, the new search string yields the wanted month, and
 * an effect hands it to useUpcomingConferences, which supplies the list. Store events tell whether
 * a request is running, and the store itself whether the month is known or has failed; together
 * these decide between spinner, error, empty text and list.
 */
import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { MonthList } from './MonthList';
import { CURRENT_MONTH } from './normalizeMonth';
import { UpcomingConferencesStore } from './UpcomingConferencesStore';
import { useUpcomingConferences } from './useUpcomingConferences';
import './upcoming-by-month.css';

type Props = {
  isPormielStudio?: boolean;
  isWebinar?: boolean;
  /** Stands on a page of its own frame. */
  isNewDashboard?: boolean;
};

/** The month that the address names: "month" is absent for this one, then counts on. */
function monthInAddress(search: string): number {
  const page = Number(new URLSearchParams(search).get('month'));
  // A missing, non-numeric or negative value counts as 0, and a fraction is cut: "2.7" leads two
  // months past the current one, "-1" to the current one. Past months can't be reached this way.
  return (page > 0 ? Math.trunc(page) : 0) + CURRENT_MONTH;
}

/**
 * Writes what monthInAddress reads, as a distance from CURRENT_MONTH; the current month gets no
 * parameter, so it has a single address.
 */
const open = (pathname: string, monthIndex: number) =>
  RequestHelper.navigate({
    pathname,
    search: monthIndex === CURRENT_MONTH ? '' : `?month=${monthIndex - CURRENT_MONTH}`,
  });

/** Whether a request for this month is under way. */
function useIsFetching(monthIndex: number): boolean {
  // The month whose request started last, or undefined when that one has finished.
  const [fetched, setFetched] = useState<number>();
  useStore(UpcomingConferencesStore, null, {
    event: 'GET_UPCOMING_CONFERENCES_REQUEST_STARTING',
    onEvent: setFetched,
  });
  useStore(UpcomingConferencesStore, null, {
    event: 'GET_UPCOMING_CONFERENCES_REQUEST_DONE',
    // A late answer for another month must not end the wait: if 3 starts, then 4 starts and 3
    // finishes, 4 is still marked as under way.
    onEvent: (month) => setFetched((last) => (last === month ? undefined : last)),
  });
  return fetched === monthIndex;
}

/** The meetings to come, a month at a time. */
export function UpcomingConferencesByMonth({ isPormielStudio, isWebinar, isNewDashboard = false }: Props) {
  const { pathname, search } = useLocation();
  const wanted = monthInAddress(search);
  // The studio flag wins if both flags are set.
  const key = isPormielStudio ? 'pormiel_studio' : isWebinar ? 'is_webinar' : '!is_webinar';
  const { conferences, monthIndex, setMonthIndex } = useUpcomingConferences(
    (month) =>
      UpcomingConferencesStore.getConferencesForMonth(month, key).filter(
        ({ personal_call }) => !personal_call,
      ),
    false,
    wanted,
  );
  // Needed for moves after the first render, including the browser's back button, which change the
  // address without remounting the component.
  useEffect(() => setMonthIndex(wanted), [wanted, setMonthIndex]);
  const isFetching = useIsFetching(monthIndex);
  const [isKnown, hasFailed] = useStore(UpcomingConferencesStore, () => [
    UpcomingConferencesStore.hasMonth(monthIndex),
    UpcomingConferencesStore.hasFailed(monthIndex),
  ]);
  // Also names the neighbouring months on the buttons.
  const name = UpcomingConferencesStore.getFormattedMonth;
  // Blocked only while an unknown month loads; a known month that is being refreshed can still be
  // left.
  const step = (by: 1 | -1) => (
    <Button
      id={by < 0 ? 'previous-month' : 'next-month'}
      look="tertiary"
      size="small"
      disabled={isFetching && !isKnown}
      onClick={() => open(pathname, monthIndex + by)}
    >
      {by < 0 && <Icon name="arrow-left" size="small" />}
      {name(monthIndex + by)}
      {by > 0 && <Icon name="arrow-right" size="small" />}
    </Button>
  );
  // A known month keeps its list on screen during a refresh. The empty text waits until no request
  // is running, so it doesn't claim there are no meetings while an answer may still bring some.
  return (
    <section className={isNewDashboard || isPormielStudio ? undefined : 'card'} aria-busy={isFetching}>
      <header className="months">
        <h2 className="title" aria-live="polite">
          {name(monthIndex)}
        </h2>
        <span className="line">
          {monthIndex > CURRENT_MONTH && step(-1)}
          {step(1)}
        </span>
      </header>
      {hasFailed && <Alert open type="error" message={<Text id="errors.fetch" />} />}
      {!isKnown && !hasFailed && <Loading centered delay={300} />}
      {isKnown && conferences.length === 0 && !isFetching && (
        <p className="months__none quiet">
          <Text id="upcoming_conferences.no_conferences_for_month" />
        </p>
      )}
      <MonthList conferences={conferences} />
    </section>
  );
}
