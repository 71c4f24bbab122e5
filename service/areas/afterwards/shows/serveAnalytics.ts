/*
 * Answers a host's questions about how often and how long people listened to podcasts and watched
 * live events. A request is checked against Range, narrowed to the signed-in account and perhaps
 * one show, then its rows are read once and summed up in memory. For listens, bucketsOf maps each
 * day to the first day of its period, and the same rows are grouped again by country, category,
 * source and device. Group keys stay in their stored form until the answer is built, where they
 * are translated.
 */
import { groupBy } from 'es-toolkit';
import { z } from 'zod';
import type { Service } from '../../../ground/service';
import { type Language, languageOf } from '../../../mails';
import { signedIn } from '../../people/accounts/rights';
import { type Listen, showBySlugIfAny } from './listens';
import { namesFor } from './names';

/**
 * Query values arrive as text, hence the coerced number. Dates need a full time in UTC, ending in
 * Z, since no offset is allowed here.
 */
const Range = z.object({
  show_slug: z.string().optional(),
  start_date: z.iso.datetime(),
  end_date: z.iso.datetime(),
  period: z.enum(['daily', 'weekly', 'monthly']).default('daily'),
  conference_call_id: z.coerce.number().optional(),
});
const HALF_DAY = 12 * 3600_000;
/**
 * Bounds the loop and the length of the answer, however wide a range is asked for. Days past this
 * count get no bucket.
 */
const MOST_DAYS = 1100;

/** The buckets of a range by each of its days, as the clocks of this time zone show them, with names for a reader. */
export function bucketsOf(
  start: number,
  end: number,
  period: string,
  timeZone: string,
  language: Language = 'en',
) {
  // The Canadian short form is year-month-day, such as 2024-03-09. The code below relies on that:
  // the first seven characters are the month, and the whole can be put into an ISO time.
  const dayOf = new Intl.DateTimeFormat('en-CA', { timeZone, dateStyle: 'short' });
  // Buckets are plain dates by now, already shifted to the reader's zone. Formatting in UTC keeps
  // them from being shifted a second time.
  const label = new Intl.DateTimeFormat(language, {
    timeZone: 'UTC',
    month: 'short',
    ...(period === 'monthly' ? { year: 'numeric' } : { day: 'numeric' }),
  });
  // A set drops the second half of a day and keeps the order in which days were added, which the
  // seven-day count below needs.
  const days = new Set<string>();
  // half a day at a time: no day is left out where clocks change
  for (let time = start; time <= end && days.size < MOST_DAYS; time += HALF_DAY) days.add(dayOf.format(time));
  // The last step can fall short of the end. From Monday 20:00 to Tuesday 07:00 the loop sees only
  // Monday, as its next step would be 08:00, so Tuesday comes in here. Once the cap is reached,
  // adding the end would leave a gap before it.
  if (days.size < MOST_DAYS) days.add(dayOf.format(end));
  const names = new Map<string, string>();
  let first = '';
  [...days].forEach((day, index) => {
    // Weeks are runs of seven days from the start of the range, not calendar weeks. Months break
    // where the year and month change: from 30 January to 2 February there are two buckets,
    // 2024-01-30 and 2024-02-01. The empty start value differs from every month, so the first day
    // opens a bucket.
    const isFirst =
      period === 'daily' || (period === 'weekly' ? index % 7 === 0 : day.slice(0, 7) !== first.slice(0, 7));
    if (isFirst) first = day;
    names.set(day, first);
  });
  return {
    buckets: [...new Set(names.values())],
    // Gives undefined for a time whose day has no bucket, so callers need a fallback.
    bucketOf: (time: string) => names.get(dayOf.format(new Date(time))),
    nameOf: (bucket: string) => label.format(new Date(`${bucket}T12:00:00Z`)),
  };
}

/** On average, among those whose player told. */
const minutes = (listens: readonly Listen[]) => {
  // A listen starts with 0 seconds and keeps them until a player reports. Counting those would
  // pull the average down.
  const told = listens.filter(({ seconds }) => seconds > 0);
  const sum = told.reduce((all, { seconds }) => all + seconds, 0);
  // Dividing by 6, rounding and dividing by 10 gives minutes with one decimal: 200 seconds become
  // 33.3, then 33, then 3.3. With no reports the answer is 0 instead of a division by zero.
  return told.length ? Math.round(sum / told.length / 6) / 10 : 0;
};
const figures = (listens: readonly Listen[]) => ({
  total_listens: listens.length,
  average_time_listened: minutes(listens),
});
const grouped = (listens: readonly Listen[], by: (listen: Listen) => string) =>
  Object.entries(groupBy(listens, by))
    .map(([key, group]) => ({ key, ...figures(group) }))
    .sort((a, b) => b.total_listens - a.total_listens);

