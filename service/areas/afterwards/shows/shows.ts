import { omit } from 'es-toolkit';
import { plainLetters } from '../../../ground/plainLetters';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { onAirSince } from '../../calls/meetings/onAir';
import { pictureAddress, removePicture } from '../../people/accounts/pictures';
import { findAccount, sessionAdministers, signedIn } from '../../people/accounts/rights';
import { forgetMeeting } from '../pastMeetings/forgetMeeting';
import type { Recording } from '../recordings/Recording';
import { recordingsOf, removeRecording, shownRecordings } from '../recordings/recordings';
import { EXAMPLE } from './example';
import type { Sound } from './feed';
import { forgetImport, importDocument } from './imports/importDocument';
import { type Episode, LISTINGS, type Show } from './Show';

const RESERVED = [
  'add',
  'import',
  'generate_slug',
  'validate_slug',
  'categories',
  'following',
  'browse',
  EXAMPLE,
];
const LONGEST_SLUG = 60;

/** The word that a name becomes in an address, with room for a number behind it. */
const slugOf = (name: string) =>
  plainLetters(name)
    .slice(0, LONGEST_SLUG - 10)
    .replace(/-$/, '') || 'show';

/** Why a word can't be the address of a show; nothing when it can. */
export function slugRefusal({ tables }: Service, slug: string, own?: number): string | undefined {
  if (!/^[a-z0-9]+(-[a-z0-9]+)*$/.test(slug) || slug.length > LONGEST_SLUG)
    return 'The address may have small letters, digits and single hyphens.';
  const owner = tables.shows.last({ slug })?.id ?? tables.showAddresses.last({ slug })?.show_id;
  return RESERVED.includes(slug) || (owner && owner !== own) ? 'This address is taken.' : undefined;
}

/** Words that are free, the plainest first. */
export function freeSlugs(service: Service, name: string): string[] {
  const slug = slugOf(name);
  const free: string[] = [];
  for (let number = 1; free.length < 3; number++) {
    const candidate = number === 1 ? slug : `${slug}-${number}`;
    if (!slugRefusal(service, candidate)) free.push(candidate);
  }
  return free;
}

/** A show by its word, or by a former one: listeners keep links, and directories the address of its cover. */
export function showBySlug({ tables }: Service, word: string): Show {
  const slug = word.toLowerCase();
  const show =
    tables.shows.last({ slug }) ?? tables.shows.get(tables.showAddresses.last({ slug })?.show_id ?? -1);
  if (!show) throw new Refusal(404, 'The show that you requested does not exist.');
  return show;
}

/** For changes: the host's own show; one that an administrator has locked only they change. */
export function ownShow(service: Service, session: Session, slug: string): Show {
  const account = signedIn(service.data, session);
  const show = showBySlug(service, slug);
  if (sessionAdministers(service.data, session, show.organization_id)) return show;
  if (show.account_id !== account.id) throw new Refusal(403, 'This is not your show.');
  if (show.locked)
    throw new Refusal(
      403,
      'This show has been locked. Please contact customer service for more information.',
    );
  return show;
}

/** Live events that are planned or go on, the next one first. */
export const comingEvents = ({ data }: Service, show: Show): Meeting[] =>
  data.meetings
    .filter(
      (meeting) =>
        meeting.plan?.show_id === show.id && meeting.organizer_id === show.account_id && !isOver(meeting),
    )
    .sort((a, b) => a.start_time.localeCompare(b.start_time));

/** What an episode says of its show. */
const ofShow = ({ id, slug, name, rating, account_id }: Show) => ({
  show_id: id,
  show_slug: slug,
  show_name: name,
  show_rating: rating,
  host_id: account_id,
});

/** Whether somebody is in it. One that its host has only left goes on until its planned end, and may be empty. */
const isLive = (meeting: Meeting) =>
  !isOver(meeting) && meeting.participants.some(({ viewing_call, recorder }) => viewing_call && !recorder);

export const eventDocument = (show: Show, meeting: Meeting) => ({
  id: meeting.id,
  ...ofShow(show),
  episode_type: 'live_event' as const,
  subject: meeting.subject,
  agenda: meeting.agenda ?? '',
  start_time: meeting.start_time,
  end_time: meeting.end_time,
  active: isLive(meeting),
  has_begun: meeting.started_at !== null,
  // its code opens the meeting too: known to all only while everybody is to watch
  watch_path: onAirSince(meeting) ? `/livestream/${meeting.access_code}` : null,
});

/** The recordings that an episode plays: those of the live event that it was made from, then what was added to them. */
const recordingsFor = ({ tables }: Service, episode: Episode): Recording[] => [
  ...(episode.live_event_id === null ? [] : shownRecordings(tables, episode.live_event_id)).filter(
    ({ id }) => !episode.ignore_recording_ids.includes(id),
  ),
  ...shownRecordings(tables, episode.id),
];
const isReady = ({ publishing_state }: Recording) => publishing_state === 'published';

/** How addresses of a kind end, and what directories call it. The recorder's own sound is in MP4 files. */
const KINDS: Readonly<Record<string, readonly [ending: string, type: string]>> = {
  'video/mp4': ['mp4', 'video/mp4'],
  'audio/mp4': ['m4a', 'audio/x-m4a'],
};
const MP3 = ['mp3', 'audio/mpeg'] as const;

