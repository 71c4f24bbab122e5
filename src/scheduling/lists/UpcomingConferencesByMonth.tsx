/*
 * Shows the coming meetings of the month in the address, and opens the one that the address names
 * beside the list. Conferences and the known and failed flags come from UpcomingConferencesStore,
 * while presses only change the address. One effect fetches the next month ahead, and another
 * takes a meeting out of the address once it is surely gone. Webinars go into a plain list, and
 * other meetings through ConferenceList.
 */
import { memo, useEffect } from 'react';
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Button, buttonClasses } from '@/ui/button/Button';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Beside } from '@/ui/frames/Beside';
import { Entry } from '@/ui/frames/Book';
import { Skeleton } from '@/ui/loading/Skeleton';
import { Text } from '@/ui/text';
import {
  UpcomingConferenceActions,
  type UpcomingConferenceEntry,
  UpcomingConferencesStore,
  useUpcomingConferences,
} from '@/upcoming';
import { ConferencePreview, MeetingDay, MeetingStart } from '../preview';
import { ScheduleLink, useMayPlan } from '../schedule-link';
import { ConferenceList } from './ConferenceList';
import { ConferenceTitle } from './ConferenceTitle';
import { useIsFetching } from './MonthSteps';
import { closeGone, meetingInAddress, monthInAddress, openMonth } from './monthAddress';

type Props = {
  isPormielStudio?: boolean;
  isWebinar?: boolean;
};

const Waiting = () => (
  <ul aria-hidden="true">
    {['45%', '30%', '36%'].map((width) => (
      <li key={width} className="entry">
        <span className="entry__line">
          <Skeleton width={56} />
          <Skeleton width={width} />
        </span>
      </li>
    ))}
  </ul>
);

/**
 * Apart from the conference object, these are plain values, so memo's shallow comparison can skip
 * an item that hasn't changed. A click handler passed from Month would be a new function in each
 * render and undo that, which is why pathname and monthIndex are passed and the handler is made
 * inside.
 */
type ItemProps = {
  conference: UpcomingConferenceEntry;
  isOpen: boolean;
  pathname: string;
  monthIndex: number;
};

/** One meeting of the list, drawn anew only when it changes itself: a month can hold hundreds. */
const ConferenceItem = memo(function ConferenceItem(props: ItemProps) {
  const { conference, isOpen, pathname, monthIndex } = props;
  const { subject, organizer, participant, is_active, access_code, is_webinar, participant_count } =
    conference;
  // An active meeting has a join button and leaves out its organizer. A webinar carries its day,
  // start and number of participants in the note instead of a time in front.
  return (
    <Entry
      at={is_webinar ? undefined : <MeetingStart conference={conference} />}
      name={<ConferenceTitle conference={conference}>{subject}</ConferenceTitle>}
      note={
        is_webinar && (
          <>
            <MeetingDay conference={conference} />, <MeetingStart conference={conference} /> ·{' '}
            <Text id="call_ended.participant_count" values={{ count: participant_count }} />
          </>
        )
      }
      end={
        is_active || is_webinar ? undefined : participant.call_organizer ? (
          <Text id="conference_item.organizer_you" />
        ) : (
          <span className="fs-exclude">{organizer}</span>
        )
      }
      current={isOpen}
      onClick={() => openMonth(pathname, monthIndex, conference.id)}
      actions={
        is_active && (
          <Button look="accent" onClick={() => RequestHelper.goToCall(access_code, { skipJoin: true })}>
            <Text id="dashboard.todays_meetings.join" />
          </Button>
        )
      }
    />
  );
});

/** The meetings to come, a month at a time. What is pressed opens beside the list. */
export function UpcomingConferencesByMonth(props: Props) {
  const monthIndex = monthInAddress(useLocation().search);
  // The key makes React build Month anew for each month, so that no state of the last one, such as
  // a request under way, is carried over.
  return <Month key={monthIndex} monthIndex={monthIndex} {...props} />;
}

