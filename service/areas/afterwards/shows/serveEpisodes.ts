/*
 * Lets hosts add, change and delete episodes, lets others read and hear the public ones, and
 * records listening. Reading draws on two sources: events still to come or going on are meetings
 * in data.meetings, while the rest are rows in tables.episodes. Changes go through ownShow before
 * anything is written. Playing takes two routes: the sound route counts a listen and redirects to
 * the file, and the heard route later adds the seconds to that same listen of the day.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { isOver } from '../../calls/meetings/Meeting';
import { addEpisode } from './addEpisode';
import { countListen } from './listens';
import type { Episode, Show } from './Show';
import {
  comingEvents,
  episodeDocument,
  eventDocument,
  isPublic,
  ownShow,
  removeEpisode,
  removeEvent,
  soundsOf,
} from './shows';
import { text, title } from './texts';

/**
 * The most one report may claim, fitting the rule that a listener has one listen a day.
 */
const DAY_SECONDS = 24 * 3600;
const EpisodeText = z.object({
  subject: title(320, 'Must enter a title'),
  agenda: text(2500).default(''),
});
/** Fields that aren't sent stay as they are. */
const ChangedEpisode = z
  .object({
    subject: EpisodeText.shape.subject,
    agenda: text(2500),
    ignore_recording_ids: z.array(z.number()).max(500),
  })
  .partial();
/**
 * Any offset is accepted for the start, and the handler turns it into UTC before it is stored.
 */
const NewEpisode = EpisodeText.extend({
  show_slug: z.string(),
  start_time: z.iso.datetime({ offset: true, error: 'Must select a date' }),
  live_event_id: z.number().nullish(),
  ignore_recording_ids: z.array(z.number()).max(500).default([]),
});
const EpisodeList = z.object({
  show_id: z.coerce.number(),
  episode_type: z.enum(['podcast', 'live_event']).default('podcast'),
  upcoming: z.string().optional(),
});

type ById = { Params: { id: string } };

/**
 * An episode whose show is gone counts as missing too, so callers get both or a 404.
 */
function episodeOf({ tables }: Service, id: string): { episode: Episode; show: Show } {
  const episode = tables.episodes.get(Number(id));
  const show = episode && tables.shows.get(episode.show_id);
  if (!show) throw new Refusal(404, 'The episode does not exist.');
  return { episode, show };
}

