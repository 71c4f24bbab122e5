/*
 * Holds the shows in one list store and the followed shows in another. Shows are found by slug,
 * and records gain readable times for their next episode in update. A review that is created or
 * changed marks the list as stale and tells the listeners.
 */
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import type { AnyAction } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { type RecordId, ResourceListStore } from '@/core/resources';
import type { ListingField, Show } from './Show';

const FIELDS: Readonly<Record<string, ListingField>> = {
  apple: 'apple_podcast_url',
  google: 'google_podcast_url',
  pormiel: 'pormiel_public_url',
  amazon: 'amazon_music_url',
  spotify: 'spotify_url',
  stitcher: 'stitcher_url',
  tunein: 'tunein_podcast_url',
  pandora: 'pandora_url',
  iheart: 'iheart_radio_url',
};

/** Podcasts, known by the word in their address. */
class Shows extends ResourceListStore<'SHOW', { UNLOAD: [] }> {
  /**
   * Lowercases just the wanted word, so it relies on stored slugs being lower case. A number is
   * compared with slugs as text, not with ids.
   */
  override find(slug: RecordId): Show | undefined {
    const wanted = String(slug).toLowerCase();
    return this.state.list.find((show) => show.slug === wanted);
  }
  getPublishedShows = () => this.state.list.filter(({ status }) => status === 'published');
  getUnlistedShows = () => this.state.list.filter(({ status }) => status === 'unlisted');
  getProviderURLField = (directory: string) => FIELDS[directory];

  /**
   * Accepts a show either bare or wrapped in _source. Display times go into a copy, and a missing
   * end_time adds no end_time_display.
   */
  protected override update(record: Show & { _source?: Show }): Show {
    const show = record._source ?? record;
    if (!show.next_episode) return show;
    const { start_time, end_time } = show.next_episode;
    const next_episode = {
      ...show.next_episode,
      start_time_display: getTime(start_time, DATE_TIME_ZONE_FORMAT),
      ...(end_time && { end_time_display: getTime(end_time, DATE_TIME_ZONE_FORMAT) }),
    };
    return { ...show, next_episode };
  }

  /** A review changes the average that the service has worked out: whoever shows one asks again. */
  protected override onEvent({ type }: AnyAction): void {
    if (type !== 'SHOW_REVIEWS_CREATE_SUCCESS' && type !== 'SHOW_REVIEWS_UPDATE_SUCCESS') return;
    // Set before the events go out, so that a listener that looks at once finds loaded false. The
    // list itself stays.
    this.state = { ...this.state, loaded: false };
    this.emit('CHANGE');
    this.emit('UNLOAD');
  }
}
export const ShowStore = new Shows('SHOW');
export const FollowingShowStore = new ResourceListStore('FOLLOWING_SHOWS');
