/*
 * Lets people choose what an analytics report covers and fetches it. Choices live in local state,
 * starting from the filters last asked for in this category, and reach the slice store only when
 * the report is asked for. Choosing a show loads its episodes, and asking has to wait for them.
 * Live streams have no choice of days or period. The first visit asks by itself if no report is
 * there.
 */
import { useEffect, useState } from 'react';
import { AnalyticsCategory } from '@/core/constants/podcasts';
import { localDay } from '@/core/formats/localDay';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { DateRangeCalendar } from '@/ui/dates/LateDateRangeCalendar';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Icon } from '@/ui/icon/Icon';
import { Popover, PopoverAnchor } from '@/ui/popover';
import { Text, useIntl, useMessage } from '@/ui/text';
import { EpisodeActions, type Show } from '../data';
import { useAsked } from '../useAsked';
import { filtersOf, rangeOf, reportOf, updateFilters } from './reports';

const DAY_MS = 24 * 3600_000;
const PERIODS = ['daily', 'weekly', 'monthly'] as const;
/**
 * Stands for "all" in the episode list, where option values become numbers. It is kept in the
 * stored filters but left out of the request.
 */
const ALL = -1;
/** Nobody chooses days for live streams: all of them count, those of today too. */
const allDays = (): Days => ({ start: '2000-01-01', end: localDay() });