/** What listeners get to hear, part by part, where it lies now; nothing while it is still on its way. */
export function soundsOf(service: Service, episode: Episode, recordings?: readonly Recording[]): Sound[] {
  const { sound, sound_bytes: bytes, sound_seconds: seconds } = episode;
  if (sound) return [{ url: sound, name: 'episode.mp3', type: 'audio/mpeg', bytes, seconds }];
  return (recordings ?? recordingsFor(service, episode)).filter(isReady).map((recording) => {
    const { id, storage_key, mimetype, size, start_time, end_time } = recording;
    const length = end_time ? (Date.parse(end_time) - Date.parse(start_time)) / 1000 : 0;
    const [ending, type] = KINDS[mimetype.split(';')[0]!] ?? MP3;
    return {
      url: service.files.address(storage_key),
      name: `${id}.${ending}`,
      type,
      bytes: size ?? service.files.size(storage_key) ?? 0,
      seconds: length > 0 ? length : null,
    };
  });
}

/** Where a part of an episode is heard for years to come: signed addresses run out. */
export const soundPath = ({ id }: Episode, { name }: Sound) => `/episodes/${id}/sound/${name}`;
/** The feed stays where directories have found it, whatever word its pages get. */
export const feedPath = ({ original_key }: Show) => `/feeds/${original_key}.xml`;
export const coverPath = ({ slug, picture }: Show) =>
  `/shows/${slug}/cover/cover${/\.\w+$/.exec(picture ?? '')?.[0] ?? '.png'}`;

export function episodeDocument(service: Service, show: Show, episode: Episode) {
  const { id, episode_type, subject, agenda, start_time, end_time } = episode;
  const recordings = episode.sound ? [] : recordingsFor(service, episode);
  return {
    id,
    ...ofShow(show),
    episode_type,
    subject,
    agenda,
    start_time,
    end_time,
    active: false,
    live_event_id: episode.live_event_id,
    summary_id: episode.sound ? null : (episode.live_event_id ?? id),
    published_id: service.tables.episodes.last({ live_event_id: id })?.id ?? null,
    ignore_recording_ids: episode.ignore_recording_ids,
    // whoever brings a file follows it themselves
    is_processing: recordings.some((one) => one.is_filmed && !isReady(one)),
    sounds: soundsOf(service, episode, recordings).map((sound) => ({
      url: soundPath(episode, sound),
      seconds: sound.seconds,
    })),
  };
}

/** How many episodes a show has, and which live event is the next one. */
export function countsOf(service: Service, show: Show) {
  const { episodes } = service.tables;
  const coming = comingEvents(service, show);
  const past = episodes.count({ show_id: show.id, episode_type: 'live_event' });
  const next = coming.find(isLive) ?? coming[0];
  return {
    podcast_episode_count: episodes.count({ show_id: show.id, episode_type: 'podcast' }),
    live_event_episode_count: coming.length + past,
    past_live_event_episode_count: past,
    next_live_event_episode: next ? eventDocument(show, next) : null,
  };
}

/** A show as clients read it. */
export function showDocument(service: Service, show: Show) {
  const {
    category_id,
    picture,
    listings,
    account_id,
    organization_id: _,
    ...fields
  } = omit(show, ['author', 'language']);
  const counts = countsOf(service, show);
  const reviews = service.tables.showReviews.find({ show_id: show.id });
  const stars = reviews.reduce((sum, { rating }) => sum + rating, 0);
  const host = findAccount(service.data, account_id);
  return {
    ...fields,
    account_id,
    host_name: host?.person.name ?? '',
    host_username: host?.public_username ?? null,
    host_picture_url: pictureAddress(service, host?.picture ?? null),
    image: pictureAddress(service, picture),
    show_category_relationships: category_id === null ? [] : [{ id: show.id, show_category_id: category_id }],
    publishers_url: Object.fromEntries(LISTINGS.map((field) => [field, listings[field] ?? null])),
    rss: feedPath(show).slice(1),
    ...importDocument(service, show.id),
    ...counts,
    next_episode: counts.next_live_event_episode,
    episode_count: counts.podcast_episode_count + counts.live_event_episode_count,
    avg_rating: reviews.length ? stars / reviews.length : 0,
    number_of_reviews: reviews.length,
  };
}

/** Takes an episode away with the recordings that are its own. Those of a live event stay with that. */
export function removeEpisode(service: Service, episode: Episode): void {
  const { tables } = service;
  if (episode.episode_type === 'podcast') {
    for (const recording of recordingsOf(tables, episode.id)) removeRecording(service, recording);
    tables.pastMeetings.remove({ id: episode.id });
  }
  tables.listens.remove({ episode_id: episode.id });
  tables.episodes.remove({ id: episode.id });
}

/** Takes away a live event that is over, as its host is told: with what was recorded, and the episode made of that. */
export function removeEvent(service: Service, event: Episode): void {
  const { tables } = service;
  for (const heard of tables.episodes.find({ live_event_id: event.id })) removeEpisode(service, heard);
  for (const recording of recordingsOf(tables, event.id)) removeRecording(service, recording);
  removeEpisode(service, event);
  forgetMeeting(service, event.id);
}

export function removeShow(service: Service, show: Show): void {
  const { tables } = service;
  const where = { show_id: show.id };
  for (const episode of tables.episodes.find(where)) removeEpisode(service, episode);
  tables.showReviews.remove(where);
  tables.showFollowers.remove(where);
  tables.showAddresses.remove(where);
  forgetImport(service, show.id);
  tables.shows.remove({ id: show.id });
  removePicture(service, show.picture).catch(console.error);
}

/**
 * What everybody may hear. An episode with a later day is its host's alone until then, and the recordings of a live
 * event are, until an episode is made of them.
 */
export const isPublic = ({ start_time, episode_type }: Episode) =>
  episode_type === 'podcast' && Date.parse(start_time) <= Date.now();
