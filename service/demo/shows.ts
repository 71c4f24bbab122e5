/*
 * Builds the demo's podcast: a show, its episodes, reviews and listens, tied together by fixed
 * ids. Show, episodes and listens exist only if the host's account does, while a review needs the
 * account of its writer. All dates are counted back from now, and `thursday` gives episodes and
 * listens the same publishing times.
 */
import { HARBOUR, LIGHT } from '../areas/afterwards/shows/example';
import type { Episode, Listen, Review, Show } from '../areas/afterwards/shows/Show';
import { findAccount } from '../areas/people/accounts/rights';
import type { Data } from '../ground/area';

export const DEMO_HOST = 19;
const DEMO_SHOW = 9_600_001;
const DAY_MS = 24 * 3600_000;

/** A new episode each Thursday, before sunrise. */
const EPISODES: readonly [subject: string, agenda: string][] = [
  ['The baker', 'Dough at two, bread at six.'],
  ['The night bus', 'Line 94, end to end, and who gets on at the last stop but one.'],
  ['Ward seven', 'Eleven patients, two nurses, one kettle.'],
  ['The lighthouse', 'Nobody lives there any more. Somebody still goes up every evening.'],
  ['Fish market', 'Everything is sold before you wake up.'],
  ['The proofreader', 'Tomorrow’s paper, tonight’s commas.'],
  ['Snow plough', 'The town sleeps better when it hears him.'],
  ['Radio after midnight', 'Who calls in, and why they never say goodbye.'],
  ['The first train', '4:52, platform two. She has driven it for nineteen years.'],
];
/**
 * Episodes take these in turn by their place in the list. `listensBefore` uses the same rule to
 * find how long an episode is, so both must change together.
 */
const SOUNDS = [LIGHT, HARBOUR] as const;
const thursday = (weeksAgo: number) => {
  const date = new Date();
  // Goes back to the last Thursday before today. Friday gives (5 + 3) % 7 = 1 day, Wednesday 6.
  // Thursday itself gives 0 and is turned into 7, so an episode never lies in the future, even
  // before five o'clock.
  date.setUTCDate(date.getUTCDate() - ((date.getUTCDay() + 3) % 7 || 7) - 7 * weeksAgo);
  date.setUTCHours(5, 0, 0, 0);
  return date.toISOString();
};

/**
 * The show is created on the Thursday one week before its first episode.
 */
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
          created_at: thursday(EPISODES.length),
        },
      ]
    : [];
};
const FIRST_EPISODE = 9_600_011;

/** The demo podcast's episodes. */
export const demoEpisodes = (data: Data): Episode[] =>
  findAccount(data, DEMO_HOST)
    ? EPISODES.map(([subject, agenda], index) => {
        // The list runs from oldest to newest: the last entry came out on the latest Thursday, the
        // first eight weeks before it. An entry added at the end moves the others back a week.
        const start_time = thursday(EPISODES.length - 1 - index);
        return {
          id: FIRST_EPISODE + index,
          show_id: DEMO_SHOW,
          episode_type: 'podcast',
          subject,
          agenda,
          start_time,
          end_time: start_time,
          live_event_id: null,
          ignore_recording_ids: [],
          ...SOUNDS[index % 2]!,
        };
      })
    : [];

const REVIEWS: readonly [account: number, rating: number, title: string, comment: string][] = [
  [
    22,
    5,
    'Ward seven',
    'He got the sound of our corridor exactly right. The whole night shift has heard it.',
  ],
  [14, 5, 'For the way to work', 'Short enough for four stops, and I get off in a better mood.'],
  [18, 4, 'More of the baker', 'Lovely voices. I would have stayed in that bakery for another hour.'],
  [15, 5, '', 'The lighthouse one. Twice.'],
  [16, 3, 'Good, but early', 'Nobody should publish anything at five in the morning.'],
];
/**
 * Numbered after the filter, so ids have no gaps when a writer is missing. With all five there,
 * the reviews are 40, 32, 24, 16 and 8 days old, all later than the first episode, which is at
 * least 57 days old.
 */
export const demoReviews = (data: Data): Review[] =>
  REVIEWS.filter(([account_id]) => findAccount(data, account_id)).map(
    ([account_id, rating, title, comment], index) => ({
      id: index + 1,
      show_id: DEMO_SHOW,
      account_id,
      rating,
      title,
      comment,
      created_at: new Date(Date.now() - (40 - 8 * index) * DAY_MS).toISOString(),
    }),
  );

/**
 * Repeated entries give a value more weight. The lengths 5, 7 and 9 have no common divisor, so a
 * combination of source, device and country returns only after 315 listens.
 */
const SOURCES = ['Spotify', 'Apple Podcast', 'Spotify', 'Pormiel', 'Other'];
const DEVICES = ['Phone', 'Phone', 'Computer', 'Phone', 'Speaker', 'Phone', 'Phone'];
const COUNTRIES = ['SE', 'SE', 'PT', 'NO', 'SE', 'DE', 'PT', 'SE', 'Other'];

/** Who listened to the demo's show since its first episode: more each week, and most on the day of a new one. */
function listensBefore(now: number): Listen[] {
  const begun = EPISODES.map((_, index) => Date.parse(thursday(EPISODES.length - 1 - index)));
  const listens: Listen[] = [];
  // Steps from one publishing hour to the next, so a new episode counts from its first day, and
  // `latest` is always found.
  for (let time = begun[0]!; time < now; time += DAY_MS) {
    const latest = begun.findLastIndex((start) => start <= time);
    const days = Math.floor((time - begun[latest]!) / DAY_MS);
    // The first episode has 6 / 1 + 2 = 8 listens on its day and 4 six days later. The ninth
    // begins with 38 + 2 = 40 and falls to 12.
    const many = Math.round((6 + 4 * latest) / (1 + days / 2)) + 2;
    for (let turn = 0; turn < many; turn++) {
      const index = listens.length;
      // every third one has just found the show, and begins with an earlier episode
      const place = turn % 3 === 2 ? index % (latest + 1) : latest;
      // Times are spread over the 15 hours after five in steps of 37 minutes, and cut off at `now`
      // so that today has no listens to come. Nobody hears more seconds than the sound has.
      listens.push({
        id: 9_610_000 + index,
        account_id: DEMO_HOST,
        show_id: DEMO_SHOW,
        episode_id: FIRST_EPISODE + place,
        listener: `demo-${index}`,
        at: new Date(Math.min(time + ((turn * 37) % 900) * 60_000, now)).toISOString(),
        seconds: Math.min(12 + ((index * 7) % 24), SOUNDS[place % 2]!.sound_seconds),
        country: COUNTRIES[index % COUNTRIES.length]!,
        category: 'Society & Culture',
        source: SOURCES[index % SOURCES.length]!,
        device: DEVICES[index % DEVICES.length]!,
      });
    }
  }
  return listens;
}

export const demoListens = (data: Data) => (findAccount(data, DEMO_HOST) ? listensBefore(Date.now()) : []);
