/*
 * Builds the records of a demo podcast: one show, two episodes and four weeks of listens. Each
 * exported function returns an empty list when the host's account doesn't exist, so no record is
 * left without an owner. Fixed ids tie the three kinds of records together.
 */
import type { Data } from '../../ground/area';
import { findAccount } from '../accounts/rights';
import { HARBOUR, LIGHT } from './example';
import type { Listen, Show } from './Show';

export const DEMO_HOST = 19;
const DEMO_SHOW = 9_600_001;

export const demoShow = (data: Data): Show[] => {
  const host = findAccount(data, DEMO_HOST);
  return host
    ? [
        {
          id: DEMO_SHOW,
          slug: 'small-hours',
          name: 'Small Hours',
          description: 'Conversations with people who are awake while everybody else sleeps.',
          status: 'published',
          rating: 'all_audiences',
          category_id: 15,
          picture: null,
          locked: false,
          publish_as_podcast: true,
          account_id: host.id,
          organization_id: host.organization_id,
          original_key: '4096001',
          listings: {},
          created_at: '2026-10-01T08:00:00.000Z',
        },
      ]
    : [];
};
/**
 * An episode ends when it starts here; its length comes with the sound, whose fields are spread in
 * last.
 */
const episode = (id: number, subject: string, agenda: string, start_time: string, sound: typeof LIGHT) => ({
  id,
  show_id: DEMO_SHOW,
  episode_type: 'podcast' as const,
  subject,
  agenda,
  start_time,
  end_time: start_time,
  live_event_id: null,
  ignore_recording_ids: [],
  ...sound,
});

/** Its episodes. */
export const demoEpisodes = (data: Data) =>
  findAccount(data, DEMO_HOST)
    ? [
        episode(9_600_011, 'The baker', 'Dough at two, bread at six.', '2026-12-10T05:00:00.000Z', LIGHT),
        episode(9_600_012, 'The night bus', 'Line 94, end to end.', '2026-12-17T05:00:00.000Z', HARBOUR),
      ]
    : [];

/**
 * Repeated entries act as weights, since listens walk through these lists by index: 2 of 5 come
 * from Spotify, 5 of 7 from a phone and 4 of 9 from SE. The lengths 5, 7 and 9 share no divisor,
 * so a combination recurs only after 315 listens.
 */
const SOURCES = ['Spotify', 'Apple Podcast', 'Spotify', 'Pormiel', 'Other'];
const DEVICES = ['Phone', 'Phone', 'Computer', 'Phone', 'Speaker', 'Phone', 'Phone'];
const COUNTRIES = ['SE', 'SE', 'PT', 'NO', 'SE', 'DE', 'PT', 'SE', 'Other'];
const DAY_MS = 24 * 3600_000;

/** Who listened to the demo's show in the four weeks before: most on the day after an episode. */
const listensBefore = (now: number): Listen[] =>
  Array.from({ length: 28 }, (_, ago) => 4 + Math.round(22 / (1 + ((27 - ago) % 7))))
    .flatMap((count, ago) => Array.from({ length: count }, () => ago + 1))
    .map((ago, index) => ({
      id: 9_610_000 + index,
      account_id: DEMO_HOST,
      show_id: DEMO_SHOW,
      episode_id: index % 3 ? 9_600_012 : 9_600_011,
      listener: `demo-${index}`,
      at: new Date(now - ago * DAY_MS).toISOString(),
      seconds: 240 + ((index * 97) % 1500),
      country: COUNTRIES[index % COUNTRIES.length]!,
      category: 'Society & Culture',
      source: SOURCES[index % SOURCES.length]!,
      device: DEVICES[index % DEVICES.length]!,
    }));

/**
 * The times count back from the moment of the call, so the listens are recent whenever this runs.
 */
export const demoListens = (data: Data) => (findAccount(data, DEMO_HOST) ? listensBefore(Date.now()) : []);