/** Who listens to a host's podcasts, when and how. */
export function serveAnalytics(service: Service): void {
  const { http, data, tables } = service;

  http.get('/ad_listen', (request) => {
    const { session, query } = request;
    const account = signedIn(data, session);
    const { nameOf: say, countryOf } = namesFor(service, request);
    const { show_slug, start_date, end_date, period, conference_call_id } = Range.parse(query);
    const show = showBySlugIfAny(service, show_slug, account.id);
    // The upper bound lies one millisecond after end_date, so a listen at that very moment still
    // counts. Filters for show and episode are spread in only when given.
    const listens = tables.listens.find({
      account_id: account.id,
      at: { from: start_date, below: new Date(Date.parse(end_date) + 1).toISOString() },
      ...(show && { show_id: show.id }),
      ...(conference_call_id !== undefined && { episode_id: conference_call_id }),
    });
    const { buckets, bucketOf, nameOf } = bucketsOf(
      Date.parse(start_date),
      Date.parse(end_date),
      period,
      account.person.time_zone,
      languageOf(service, account.language),
    );
    // Listens on a day without a bucket gather under the empty key. They count in the totals and
    // the other groupings, but appear in no period.
    const byBucket = groupBy(listens, ({ at }) => bucketOf(at) ?? '');
    return {
      ad_listen_total: figures(listens),
      ad_listen_period_data: buckets.map((bucket) => ({
        period_name: nameOf(bucket),
        ...figures(byBucket[bucket] ?? []),
      })),
      ad_listens_geo_data: grouped(listens, ({ country }) => country).map(({ key, ...rest }) => ({
        country_code: key,
        country_label: countryOf(key),
        state_code: key === 'Other' ? 'Other' : null,
        state_label: null,
        ...rest,
      })),
      ad_listen_category_data: grouped(listens, ({ category }) => category).map(({ key, ...rest }) => ({
        category: say(key),
        ...rest,
      })),
      ad_listen_source_data: grouped(listens, ({ source }) => source).map(({ key, ...rest }) => ({
        source: say(key),
        ...rest,
      })),
      ad_listen_device_data: grouped(listens, ({ device }) => device).map(({ key, ...rest }) => ({
        device_type: say(key),
        ...rest,
      })),
    };
  });

  /** How long people watched the live events that are over. */
  http.get('/livestream_analytics', (request) => {
    const { session, query } = request;
    const account = signedIn(data, session);
    const { nameOf: say } = namesFor(service, request);
    const { show_slug, start_date, end_date, conference_call_id } = Range.parse(query);
    const wanted = showBySlugIfAny(service, show_slug, account.id);
    const shows = wanted ? [wanted] : tables.shows.find({ account_id: account.id });
    const events = tables.episodes.find({
      show_id: shows.map(({ id }) => id),
      episode_type: 'live_event',
      start_time: { from: start_date, below: new Date(Date.parse(end_date) + 1).toISOString() },
      ...(conference_call_id !== undefined && { id: conference_call_id }),
    });
    // The id of a live event's episode is also the meeting id of its connections. Only connections
    // marked as watching are views.
    const visits = events.flatMap(({ id }) =>
      tables.connections.find({ meeting_id: id }).filter(({ watches }) => watches),
    );
    // A connection without an end adds no seconds but still counts as a view below. Visits of 600
    // and 300 seconds and an open one make 900 / 3, so 5 minutes on average.
    const seconds = visits.reduce(
      (sum, { start_time, end_time }) =>
        sum + (end_time ? (Date.parse(end_time) - Date.parse(start_time)) / 1000 : 0),
      0,
    );
    const average_time_viewed = visits.length ? Math.round(seconds / visits.length / 6) / 10 : 0;
    const total_views = visits.length;
    // Device and place aren't told apart for live events, so one row carries all views. Without
    // views the lists are empty rather than holding a row of zeros.
    const all = total_views ? [{ total_views, average_time_viewed }] : [];
    return {
      livestream_total: {
        total_views,
        average_time_viewed,
        total_unique_views: new Set(visits.map(({ participant_id }) => participant_id)).size,
      },
      livestream_device_data: all.map((figure) => ({ platform_name: say('Browser'), ...figure })),
      livestream_geo_data: all.map((figure) => ({ geolocation: say('Other'), ...figure })),
    };
  });

  // No advertisements are played here.
  http.get('/ad_impression', ({ session }) => {
    signedIn(data, session);
    return {
      ad_impression_total: { total_impression: 0, average_cpm: 0 },
      ad_impression_period_data: [],
      ad_impression_geo_data: [],
      ad_impression_category_data: [],
    };
  });
}
