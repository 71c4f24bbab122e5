/*
 * Holds a small made-up podcast and writes it as a feed through `feedOf`, without reading any
 * table. `feedOf` wants whole shows and episodes, so whatever the example doesn't say itself is
 * filled in on the way. The caller's `link` turns paths into full addresses.
 */
import { feedOf } from './feed';
import type { Episode, Show } from './Show';

/** The word in the address of its feed. */
export const EXAMPLE = 'example';

/**
 * Size and length go into the feed as they stand here, so they have to change together with the
 * file.
 */
export const LIGHT = {
  sound: '/sounds/hold_music/morning_light.mp3',
  sound_bytes: 180_360,
  sound_seconds: 30,
};
export const HARBOUR = {
  sound: '/sounds/hold_music/quiet_harbour.mp3',
  sound_bytes: 160_272,
  sound_seconds: 27,
};

type NewShow = Pick<Show, 'name' | 'slug' | 'description' | 'category_id' | 'rating'>;
type NewEpisode = Pick<
  Episode,
  'subject' | 'agenda' | 'start_time' | 'sound' | 'sound_bytes' | 'sound_seconds'
>;

/** A podcast as if it came from elsewhere, to try an import with. */
export const example: { show: NewShow; episodes: NewEpisode[] } = {
  show: {
    slug: EXAMPLE,
    name: 'Harbour Notes',
    description: 'Short walks along the water, with whoever happens to be there.',
    category_id: 15,
    rating: 'all_audiences',
  },
  episodes: [
    {
      subject: 'The first ferry',
      agenda: 'Who takes the boat at five in the morning?',
      start_time: '2026-11-20T06:00:00.000Z',
      ...HARBOUR,
    },
    {
      subject: 'Fog',
      agenda: 'An hour in which nobody sees anything.',
      start_time: '2026-12-04T06:00:00.000Z',
      ...LIGHT,
    },
  ],
};

/**
 * Of these, `feedOf` reads only `status`: 'unlisted' would add a block for directories. The others
 * are there to complete the type.
 */
const rest = {
  id: 0,
  status: 'published' as const,
  picture: null,
  locked: false,
  publish_as_podcast: false,
  account_id: 0,
  organization_id: 0,
  original_key: '',
  listings: {},
  created_at: '',
};

/**
 * Ids follow the place in the list, and the guids follow the ids: 'episode-1', 'episode-2'. An
 * episode put in front would shift them, and players would take known episodes for new ones.
 */
export const exampleFeed = (link: (path: string) => string): string =>
  feedOf({
    show: { ...rest, ...example.show },
    author: example.show.name,
    email: null,
    language: 'en',
    page: link('/'),
    self: link(`/feeds/${EXAMPLE}.xml`),
    cover: link('/images/pormiel/show-placeholder.png'),
    episodes: example.episodes.map((episode, index) => ({
      episode: {
        ...episode,
        id: index + 1,
        show_id: 0,
        episode_type: 'podcast',
        end_time: episode.start_time,
        live_event_id: null,
        ignore_recording_ids: [],
      },
      page: link('/'),
      sounds: [
        {
          url: link(episode.sound!),
          name: 'episode.mp3',
          type: 'audio/mpeg',
          bytes: episode.sound_bytes,
          seconds: episode.sound_seconds,
        },
      ],
    })),
  });
