/*
 * Lists today's meetings up to a limit, with a placeholder while the month loads, an alert when
 * loading failed and a note when the day is empty. The rows come from `useUpcomingConferences`,
 * and the state of loading from the store's record of the current month. One meeting or call is
 * singled out as live from the whole day, not just from the visible part, and is brought into view
 * if the limit would hide it. After a failure the same request is repeated by the retry button or
 * through `useWhenOnline`.
 */
import { MeetingListTab, Paths, WEEKDAY_DATE_TIME } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Alert } from '@/ui/alert/Alert';
import { Empty } from '@/ui/empty/Empty';
import { Programme } from '@/ui/frames/Programme';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Skeleton } from '@/ui/loading/Skeleton';
import { Text, useMessage } from '@/ui/text';
import { ElapsedTime } from '@/ui/time/ElapsedTime';
import { useWhenOnline } from '@/ui/useWhenOnline';
import {
  CURRENT_MONTH,
  UpcomingConferenceActions,
  UpcomingConferencesStore,
  useUpcomingConferences,
} from '@/upcoming';
import { TodaysMeetingItem } from './TodaysMeetingItem';
import './todays-meetings.css';

type Props = {
  /** The dashboard that it stands on. */
  type: 'video' | 'audio';
  /**
   * How many lines are shown at most, 4 unless given. A longer day gets a link to the full list.
   */
  limit?: number;
  /** The page names the list and shows the clock. */
  dashboardRefresh?: boolean;
  className?: string;
};

const UPCOMING = `${Paths.MEETINGS}/${MeetingListTab.UPCOMING}`;

export const Clock = () => <ElapsedTime format={WEEKDAY_DATE_TIME} interval={2000} className="small quiet" />;

/**
 * The widths are also the React keys, so they have to differ from each other. Screen readers skip
 * these bars and learn of the wait from `aria-busy` on the section.
 */
function Waiting() {
  return (
    <ul className="programme" aria-hidden="true">
      {['30%', '45%', '36%'].map((width) => (
        <li key={width} className="programme__item">
          <Skeleton width={64} />
          <Skeleton width={width} />
        </li>
      ))}
    </ul>
  );
}

/**
 * Kept outside the component so that it is the same function at each render, both for the retry
 * button and for `useWhenOnline`.
 */
const askAgain = () => void UpcomingConferenceActions.getWithDebounce(CURRENT_MONTH, true);

/** The day's meetings in order; those in progress can be gone to. */
export function TodaysMeetings({ type, limit = 4, dashboardRefresh = false, className }: Props) {
  const say = useMessage();
  const { conferences } = useUpcomingConferences(UpcomingConferencesStore.getConferencesForToday, true);
  const [isLoaded, hasFailed] = useStore(UpcomingConferencesStore, () => [
    UpcomingConferencesStore.hasMonth(CURRENT_MONTH),
    UpcomingConferencesStore.hasFailed(CURRENT_MONTH),
  ]);
  // There is something to do on coming back online only while the last load counts as failed;
  // otherwise the hook gets nothing to run.
  useWhenOnline(hasFailed ? askAgain : undefined);
  // Whoever calls waits for an answer now, a meeting doesn't.
  const live =
    conferences.find((one) => one.is_active && UpcomingConferencesStore.isIncomingCall(one)) ??
    conferences.find(UpcomingConferencesStore.isInProgress);
  // With a limit of 4 and the live meeting sixth in the day, the lines become the live one, then
  // the first, second and third: the fourth gives way, so the count stays at 4. A live meeting
  // already among the first four keeps its place in the order and is only marked.
  const first = conferences.slice(0, limit);
  // Behind a long day it would wait unseen.
  const shown = live && !first.includes(live) ? [live, ...first.slice(0, -1)] : first;
  // The rows depend on there being meetings, not on the load having succeeded, so those already
  // known stay below the alert after a failure. The empty note needs a finished load, or it would
  // claim a free day too early. With a limit of 4, a day of four has no link to more, and a day of
  // five has.
  return (
    <section className={className} aria-label={say('dashboard.todays_meetings.title')} aria-busy={!isLoaded}>
      {!dashboardRefresh && (
        <header className="todays-meetings__head">
          <h2 className="strong">
            <Text id="dashboard.todays_meetings.title" />
          </h2>
          <Clock />
          <Link to={UPCOMING}>
            <Text id="dashboard.todays_meetings.upcoming" />
            <Icon name="chevron-right" size="small" />
          </Link>
        </header>
      )}
      <Alert
        open={Boolean(hasFailed)}
        type="error"
        message={<Text id="dashboard.todays_meetings.failed" />}
        button={<Text id="buttons.retry" />}
        onButtonClick={askAgain}
      />
      {!isLoaded && !hasFailed && <Waiting />}
      {isLoaded && conferences.length === 0 && (
        <Empty icon="calendar" title={<Text id="dashboard.todays_meetings.empty" />} />
      )}
      {conferences.length > 0 && (
        <Programme>
          {shown.map((conference) => (
            <TodaysMeetingItem
              key={conference.id}
              conference={conference}
              type={type}
              isFirst={conference === live}
            />
          ))}
        </Programme>
      )}
      {conferences.length > limit && (
        <p className="todays-meetings__more">
          <Link to={UPCOMING}>
            <Text id="conferences_list.more" />
            <Icon name="chevron-right" size="small" />
          </Link>
        </p>
      )}
    </section>
  );
}
