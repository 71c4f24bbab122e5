import { useEffect, useState } from 'react';
import { AnalyticsCategory } from '@/core/constants/podcasts';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { DateField } from '@/ui/dates';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Text, useMessage } from '@/ui/text';
import { EpisodeActions, type Show } from '../data';
import { dayOf } from '../episodes/dayTimes';
import { useAsked } from '../useAsked';
import { filtersOf, rangeOf, reportOf, updateFilters } from './reports';

const DAY_MS = 24 * 3600_000;
const PERIODS = ['daily', 'weekly', 'monthly'] as const;
const ALL = -1;

/** Which show, which episode, and when. */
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
  const last = useShallowEqualSelector(filtersOf(category));
  const status = useShallowEqualSelector(report.getRequestStatus('fetch'));
  const isLoaded = useShallowEqualSelector(report.isLoaded());
  const [slug, setSlug] = useState(last.showSlug);
  const [episodeId, setEpisode] = useState(last.episodeId ?? ALL);
  const [startDay, setStart] = useState(last.startDay ?? dayOf(Date.now() - 7 * DAY_MS));
  const [endDay, setEnd] = useState(last.endDay ?? dayOf(Date.now() - DAY_MS));
  const [period, setPeriod] = useState(last.period ?? 'daily');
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
  const episodes = 'data' in answer ? answer.data : answer;

  const ask = () => {
    const episode = show ? episodeId : ALL;
    void sliceStore.dispatch(
      report.fetch({
        ...(show && { show_slug: show.slug }),
        ...rangeOf(startDay, endDay),
        period,
        ...(episode !== ALL && { conference_call_id: episode }),
      }),
    );
    const filters = { showSlug: show?.slug ?? null, startDay, endDay, period, episodeId: episode };
    sliceStore.dispatch(updateFilters({ category, filters }));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the first visit shows something by itself
  useEffect(() => {
    if (!isLoaded && status !== 'pending') ask();
  }, []);

  const canAsk =
    startDay <= endDay &&
    status !== 'pending' &&
    phase.is !== 'loading' &&
    (show === undefined || episodes.length > 0);
  return (
    <form
      className="line line--wrap"
      onSubmit={(event) => {
        event.preventDefault();
        if (canAsk) ask();
      }}
    >
      <Field label={<Text id="analytics.filter.show" />}>
        {(control) => (
          <NativeSelect
            {...control}
            value={show?.slug ?? ''}
            onChange={({ target }) => {
              setSlug(target.value || null);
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
        )}
      </Field>
      <Field label={<Text id="analytics.filter.podcast_episode" />}>
        {(control) => (
          <NativeSelect
            {...control}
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
        )}
      </Field>
      {!isLive && (
        <>
          <Field label={<Text id="analytics.filter.start_date" />}>
            {(control) => (
              <DateField
                {...control}
                value={startDay}
                maxDate={dayOf(Date.now())}
                onChange={(day) => day && setStart(day)}
              />
            )}
          </Field>
          <Field label={<Text id="analytics.filter.end_date" />}>
            {(control) => (
              <DateField
                {...control}
                value={endDay}
                maxDate={dayOf(Date.now())}
                onChange={(day) => day && setEnd(day)}
              />
            )}
          </Field>
          <Field label={<Text id="analytics.filter.period" />}>
            {(control) => (
              <NativeSelect {...control} value={period} onChange={({ target }) => setPeriod(target.value)}>
                {PERIODS.map((name) => (
                  <option key={name} value={name}>
                    {say(`analytics.${name}`)}
                  </option>
                ))}
              </NativeSelect>
            )}
          </Field>
        </>
      )}
      <Button type="submit" disabled={!canAsk}>
        <Text id="analytics.submit" />
      </Button>
    </form>
  );
}
