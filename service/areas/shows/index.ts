/*
 * Runs the podcasts: routes for shows, followers, reviews, episodes, sounds and feeds, channels
 * that keep the host's pages current, and an import of the example feed. Bodies and queries are
 * parsed with zod schemas, broken rules throw a Refusal, and stored shows and episodes go out as
 * documents. Hooks on other areas turn ended live events into episodes and clear up after accounts
 * that end. A new podcast episode is made by addEpisode, which also stores the past meeting its
 * recordings belong to. Whoever changes something the host's pages show calls tell afterwards,
 * because tell reads the stored state.
 */
import { z } from 'zod';
import { plainLine, validateWebsiteURL } from '../../../src/core/validation';
import type { Data } from '../../ground/area';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import type { Service } from '../../ground/service';
import { accountEnds } from '../accounts/accountEnds';
import { admitAccount } from '../accounts/accountToken';
import { keepPicture, pictureAddress, removePicture } from '../accounts/pictures';
import { administers, findAccount, ownerOf, signedIn } from '../accounts/rights';
import { featureRules } from '../features';
import { comings, meetingEnds } from '../meetings/attendance';
import { isOver, newMeeting } from '../meetings/Meeting';
import { moreMeetingFields } from '../meetings/meetingDocument';
import { recordingsOf, removeRecording } from '../recordings/recordings';
import { linkTo } from '../site/addresses';
import { serveAnalytics } from './analytics';
import { categories } from './categories';
import { EXAMPLE, example, exampleFeed, HARBOUR, LIGHT } from './example';
import { feedOf } from './feed';
import { countListen } from './listens';
import { namesFor } from './names';
import { type Episode, LISTINGS, type Listen, type Show } from './Show';
import { showOfMeeting } from './showOfMeeting';
import {
  comingEvents,
  countsOf,
  coverPath,
  episodeDocument,
  eventDocument,
  feedPath,
  freeSlugs,
  ownShow,
  removeEpisode,
  removeShow,
  showBySlug,
  showDocument,
  slugRefusal,
  soundPath,
  soundsOf,
} from './shows';

/** As the client's feature types name them: podcasts, and the import of feeds. */
const FEATURES = [102, 103];
const RSS = 'application/rss+xml; charset=utf-8';
const DEMO_HOST = 19;
/**
 * Fixed, because the demo's episodes and listens refer to the show by this number.
 */
const DEMO_SHOW = 9_600_001;

/**
 * Trimmed before it is measured, so blanks around the text don't count towards the limit.
 */
const text = (most: number) => z.string().trim().max(most);
/** What others read in one line: nothing in it hides, or turns the letters around. */
const line = (most: number) => z.string().max(most).transform(plainLine);
/**
 * The pipe checks for emptiness after plainLine has run, so a title of which nothing is left is
 * refused with the given message. The upper limit applies to the text as it was sent.
 */
const title = (most: number, missing: string) => line(most).pipe(z.string().min(1, missing));
const NAME = title(200, 'A podcast needs a title.');
/**
 * validateWebsiteURL answers with something truthy for a bad address, hence the negation.
 */
const listing = text(2000).refine((url) => !validateWebsiteURL(url), 'The URL you entered is invalid.');
/**
 * One schema for creating and changing: a field that is absent means "leave it as it is". Keys not
 * named here are stripped by zod, so a body can't set account_id or original_key. The cast brings
 * back the field names that Object.fromEntries loses.
 */
const Changes = z.object({
  name: NAME.optional(),
  slug: z.string().optional(),
  status: z.enum(['published', 'unlisted']).optional(),
  description: text(4000).optional(),
  rating: z.enum(['all_audiences', 'parental_control', 'explicit_language']).optional(),
  locked: z.boolean().nullish(),
  publish_as_podcast: z.boolean().optional(),
  show_category_relationships_attributes: z
    .array(z.object({ show_category_id: z.number().optional() }))
    .max(20)
    .optional(),
  ...(Object.fromEntries(LISTINGS.map((field) => [field, listing.optional()])) as Record<
    (typeof LISTINGS)[number],
    z.ZodOptional<typeof listing>
  >),
});
/**
 * Query values arrive as text, so the number is coerced. Without any filters the route falls back
 * to the caller's own account.
 */
const Filters = z.object({
  filters: z.object({ account_id: z.coerce.number().optional() }).default({}),
});
/**
 * place is free text: 'featured', 'live' and 'upcoming' have an effect, and anything else lists by
 * name.
 */