/** The choice of show, episode and time. */
export function AnalyticsFilterBar({
  category,
  shows,
}: {
  category: AnalyticsCategory;
  shows: readonly Show[];
}) {
  const say = useMessage();
  const report = reportOf[category];
  const isLive = category === AnalyticsCategory.LIVE_STREAM;
  // The filters and the report are kept per category, so what was asked for live streams doesn't
  // change the days of the other reports.
  const last = useShallowEqualSelector(filtersOf(category));
  const status = useShallowEqualSelector(report.getRequestStatus('fetch'));
  const isLoaded = useShallowEqualSelector(report.isLoaded());
  const [slug, setSlug] = useState(last.showSlug);
  const [episodeId, setEpisode] = useState(last.episodeId ?? ALL);
  // The default is the seven full days up to yesterday: on October 14 it runs from October 7 to
  // October 13.
  const [days, setDays] = useState<Days>({
    start: last.startDay ?? localDay(Date.now() - 7 * DAY_MS),
    end: last.endDay ?? localDay(Date.now() - DAY_MS),
  });
  const [period, setPeriod] = useState(last.period ?? 'daily');
  // A remembered slug that isn't in this list finds nothing, and the bar then acts as if all shows
  // were chosen.
  const show = shows.find((one) => one.slug === slug);

  // Once for each show and kind, however often the list changes.
  const { phase } = useAsked(`${show?.id ?? ALL} ${isLive}`, async () =>
    show
      ? EpisodeActions.index({
          show_id: show.id,
          episode_type: isLive ? 'live_event' : 'podcast',
          sorted: [{ id: 'end_time', desc: true }],
        })
      : { data: [] },
  );
  const answer = phase.is === 'ready' ? phase.data : [];
  // The answer comes either as a plain list or wrapped in "data". Until it is ready, or if it
  // failed, the list is empty.
  const episodes = 'data' in answer ? answer.data : answer;

  const ask = () => {
    // An episode means something only within its show, so without a show it falls back to all.
    const episode = show ? episodeId : ALL;
    const { start, end } = isLive ? allDays() : days;
    void sliceStore.dispatch(
      report.fetch({
        ...(show && { show_slug: show.slug }),
        ...rangeOf(start, end),
        period,
        ...(episode !== ALL && { conference_call_id: episode }),
      }),
    );
    // Stored at once, without waiting for the report, so that a bar mounted anew starts from what
    // was last asked. For live streams these are the days from allDays, not those in local state.
    const filters = {
      showSlug: show?.slug ?? null,
      startDay: start,
      endDay: end,
      period,
      episodeId: episode,
    };
    sliceStore.dispatch(updateFilters({ category, filters }));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the first visit shows something by itself
  useEffect(() => {
    // Goes past canAsk on purpose of having something to show: the episodes may still be loading,
    // but the remembered filters are enough for the request. A report that is loaded or on its way
    // isn't fetched again.
    if (!isLoaded && status !== 'pending') ask();
  }, []);

  // A chosen show without episodes has nothing to report, so it can't be asked for; "all shows"
  // needs no episodes.
  const canAsk =
    status !== 'pending' && phase.is !== 'loading' && (show === undefined || episodes.length > 0);
  return (
    <form
      className="line line--wrap"
      onSubmit={(event) => {
        event.preventDefault();
        // Checked here too, as a form can be submitted by other ways than its button.
        if (canAsk) ask();
      }}
    >
      <NativeSelect
        aria-label={say('analytics.filter.show')}
        value={show?.slug ?? ''}
        onChange={({ target }) => {
          setSlug(target.value || null);
          // The old episode belongs to the show just left and would otherwise go out with the new
          // one.
          setEpisode(ALL);
        }}
      >
        <option value="">{say('analytics.filter.all')}</option>
        {shows.map((one) => (
          <option key={one.id} value={one.slug}>
            {one.name}
          </option>
        ))}
      </NativeSelect>
      <NativeSelect
        aria-label={say('analytics.filter.podcast_episode')}
        disabled={!show || phase.is === 'loading'}
        title={show ? undefined : say('analytics.filter.episode_tooltip')}
        value={episodeId}
        onChange={({ target }) => setEpisode(Number(target.value))}
      >
        <option value={ALL}>{say('analytics.filter.all')}</option>
        {episodes.map(({ id, subject }) => (
          <option key={id} value={id}>
            {subject}
          </option>
        ))}
      </NativeSelect>
      {!isLive && (
        <>
          <DaysButton days={days} onChange={setDays} />
          <NativeSelect
            aria-label={say('analytics.filter.period')}
            value={period}
            onChange={({ target }) => setPeriod(target.value)}
          >
            {PERIODS.map((name) => (
              <option key={name} value={name}>
                {say(`analytics.${name}`)}
              </option>
            ))}
          </NativeSelect>
        </>
      )}
      <Button type="submit" disabled={!canAsk}>
        <Text id="analytics.submit" />
      </Button>
    </form>
  );
}

/**
 * Local calendar days written as YYYY-MM-DD, both included in the range.
 */
type Days = { readonly start: string; readonly end: string };

/** From which day to which: "Sep 16 – Oct 13". */
function DaysButton({ days, onChange }: { days: Days; onChange: (days: Days) => void }) {
  const say = useMessage();
  const { formatDateTimeRange } = useIntl();
  const [isOpen, setOpen] = useState(false);
  // A day without a time is read as midnight UTC, which west of Greenwich is still the day before:
  // 2024-09-16 would show as September 15. With a time it is read as local, and noon keeps clear
  // of the day's edges.
  const noon = (day: string) => new Date(`${day}T12:00`);
  const name = `${say('analytics.filter.start_date')} ${say('analytics.filter.end_date')}`;
  return (
    <PopoverAnchor open={isOpen} onOpenChange={setOpen} placement="bottom start">
      <Button look="tertiary">
        <span className="unseen">{name}</span>
        {formatDateTimeRange(noon(days.start), noon(days.end), { month: 'short', day: 'numeric' })}
        <Icon name="calendar" size="small" />
      </Button>
      <Popover size="auto" aria-label={name}>
        <DateRangeCalendar
          aria-label={name}
          value={days}
          maxDate={localDay()}
          onChange={(chosen) => {
            // The range is handed up before the calendar closes; the report itself waits until the
            // form is submitted.
            onChange(chosen);
            setOpen(false);
          }}
        />
      </Popover>
    </PopoverAnchor>
  );
}