function Month({ monthIndex, isPormielStudio = false, isWebinar = false }: Props & { monthIndex: number }) {
  const { pathname, search } = useLocation();
  const opened = meetingInAddress(search);
  const mayPlan = useMayPlan(isWebinar);
  // The studio flag goes first: if both flags are set, the studio's meetings are listed.
  const key = isPormielStudio ? 'pormiel_studio' : isWebinar ? 'is_webinar' : '!is_webinar';
  const { conferences } = useUpcomingConferences(
    (month) =>
      UpcomingConferencesStore.getConferencesForMonth(month, key).filter(
        ({ personal_call }) => !personal_call,
      ),
    false,
    monthIndex,
  );
  const isFetching = useIsFetching(monthIndex);
  // A failure doesn't hide the list: the error stands above whatever conferences there are.
  const [isKnown, hasFailed] = useStore(UpcomingConferencesStore, () => [
    UpcomingConferencesStore.hasMonth(monthIndex),
    UpcomingConferencesStore.hasFailed(monthIndex),
  ]);
  // The next month is there before somebody turns to it.
  useEffect(() => {
    const next = monthIndex + 1;
    // The next month waits until the shown one is known, and is skipped if the store has it
    // already. What getWithDebounce returns becomes the cleanup of this effect, so React calls it
    // when the month changes or the list goes.
    if (!isKnown || UpcomingConferencesStore.hasMonth(next)) return undefined;
    return UpcomingConferenceActions.getWithDebounce(next, false);
  }, [isKnown, monthIndex]);
  const open = conferences.find(({ id }) => id === opened);
  // A meeting missing from the list proves nothing while the month is unknown, being fetched or
  // failed. Without these conditions, a link straight to a meeting would lose it from the address
  // before the month has arrived.
  const isGone = opened !== undefined && !open && isKnown && !isFetching && !hasFailed;
  // Changing the address is a side effect, so it waits until rendering is done.
  useEffect(() => {
    if (isGone) closeGone(pathname, monthIndex);
  }, [isGone, pathname, monthIndex]);
  // Comparing objects is enough for isOpen, as open was taken from this same array. Opening
  // another meeting changes the flag of just two items.
  const item = (conference: UpcomingConferenceEntry) => (
    <ConferenceItem
      key={conference.id}
      conference={conference}
      isOpen={conference === open}
      pathname={pathname}
      monthIndex={monthIndex}
    />
  );
  // The placeholder needs a month that is neither known nor failed. The empty message also waits
  // for a running request, so a known month without meetings shows neither while it is fetched
  // again.
  return (
    <section aria-busy={isFetching}>
      {hasFailed && (
        <FetchFailed onRetry={() => void UpcomingConferenceActions.getWithDebounce(monthIndex, false)} />
      )}
      {!isKnown && !hasFailed && <Waiting />}
      {isKnown && conferences.length === 0 && !isFetching && (
        <Empty
          icon="calendar"
          title={
            <Text
              id={isWebinar ? 'webinar.upcoming.none' : 'upcoming_conferences.no_conferences_for_month'}
            />
          }
        >
          {mayPlan && (
            <ScheduleLink
              pathname={
                isWebinar ? Paths.SCHEDULE_WEBINAR : isPormielStudio ? Paths.SCHEDULE_STUDIO : Paths.SCHEDULE
              }
              className={buttonClasses({ look: 'tertiary' })}
            >
              <Text id="dashboard.schedule_meeting.schedule_button" />
            </ScheduleLink>
          )}
        </Empty>
      )}
      {conferences.length > 0 && (
        <Beside
          wide={isWebinar}
          opened={
            open && (
              <ConferencePreview
                key={open.id}
                conference={open}
                close={() => openMonth(pathname, monthIndex)}
              />
            )
          }
        >
          {isWebinar ? (
            <ul>{conferences.map(item)}</ul>
          ) : (
            <ConferenceList conferences={conferences} timesOf={(conference) => conference}>
              {item}
            </ConferenceList>
          )}
        </Beside>
      )}
    </section>
  );
}