const Browse = z.object({
  place: z.string().optional(),
  query: z.string().trim().optional(),
  category: z.coerce.number().optional(),
});
const MOST_SHOWN = 60;
/** More than anybody hosts. Each is looked through by everybody who browses. */
const MOST_SHOWS = 100;
const FULL = `One account can have ${MOST_SHOWS} podcasts.`;
const EpisodeText = z.object({
  subject: title(320, 'Must enter a title'),
  agenda: text(2500).default(''),
});
/**
 * Here the ignored recordings are optional without a default, so that leaving them out keeps the
 * stored list. A new episode starts with an empty list instead.
 */
const ChangedEpisode = EpisodeText.extend({
  ignore_recording_ids: z.array(z.number()).max(500).optional(),
});
/**
 * The date must carry Z or an offset; a local time without one is refused, since its instant would
 * be unknown.
 */
const NewEpisode = EpisodeText.extend({
  show_slug: z.string(),
  start_time: z.iso.datetime({ offset: true, error: 'Must select a date' }),
  live_event_id: z.number().nullish(),
  ignore_recording_ids: z.array(z.number()).max(500).default([]),
});
/**
 * Only the text 'true' asks for upcoming events.
 */
const EpisodeList = z.object({
  show_id: z.coerce.number(),
  episode_type: z.enum(['podcast', 'live_event']).default('podcast'),
  upcoming: z.string().optional(),
});
/**
 * The rating is optional for the sake of later edits; posting a new review makes it required.
 */
const Stars = z.object({
  show_id: z.number(),
  rating: z.number().int().min(1).max(5).optional(),
  title: line(200).optional(),
  comment: text(4000).optional(),
});

type ById = { Params: { id: string } };
type BySlug = { Params: { slug: string } };

/**
 * Seeds the show only where its host exists, and takes the organization from that account.
 */