/** Episodes and coming live events, and who has listened. `tell` shows the host's pages what is new. */
export function serveEpisodes(service: Service, tell: (id: number) => void): void {
  const { http, data, tables } = service;

  http.get('/episodes', ({ query, session }) => {
    const { show_id, episode_type, upcoming } = EpisodeList.parse(query);
    const show = tables.shows.get(show_id);
    if (!show) throw new Refusal(404, 'The show that you requested does not exist.');
    // Only the exact text 'true' asks for coming events. These are built from meetings, and
    // episode_type plays no part.
    if (upcoming === 'true')
      return comingEvents(service, show).map((meeting) => eventDocument(show, meeting));
    const isOwn = session.accountId === show.account_id;
    // The limit applies before the filter, so a visitor may get fewer than 500 even where older
    // public episodes exist. Hosts also see episodes that are private or have no sound yet.
    return tables.episodes
      .find({ show_id, episode_type }, { order: '-end_time', limit: 500 })
      .filter((episode) => isOwn || (isPublic(episode) && soundsOf(service, episode).length > 0))
      .map((episode) => episodeDocument(service, show, episode));
  });
  http.get<ById>('/episodes/:id', ({ params, session }) => {
    // Meetings are asked first, as an event that isn't over is described by its meeting. Ids are
    // compared as text, so '7' matches and '07' doesn't.
    const event = data.meetings.find(({ id }) => String(id) === params.id);
    const itsShow = event && tables.shows.get(event.plan?.show_id ?? -1);
    // The show must belong to the account that organizes the meeting. An event that is over falls
    // through to the episode rows.
    if (event && itsShow && itsShow.account_id === event.organizer_id && !isOver(event))
      return eventDocument(itsShow, event);
    const { episode, show } = episodeOf(service, params.id);
    // The host gets the episode whatever its state. Only the branches below look at whether it is
    // public.
    if (session.accountId === show.account_id) return episodeDocument(service, show, episode);
    if (episode.episode_type === 'podcast') {
      if (!isPublic(episode)) throw new Refusal(404, 'The episode does not exist.');
      return episodeDocument(service, show, episode);
    }
    // who was sent the link of a live event gets the episode that was made of it, else only what it was
    const heard = tables.episodes.last({ live_event_id: episode.id });
    if (heard && isPublic(heard)) return episodeDocument(service, show, heard);
    // The empty list comes after the spread, so it replaces the sounds of the document.
    return { ...episodeDocument(service, show, episode), sounds: [] };
  });
  http.post('/episodes', ({ session, body }) => {
    const { show_slug, live_event_id = null, start_time, ...fields } = NewEpisode.parse(body);
    const show = ownShow(service, session, show_slug);
    // An unknown episode gives undefined, which differs from the show's id, so one comparison
    // refuses both a missing event and one of another show.
    if (live_event_id !== null && tables.episodes.get(live_event_id)?.show_id !== show.id)
      throw new Refusal(404, 'The episode does not exist.');
    // Stored times share one form: 2024-05-01T10:00:00+02:00 becomes 2024-05-01T08:00:00.000Z. The
    // end is set one minute later, here 08:01.
    const start = new Date(start_time).toISOString();
    const end_time = new Date(Date.parse(start) + 60_000).toISOString();
    const episode = addEpisode(service, show, { ...fields, live_event_id, start_time: start, end_time });
    tell(show.id);
    return episodeDocument(service, show, episode);
  });
  http.put<ById>('/episodes/:id', ({ session, params, body }) => {
    const { episode, show } = episodeOf(service, params.id);
    // Called for its check alone: it has to pass before the body is read and the row is written.
    ownShow(service, session, show.slug);
    // Fields that were sent lie over the stored ones. Only these three are picked out, so ids,
    // times and type can't be changed through this route.
    const { subject, agenda, ignore_recording_ids } = { ...episode, ...ChangedEpisode.parse(body) };
    const changes = { subject, agenda, ignore_recording_ids };
    return episodeDocument(service, show, tables.episodes.put({ ...episode, ...changes }));
  });
  http.delete<ById>('/episodes/:id', ({ session, params }) => {
    const { episode, show } = episodeOf(service, params.id);
    ownShow(service, session, show.slug);
    if (episode.episode_type === 'live_event') removeEvent(service, episode);
    else removeEpisode(service, episode);
    tell(show.id);
    return { id: episode.id };
  });

  http.get<{ Params: { id: string; name: string } }>(
    '/episodes/:id/sound/:name',
    { config: { page: true, embedded: true } },
    (request, reply) => {
      const { episode, show } = episodeOf(service, request.params.id);
      const isOwn = request.session.accountId === show.account_id;
      // For a private episode others get an empty list, so it ends in the same 404 as an unknown
      // sound name.
      const sounds = isPublic(episode) || isOwn ? soundsOf(service, episode) : [];
      const sound = sounds.find(({ name }) => name === request.params.name);
      if (!sound) throw new Refusal(404, 'The episode does not exist.');
      // Fastify also answers HEAD through a GET route. Such a request fetches no sound and isn't
      // counted, nor is the host's own listening.
      if (!isOwn && request.method === 'GET') countListen(service, request, show, episode);
      // Without no-store a player could keep the redirect and go straight to the file next time,
      // past the count above.
      return reply.header('cache-control', 'no-store').redirect(sound.url);
    },
  );
  /** The client's own player tells how long somebody has listened. */
  http.put<ById>('/episodes/:id/heard', (request) => {
    const { episode, show } = episodeOf(service, request.params.id);
    const { seconds } = z
      .object({
        seconds: z.number().min(0).max(DAY_SECONDS),
      })
      .parse(request.body);
    // Reports from the host or on private episodes are dropped, yet answered like the others.
    if (request.session.accountId !== show.account_id && isPublic(episode)) {
      // Nobody can hear more than there is. A sound of unknown length adds the reported seconds,
      // which lifts the cap to at least the report: 900 reported on one sound of 600 gives 600,
      // but with a second of unknown length it stays 900.
      const most = soundsOf(service, episode).reduce((sum, sound) => sum + (sound.seconds ?? seconds), 0);
      const listen = countListen(service, request, show, episode);
      if (!listen) return {};
      // Reports may come late or start again from the beginning, so the largest wins: 120 after
      // 300 leaves 300.
      tables.listens.change(listen.id, { seconds: Math.max(listen.seconds, Math.min(seconds, most)) });
    }
    return {};
  });
}
