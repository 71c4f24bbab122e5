import { partition } from 'es-toolkit';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { defineArea } from '../../../ground/area';
import { comings, meetingEnds, tookPlace } from '../../calls/meetings/attendance';
import type { Meeting } from '../../calls/meetings/Meeting';
import { moreMeetingFields } from '../../calls/meetings/meetingDocument';
import { onAirSince } from '../../calls/meetings/onAir';
import { lastingRecordings } from '../../files/storage/keepClean';
import { accountEnds } from '../../people/accounts/accountEnds';
import { admitAccount } from '../../people/accounts/accountToken';
import { featureRules } from '../../people/features';
import { recordingsOf } from '../recordings/recordings';
import { addEpisode } from './addEpisode';
import { serveImports } from './imports/serveImports';
import type { Episode, Show } from './Show';
import { serveAnalytics } from './serveAnalytics';
import { serveEpisodes } from './serveEpisodes';
import { serveFeeds } from './serveFeeds';
import { serveReviews } from './serveReviews';
import { serveShowChanges } from './serveShowChanges';
import { serveShows } from './serveShows';
import { showOfMeeting } from './showOfMeeting';
import { countsOf, removeShow, showDocument } from './shows';

moreMeetingFields.add((service, meeting) => {
  const show = showOfMeeting(service, meeting);
  if (!show) return {};
  return {
    show_slug: show.slug,
    show: { name: show.name, original_key: show.original_key },
    becomes_episode: becomesEpisode(show, meeting),
  };
});

/** Whether an episode is made of a live event once it is over. A locked show stays as it is. */
const becomesEpisode = (show: Show, { plan }: Meeting) => !show.locked && Boolean(plan?.publish_as_podcast);

/** Podcasts: shows with their episodes, their feeds, and what listeners say. */
export default defineArea({
  name: 'podcasters',
  seed: () => [],
  tables: {
    shows: { by: ['slug', 'account_id', 'original_key'] },
    episodes: {
      by: ['show_id', 'live_event_id'],
    },
    showReviews: { by: ['show_id', 'account_id'] },
    showFollowers: { by: ['show_id', 'account_id'] },
    showAddresses: { by: ['slug', 'show_id'] },
    feedImports: { by: ['account_id'] },
    feedParts: { by: [['show_id', 'reason']] },
    listens: {
      by: [['account_id', 'at'], 'episode_id', ['episode_id', 'listener']],
    },
  },
  start(service) {
    const { data, tables, cable } = service;
    featureRules.of(service).add((features, { account }) => {
      if (!account || !data.podcasters.includes(account.id)) return;
      for (const type of [FeatureType.SHOWS_MANAGER, FeatureType.IMPORT_RSS]) features.set(type, undefined);
    });

    const shows = cable.channel<number>('ShowsChannel', { admit: admitAccount(service) });
    const counters = cable.channel<number>('ShowEpisodesChannel', {
      admit: (params, session) => {
        const id = admitAccount(service)(params, session);
        const show = tables.shows.get(Number(params.show_id));
        return show && show.account_id === id ? show.id : undefined;
      },
      joined: (subscriber) => {
        const show = tables.shows.get(subscriber.who);
        if (show) subscriber.push({ event: 'UPDATE', data: countsOf(service, show) });
      },
    });
    /** Shows the host's pages what the show looks like now. */
    function tell(id: number): void {
      const show = tables.shows.get(id);
      if (!show) return;
      shows.push({ event: 'UPDATE', data: showDocument(service, show) }, (who) => who === show.account_id);
      counters.push({ event: 'UPDATE', data: countsOf(service, show) }, (who) => who === id);
    }

    // A live event that is over is one of the show's past ones, and an episode too where its host wants that.
    meetingEnds.of(service).add((meeting) => {
      const show = showOfMeeting(service, meeting);
      const recorded = recordingsOf(tables, meeting.id);
      // one that was recorded long before its time, and left, has begun then
      const start_time = meeting.started_at ?? recorded[0]?.start_time;
      if (!show || !start_time) return;
      const event: Episode = {
        id: meeting.id,
        show_id: show.id,
        episode_type: 'live_event',
        subject: meeting.subject,
        agenda: meeting.agenda ?? '',
        start_time,
        end_time: meeting.ended_at ?? new Date().toISOString(),
        live_event_id: null,
        ignore_recording_ids: [],
        sound: null,
        sound_bytes: 0,
        sound_seconds: 0,
      };
      tables.episodes.put(event);
      // without a recording there is nothing to hear, and there never will be
      if (
        becomesEpisode(show, meeting) &&
        recorded.length > 0 &&
        !tables.episodes.last({ live_event_id: meeting.id })
      ) {
        // listeners don't hear what was said when the studio was tried out
        const [trials, own] = partition(recorded, (one) => one.start_time < start_time);
        const ignore_recording_ids = own.length > 0 ? trials.map(({ id }) => id) : [];
        addEpisode(service, show, { ...event, live_event_id: meeting.id, ignore_recording_ids });
      }
      tell(show.id);
    });
    // A podcaster may talk to listeners alone, and a guest come for a rehearsal: what counts is that somebody had it
    // recorded or streamed. What begins by itself does so in a rehearsal, too.
    tookPlace.of(service).add((meeting) => {
      if (!showOfMeeting(service, meeting)) return undefined;
      const isKept = onAirSince(meeting) !== undefined || recordingsOf(tables, meeting.id).length > 0;
      return isKept && !meeting.recorded_itself;
    });
    // who waits for a live event sees it begin
    comings.of(service).add((meeting) => {
      if (meeting.plan?.show_id) tell(meeting.plan.show_id);
    });
    // listeners come for years
    lastingRecordings.of(service).add((id) => {
      const meeting = tables.recordings.get(id)?.conference_call_id ?? -1;
      return (
        tables.episodes.get(meeting)?.episode_type === 'podcast' ||
        tables.episodes
          .find({ live_event_id: meeting })
          .some(({ ignore_recording_ids }) => !ignore_recording_ids.includes(id))
      );
    });
    accountEnds.of(service).add(({ id: account_id }) => {
      for (const show of tables.shows.find({ account_id })) removeShow(service, show);
      tables.showReviews.remove({ account_id });
      tables.showFollowers.remove({ account_id });
    });

    serveShows(service);
    serveShowChanges(service, tell);
    serveEpisodes(service, tell);
    serveReviews(service);
    serveFeeds(service);
    serveImports(service, tell);
    serveAnalytics(service);
  },
});