const demoShow = (data: Data): Show[] => {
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
 * The episode ends when it starts; how long it lasts comes with the sound, whose fields are spread
 * in last.
 */
const demoEpisode = (
  id: number,
  subject: string,
  agenda: string,
  start_time: string,
  sound: typeof LIGHT,
) => ({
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

/**
 * Repeated entries act as weights, because listens take them by index modulo the length: 2 of 5
 * listens come from Spotify, 5 of 7 from a phone, 4 of 9 from SE.
 */
const SOURCES = ['Spotify', 'Apple Podcast', 'Spotify', 'Pormiel', 'Other'];
const DEVICES = ['Phone', 'Phone', 'Computer', 'Phone', 'Speaker', 'Phone', 'Phone'];
const COUNTRIES = ['SE', 'SE', 'PT', 'NO', 'SE', 'DE', 'PT', 'SE', 'Other'];
const DAY_MS = 24 * 3600_000;

/** Who listened to the demo's show in the four weeks before: most on the day after an episode. */
const demoListens = (now: number): Listen[] =>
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

// Adds the show to a meeting's document. A meeting without one gets no extra fields at all.
moreMeetingFields.add((service, meeting) => {
  const show = showOfMeeting(service, meeting);
  if (!show) return {};
  return { show_slug: show.slug, show: { name: show.name, original_key: show.original_key } };
});

/** Podcasts: shows with their episodes, their feeds, and what listeners say. */
export default defineArea({
  name: 'podcasters',
  // Puts the demo's host among the podcasters, whom start looks up before it grants FEATURES.
  seed: () => [DEMO_HOST],
  tables: {
    shows: { by: ['slug', 'account_id', 'original_key'], seed: demoShow },
    episodes: {
      by: ['show_id', 'live_event_id'],
      // Bound to the same condition as the show, so there are no episodes without their show.
      seed: (data) =>
        findAccount(data, DEMO_HOST)
          ? [
              demoEpisode(
                9_600_011,
                'The baker',
                'Dough at two, bread at six.',
                '2026-12-10T05:00:00.000Z',
                LIGHT,
              ),
              demoEpisode(
                9_600_012,
                'The night bus',
                'Line 94, end to end.',
                '2026-12-17T05:00:00.000Z',
                HARBOUR,
              ),
            ]
          : [],
    },
    showReviews: { by: ['show_id', 'account_id'] },
    showFollowers: { by: ['show_id', 'account_id'] },
    listens: {
      by: [['account_id', 'at'], 'episode_id', ['episode_id', 'listener']],
      // Each week before the seeding gets 85 listens, 340 in all. The counts by day run 26, 15,
      // 11, 10, 8, 8, 7, since 22 is divided by the days gone by plus one and 4 is added.
      seed: (data) => (findAccount(data, DEMO_HOST) ? demoListens(Date.now()) : []),
    },
  },
  // Wires the area up once: hooks into other areas first, then channels and routes. The helpers
  // declared inside share the tables and channels taken from the service here.
  start(service) {
    const { http, data, tables, newId, cable } = service;
    serveAnalytics(service);
    featureRules.of(service).add((features, { account }) => {
      // Features are only added; for everybody else the map stays as other rules have left it.
      if (!account || !data.podcasters.includes(account.id)) return;
      for (const type of FEATURES) features.set(type, undefined);
    });

    const document = (show: Show) => showDocument(service, show);
    // Subscribers are known by their account id here, which is what tell compares with the show's
    // host.
    const shows = cable.channel<number>('ShowsChannel', { admit: admitAccount(service) });
    // Here subscribers are known by the id of the show, not of the account. Only its host is
    // admitted; undefined turns away everybody else and covers a show that doesn't exist.
    const counters = cable.channel<number>('ShowEpisodesChannel', {
      admit: (params, session) => {
        const id = admitAccount(service)(params, session);
        const show = tables.shows.get(Number(params.show_id));
        return show && show.account_id === id ? show.id : undefined;
      },
      // Sends the present counts on joining, so that the page needn't wait for the next change.
      joined: (subscriber) => {
        const show = tables.shows.get(subscriber.who);
        if (show) subscriber.push({ event: 'UPDATE', data: countsOf(service, show) });
      },
    });
    /** Shows the host's pages what the show looks like now. */
    function tell(id: number): void {
      // Read afresh by id, so a change must be stored before tell is called. A show that has gone
      // in the meantime is passed over.
      const show = tables.shows.get(id);
      if (!show) return;
      shows.push({ event: 'UPDATE', data: document(show) }, (who) => who === show.account_id);
      counters.push({ event: 'UPDATE', data: countsOf(service, show) }, (who) => who === id);
    }

    // A live event that is over is one of the show's past ones, and an episode too where its host wants that.
    meetingEnds.of(service).add((meeting) => {
      // The -1 stands for a meeting that belongs to no show.
      const show = tables.shows.get(meeting.plan?.show_id ?? -1);
      // Three things are needed: the show still exists, the organizer is its host, and the meeting
      // did begin. An event that nobody started leaves no episode.
      if (!show || show.account_id !== meeting.organizer_id || !meeting.started_at) return;
      // The event keeps the meeting's id, so /episodes/:id leads to the same thing before and
      // after the end.
      const event: Episode = {
        id: meeting.id,
        show_id: show.id,
        episode_type: 'live_event',
        subject: meeting.subject,
        agenda: meeting.agenda ?? '',
        start_time: meeting.started_at,
        end_time: meeting.ended_at ?? new Date().toISOString(),
        live_event_id: null,
        ignore_recording_ids: [],
        sound: null,
        sound_bytes: 0,
        sound_seconds: 0,
      };
      // Stored under the meeting's id, so a second call for the same meeting replaces the record
      // and adds none.
      tables.episodes.put(event);
      // The podcast episode gets an id of its own, so the search by live_event_id is what prevents
      // a second one.
      if (meeting.plan?.publish_as_podcast && !tables.episodes.last({ live_event_id: meeting.id }))
        addEpisode(service, show, { ...event, live_event_id: meeting.id });
      tell(show.id);
    });
    // who waits for a live event sees it begin
    comings.of(service).add((meeting) => {
      if (meeting.plan?.show_id) tell(meeting.plan.show_id);
    });
    // The shows go with all that removeShow takes along; what the account wrote about or followed
    // in other people's shows goes separately.
    accountEnds.of(service).add(({ id: account_id }) => {
      for (const show of tables.shows.find({ account_id })) removeShow(service, show);
      tables.showReviews.remove({ account_id });
      tables.showFollowers.remove({ account_id });
    });

    // shows

    http.get('/shows', ({ session, query }) => {
      const account = signedIn(data, session);
      const { account_id = account.id } = Filters.parse(query).filters;
      // Unlisted shows appear only when hosts ask for their own list.
      const isOwn = account_id === account.id;
      return tables.shows
        .find({ account_id, ...(!isOwn && { status: 'published' }) }, { order: 'name' })
        .map(document);
    });
    http.get('/shows/categories', (request) => {
      const { nameOf } = namesFor(service, request);
      return categories.map((category) => ({ ...category, name: nameOf(category.name) }));
    });
    /** What listeners choose from. */
    http.get('/shows/browse', ({ query }) => {
      const { place, query: words = '', category } = Browse.parse(query);
      const wanted = words.toLocaleLowerCase();
      // Without search words, every published show matches, because each text includes the empty
      // one.
      const found = tables.shows
        .find({ status: 'published', ...(category && { category_id: category }) }, { order: 'name' })
        .filter(({ name, description }) => `${name} ${description}`.toLocaleLowerCase().includes(wanted));
      if (place === 'featured') {
        // Counted once for each show beforehand, and not anew in each comparison. The sort is
        // stable, so shows with equally many followers stay in order of name.
        const followers = new Map(found.map(({ id }) => [id, tables.showFollowers.count({ show_id: id })]));
        found.sort((a, b) => followers.get(b.id)! - followers.get(a.id)!);
      }
      // Cut before the documents are made, so that only those shown are built. Live and upcoming
      // can't do this: next_episode is known only from the document, so they filter first and cut
      // last.
      if (place !== 'live' && place !== 'upcoming') return found.slice(0, MOST_SHOWN).map(document);
      return found
        .map(document)
        .filter(({ next_episode: next }) => next && next.active === (place === 'live'))
        .slice(0, MOST_SHOWN);
    });
    http.get('/shows/following', ({ query, session }) => {
      const { public_username } = z.object({ public_username: z.string().min(1) }).parse(query);
      const account = data.accounts.find((one) => one.public_username === public_username && !one.deleted_at);
      // An unknown or deleted name gives an empty list, not an error.
      if (!account) return [];
      return (
        tables.showFollowers
          .find({ account_id: account.id })
          .flatMap(({ show_id }) => tables.shows.get(show_id) ?? [])
          // who follows an unlisted one had its link; others don't learn of it
          .filter(({ status }) => status === 'published' || session.accountId === account.id)
          .map(document)
      );
    });
    http.get<BySlug>('/shows/:slug', ({ params, session, query }) => {
      const show = showBySlug(service, params.slug);
      // the host's pages are for whoever may change it
      if ((query as Record<string, unknown>).my_show === 'true') {
        // Administrators of the show's organization may open the host's pages too. Others get the
        // refusal for a missing show, which doesn't tell them that it exists.
        const account = signedIn(data, session);
        if (show.account_id !== account.id && !administers(account, show.organization_id))
          throw new Refusal(404, 'The show that you requested does not exist.');
      }
      return document(show);
    });

    const Name = z.object({ name: text(500).min(1) });
    http.put('/shows/generate_slug', ({ body, session }) => {
      signedIn(data, session);
      return freeSlugs(service, Name.parse(body).name);
    });
    http.put('/shows/validate_slug', ({ body, session }) => {
      signedIn(data, session);
      const { slug, show_id } = z.object({ slug: z.string(), show_id: z.number().optional() }).parse(body);
      const refusal = slugRefusal(service, slug, show_id);
      if (refusal) throw new Refusal(422, refusal);
      return { slug };
    });

    // Returns a new record and stores nothing; the callers put it. All checks throw before that,
    // so a refused change leaves the show as it was.
    function changed(show: Show, body: unknown, isAdministrator: boolean): Show {
      const {
        locked,
        slug,
        show_category_relationships_attributes: relations,
        ...rest
      } = Changes.parse(body);
      // A slug sent back unchanged isn't checked, so a form can be saved without touching it.
      if (slug !== undefined && slug !== show.slug) {
        const refusal = slugRefusal(service, slug, show.id);
        if (refusal) throw new Refusal(422, refusal);
      }
      // The last relation that names a category wins: ids 3 and 15 give 15, and so does 15
      // followed by an entry without an id.
      const category_id = relations?.findLast((one) => one.show_category_id !== undefined)?.show_category_id;
      if (category_id !== undefined && !categories.some(({ id }) => id === category_id))
        throw new Refusal(422, 'There is no such category.');
      // A copy, because the stored show's listings must not change before the whole record is put.
      const listings = { ...show.listings };
      const fields: Partial<Show> = {};
      for (const [field, value] of Object.entries(rest)) {
        // An undefined value would overwrite the stored one in the spread below.
        if (value === undefined) continue;
        const isListing = (LISTINGS as readonly string[]).includes(field);
        Object.assign(isListing ? listings : fields, { [field]: value });
      }
      // The order matters, since later spreads win over the stored show. Only an administrator can
      // set locked, and a null there leaves it as it was.
      return {
        ...show,
        ...fields,
        listings,
        ...(slug !== undefined && { slug }),
        ...(category_id !== undefined && { category_id }),
        ...(isAdministrator && typeof locked === 'boolean' && { locked }),
      };
    }

    const isFull = ({ id: account_id }: { id: number }) => tables.shows.count({ account_id }) >= MOST_SHOWS;
    function createShow(account: ReturnType<typeof signedIn>, body: { name?: string | undefined }): Show {
      // Checked here so that the route and the import share one limit. The import also asks
      // beforehand, to answer with an event instead of an error.
      if (isFull(account)) throw new Refusal(422, FULL);
      const id = newId();
      // Starts from defaults, which the body then overrides through changed. The original_key
      // always has seven digits, from 4100000 to 9099999; id 42 gives 4100042. It doesn't depend
      // on the slug, which may change later.
      const show: Show = {
        id,
        slug: freeSlugs(service, body.name ?? '')[0]!,
        name: '',
        description: '',
        status: 'published',
        rating: 'all_audiences',
        category_id: null,
        picture: null,
        locked: false,
        publish_as_podcast: true,
        account_id: account.id,
        organization_id: account.organization_id,
        original_key: String(4_100_000 + (id % 5_000_000)),
        listings: {},
        created_at: new Date().toISOString(),
      };
      // The body is parsed and checked before put is reached, so a refused one stores no show.
      return tables.shows.put(changed(show, body, administers(account, account.organization_id)));
    }
    http.post('/shows', ({ body, session }) => {
      const account = signedIn(data, session);
      // Parsed here for the name, which a new show must have although Changes leaves it optional.
      // The rest of the body is parsed again in changed.
      const { name, slug } = Changes.extend({ name: NAME }).parse(body);
      return document(
        createShow(account, { ...(body as object), name, ...(slug === '' && { slug: undefined }) }),
      );
    });
    http.put<BySlug>('/shows/:slug', async (request) => {
      const { session, params } = request;
      const account = signedIn(data, session);
      const show = ownShow(service, session, params.slug);
      // One route for two kinds of request: plain fields change the record, and a multipart body
      // brings a picture and nothing else.
      if (!request.isMultipart()) {
        const next = tables.shows.put(
          changed(show, request.body, administers(account, show.organization_id)),
        );
        tell(next.id);
        return document(next);
      }
      const file = await request.file();
      // The file has to come in the field image_file. A missing file, another field or data that
      // keepPicture doesn't take all end in the same refusal.
      const picture = file?.fieldname === 'image_file' && (await keepPicture(service, await file.toBuffer()));
      if (!picture) throw new Refusal(422, 'This type of file is not supported');
      // Sets only the picture on the record as it is now. Putting the show read before the upload
      // would undo whatever was changed while the file was coming in.
      const next = tables.shows.change(show.id, { picture });
      if (!next) {
        // The show was removed during the upload, so the picture just kept would belong to nobody.
        await removePicture(service, picture);
        throw new Refusal(404, 'The show that you requested does not exist.');
      }
      // The old picture goes only after the new one is stored, so the show never points to a
      // removed file in between.
      await removePicture(service, show.picture);
      tell(next.id);
      return document(next);
    });
    http.delete<BySlug>('/shows/:slug', ({ session, params }) => {
      // The result isn't used; the call is here for the check it makes.
      ownerOf(data, session);
      const show = ownShow(service, session, params.slug);
      // Its host has agreed to lose these too. When the host is gone instead, they stay with the company.
      for (const { id } of tables.episodes.find({ show_id: show.id, episode_type: 'live_event' }))
        for (const recording of recordingsOf(tables, id)) removeRecording(service, recording);
      // Has to come after the recordings, which are found through the show's live events.
      removeShow(service, show);
      return { id: show.id };
    });

    // follow and review

    http.put<BySlug>('/shows/:slug/follow', ({ session, params, body }) => {
      const { id: account_id } = signedIn(data, session);
      const { follow } = z.object({ follow: z.boolean() }).parse(body);
      const { id: show_id } = showBySlug(service, params.slug);
      // Removing first makes the call repeatable: following twice leaves one entry, and
      // unfollowing is the removal alone.
      tables.showFollowers.remove({ show_id, account_id });
      if (follow) tables.showFollowers.put({ id: newId(), show_id, account_id });
      return { follow };
    });
    http.get('/show_reviews', ({ query }) => {
      const { show_id, account_id } = z
        .object({ show_id: z.coerce.number(), account_id: z.coerce.number().optional() })
        .parse(query);
      // Newest first, going by the id, and no more than 200.
      return tables.showReviews
        .find({ show_id, ...(account_id !== undefined && { account_id }) }, { order: '-id', limit: 200 })
        .map((review) => {
          // The author's account may be gone; the review then appears without a name or picture.
          const author = findAccount(data, review.account_id);
          return {
            ...review,
            name: author?.person.name ?? '',
            picture_url: pictureAddress(service, author?.picture ?? null),
          };
        });
    });
    http.post('/show_reviews', ({ session, body }) => {
      const { id: account_id } = signedIn(data, session);
      const { show_id, rating, title = '', comment = '' } = Stars.required({ rating: true }).parse(body);
      if (!tables.shows.get(show_id)) throw new Refusal(404, 'The show that you requested does not exist.');
      // One review for each account and show; a change of mind goes through the PUT below.
      if (tables.showReviews.count({ show_id, account_id }))
        throw new Refusal(422, 'You have already left a review for this show.');
      const created_at = new Date().toISOString();
      return tables.showReviews.put({ id: newId(), show_id, account_id, rating, title, comment, created_at });
    });
    http.put<ById>('/show_reviews/:id', ({ session, params, body }) => {
      const { id: account_id } = signedIn(data, session);
      const review = tables.showReviews.get(Number(params.id));
      // A review that doesn't exist and one by somebody else get the same answer.
      if (review?.account_id !== account_id) throw new Refusal(404, 'You have no such review.');
      // show_id is taken out so that an edit can't move the review to another show.
      const { show_id: _, ...changes } = Stars.parse(body);
      // Fields that weren't sent are dropped, or they would wipe out the stored ones in the
      // spread.
      const given = Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));
      return tables.showReviews.put({ ...review, ...given });
    });

    // episodes

    const episodeOf = (id: string): { episode: Episode; show: Show } => {
      const episode = tables.episodes.get(Number(id));
      const show = episode && tables.shows.get(episode.show_id);
      // Covers a missing episode, an id that isn't a number, and an episode whose show is gone.
      if (!show) throw new Refusal(404, 'The episode does not exist.');
      return { episode, show };
    };
    // Compared with the clock on each request, so an episode dated ahead appears by itself when
    // its time comes.
    const isPublic = ({ start_time }: Episode) => Date.parse(start_time) <= Date.now();

    http.get('/episodes', ({ query, session }) => {
      const { show_id, episode_type, upcoming } = EpisodeList.parse(query);
      const show = tables.shows.get(show_id);
      if (!show) throw new Refusal(404, 'The show that you requested does not exist.');
      // Upcoming events are still meetings and not yet episodes, so they come from elsewhere and
      // look the same to everybody.
      if (upcoming === 'true')
        return comingEvents(service, show).map((meeting) => eventDocument(show, meeting));
      const isOwn = session.accountId === show.account_id;
      // The host sees all; others see what has been released and has a sound to play. The limit of
      // 500 applies before that filter.
      return tables.episodes
        .find({ show_id, episode_type }, { order: '-end_time', limit: 500 })
        .filter((episode) => isOwn || (isPublic(episode) && soundsOf(service, episode).length > 0))
        .map((episode) => episodeDocument(service, show, episode));
    });
    http.get<ById>('/episodes/:id', ({ params, session }) => {
      // A live event that isn't over yet is answered from its meeting. Once it is over, the same
      // id is found among the episodes below.
      const event = data.meetings.find(({ id }) => String(id) === params.id);
      const itsShow = event && tables.shows.get(event.plan?.show_id ?? -1);
      if (event && itsShow && itsShow.account_id === event.organizer_id && !isOver(event))
        return eventDocument(itsShow, event);
      const { episode, show } = episodeOf(params.id);
      if (!isPublic(episode) && session.accountId !== show.account_id)
        throw new Refusal(404, 'The episode does not exist.');
      return episodeDocument(service, show, episode);
    });
    http.post('/episodes', ({ session, body }) => {
      const { show_slug, live_event_id = null, start_time, ...fields } = NewEpisode.parse(body);
      const show = ownShow(service, session, show_slug);
      // live_event_id must name an episode of this very show, so nobody can attach the event of
      // another.
      if (live_event_id !== null && tables.episodes.get(live_event_id)?.show_id !== show.id)
        throw new Refusal(404, 'The episode does not exist.');
      // Brought to UTC, so that ordering by the text orders by time: 2026-03-01T10:00:00+02:00
      // becomes 2026-03-01T08:00:00.000Z.
      const start = new Date(start_time).toISOString();
      // A nominal end one minute after the start, as the request doesn't give one.
      const end_time = new Date(Date.parse(start) + 60_000).toISOString();
      const episode = addEpisode(service, show, { ...fields, live_event_id, start_time: start, end_time });
      tell(show.id);
      return episodeDocument(service, show, episode);
    });
    http.put<ById>('/episodes/:id', ({ session, params, body }) => {
      const { episode, show } = episodeOf(params.id);
      // Called for its refusal, before the body is looked at.
      ownShow(service, session, show.slug);
      // Without a list in the body the stored one stays; subject and agenda are replaced each
      // time.
      const { ignore_recording_ids = episode.ignore_recording_ids, ...texts } = ChangedEpisode.parse(body);
      const changes = { ...texts, ignore_recording_ids };
      return episodeDocument(service, show, tables.episodes.put({ ...episode, ...changes }));
    });
    http.delete<ById>('/episodes/:id', ({ session, params }) => {
      const { episode, show } = episodeOf(params.id);
      ownShow(service, session, show.slug);
      removeEpisode(service, episode);
      tell(show.id);
      return { id: episode.id };
    });

    // what players and directories ask for

    const isPage = { config: { page: true, embedded: true } };
    // Players come here first and are sent on to the sound itself, which is what makes listens
    // countable.
    http.get<{ Params: { id: string; name: string } }>(
      '/episodes/:id/sound/:name',
      isPage,
      (request, reply) => {
        const { episode, show } = episodeOf(request.params.id);
        const isOwn = request.session.accountId === show.account_id;
        // To others an episode not yet released has no sounds, so it gets the same 404 as a wrong
        // name.
        const sounds = isPublic(episode) || isOwn ? soundsOf(service, episode) : [];
        const sound = sounds.find(({ name }) => name === request.params.name);
        if (!sound) throw new Refusal(404, 'The episode does not exist.');
        // The host's own plays don't count, nor do HEAD requests, which fetch no sound.
        if (!isOwn && request.method === 'GET') countListen(service, request, show, episode);
        // With no-store the redirect isn't kept, so the next play comes through here again.
        return reply.header('cache-control', 'no-store').redirect(sound.url);
      },
    );
    /** The client's own player tells how long somebody has listened. */
    http.put<ById>('/episodes/:id/heard', (request) => {
      const { episode, show } = episodeOf(request.params.id);
      // Seconds may go up to 86400, one day; the episode's own length limits them further below.
      const { seconds } = z
        .object({
          seconds: z
            .number()
            .min(0)
            .max(DAY_MS / 1000),
        })
        .parse(request.body);
      if (request.session.accountId !== show.account_id && isPublic(episode)) {
        // The sum of the sounds' lengths; one of unknown length counts as the reported time. With
        // one sound of 600 seconds, a report of 900 is cut to 600.
        const most = soundsOf(service, episode).reduce((sum, sound) => sum + (sound.seconds ?? seconds), 0);
        const listen = countListen(service, request, show, episode);
        if (!listen) return {};
        // The time only grows: with 300 stored, a late report of 120 changes nothing.
        tables.listens.change(listen.id, { seconds: Math.max(listen.seconds, Math.min(seconds, most)) });
      }
      return {};
    });
    http.get<BySlug>('/shows/:slug/cover/:name', isPage, ({ params }, reply) => {
      const { picture } = showBySlug(service, params.slug);
      return reply.redirect(pictureAddress(service, picture) ?? '/images/pormiel/show-placeholder.png');
    });
    http.get<{ Params: { file: string } }>('/feeds/:file', isPage, ({ params }, reply) => {
      // Takes the name before .xml; a file with another ending is refused.
      const name = /^(.+)\.xml$/.exec(params.file)?.[1];
      if (!name) throw new Refusal(404, 'The show that you requested does not exist.');
      const link = (path: string) => linkTo(service, path);
      // The example feed isn't in the tables, so it is answered before the search for a show.
      if (name === EXAMPLE) return reply.type(RSS).send(exampleFeed(link));
      // The original key comes first and the slug second, so a feed address with the key outlives
      // a change of slug.
      const show = tables.shows.last({ original_key: name }) ?? showBySlug(service, name);
      const host = findAccount(data, show.account_id);
      const episodes = tables.episodes
        .find({ show_id: show.id, episode_type: 'podcast' }, { order: '-start_time', limit: 300 })
        .filter(isPublic)
        .map((episode) => {
          // Each address is replaced by the path on this service, so that plays from a feed pass
          // through the sound route and are counted.
          const sounds = soundsOf(service, episode).map((sound) => ({
            ...sound,
            url: link(soundPath(episode, sound)),
          }));
          return { episode, page: link(`/episode/${episode.id}`), sounds };
        });
      return reply.type(RSS).send(
        feedOf({
          show,
          author: host?.person.name ?? show.name,
          email: host?.person.public_email_address ?? null,
          page: link(`/show/${show.slug}`),
          self: link(feedPath(show)),
          cover: link(coverPath(show)),
          episodes,
        }),
      );
    });

    // import

    cable.channel<number>('ShowImportChannel', {
      admit: admitAccount(service),
      performs: {
        import: (subscriber, { url }) => {
          // Looked up for each import, because the account may have ended since the channel was
          // joined.
          const account = findAccount(data, subscriber.who);
          if (!account) return;
          if (!isExample(service, url)) {
            const error = `Feeds are read from ${linkTo(service, `/feeds/${EXAMPLE}.xml`)} only.`;
            subscriber.push({ event: 'errors', error });
            return;
          }
          if (isFull(account)) return subscriber.push({ event: 'errors', error: FULL });
          // The example's slug is left out, so that createShow picks a free one and a repeated
          // import doesn't clash. The category has to be handed over in the form that Changes
          // reads.
          const { slug: _, category_id, ...fields } = example.show;
          const show = createShow(account, {
            ...fields,
            ...{ show_category_relationships_attributes: [{ show_category_id: category_id }] },
          });
          // The example's episodes bring no separate end, so the start stands in for it.
          for (const episode of example.episodes)
            addEpisode(service, show, { ...episode, end_time: episode.start_time });
          // Sent last, when the show and its episodes are in the tables.
          subscriber.push({ event: 'validated' });
        },
      },
    });

    // profiles

    http.get<{ Params: { name: string } }>('/user_profiles/:name', ({ params }) => {
      const account = data.accounts.find((one) => one.public_username === params.name && !one.deleted_at);
      if (!account) throw new Refusal(404, 'There is nobody of this name.');
      // Picks single fields of the person, so nothing else of the account goes out with a public
      // profile.
      const { name, public_email_address, website, about } = account.person;
      return {
        id: account.id,
        public_username: account.public_username,
        name,
        picture_url: pictureAddress(service, account.picture),
        public_email_address,
        website,
        about: about ?? '',
        shows: tables.shows
          .find({ account_id: account.id, status: 'published' }, { order: 'name' })
          .map(document),
      };
    });
  },
});

/** A new episode, with the meeting behind it that its recordings belong to. */
function addEpisode(
  service: Service,
  show: Show,
  fields: Pick<Episode, 'subject' | 'agenda' | 'start_time' | 'end_time'> & Partial<Episode>,
): Episode {
  const { data, tables, newId } = service;
  // The episode and its meeting share this id, which is how recordings of the meeting are found
  // for the episode.
  const id = newId();
  const { subject, agenda, start_time, end_time } = fields;
  const host = findAccount(data, show.account_id);
  // The meeting is made from the host's account, so without one there can be no episode.
  if (!host) throw new Refusal(404, 'The show that you requested does not exist.');
  // no code of digits leads there
  const access_code = `episode-${id}`;
  // Started and ended are set from the beginning, as this meeting never takes place; it goes
  // straight to the past ones.
  const times = { start_time, end_time, started_at: start_time, ended_at: end_time };
  // Both records are stored together or not at all, so no episode is left without its meeting.
  return service.transaction(() => {
    const meeting = newMeeting(host, { id, subject, agenda, access_code, ...times });
    tables.pastMeetings.put({ id, access_code, meeting });
    // The id, show and type come after the spread on purpose: an ended live event passes its whole
    // record in, and its own id and type must not win.
    return tables.episodes.put({
      live_event_id: null,
      ignore_recording_ids: [],
      sound: null,
      sound_bytes: 0,
      sound_seconds: 0,
      ...fields,
      id,
      show_id: show.id,
      episode_type: 'podcast',
    });
  });
}

function isExample(service: Service, url: unknown): boolean {
  // The value comes from the client and may be anything. canParse is asked first because the URL
  // constructor throws on a bad text.
  if (typeof url !== 'string' || !URL.canParse(url.trim())) return false;
  const { host, pathname } = new URL(url.trim());
  // Host and port must be this service's own and the path must match exactly; the scheme and a
  // query are not compared.
  return host === new URL(linkTo(service, '/')).host && pathname === `/feeds/${EXAMPLE}.xml`;
}
