import type { EpisodeType } from '@/core/constants/podcasts';

/** An episode, or a live event of a show. Its id is that of its meeting. */
export interface Episode {
  readonly id: number;
  readonly show_id: number;
  readonly show_slug: string;
  readonly show_name?: string;
  readonly show_rating?: ShowRating;
  readonly host_id?: number;
  readonly episode_type: EpisodeType;
  readonly subject: string;
  readonly agenda: string;
  readonly start_time: string;
  readonly end_time: string | null;
  /** Live now. */
  readonly active: boolean;
  /** A live event that has begun can't be changed any more, also when everybody has left it for a while. */
  readonly has_begun?: boolean;
  /** Where it can be heard, part by part; none while its sound is on its way. */
  readonly sounds?: readonly { readonly url: string; readonly seconds: number | null }[];
  /** The service still works on its recordings. */
  readonly is_processing?: boolean;
  /** The meeting whose summary has its recordings; none where its sound isn't one. */
  readonly summary_id?: number | null;
  /** The episode that was made from a live event that is over. */
  readonly published_id?: number | null;
  /** The live event whose recordings it plays, but for those that were left out. */
  readonly live_event_id?: number | null;
  readonly ignore_recording_ids?: readonly number[];
  /** Where everybody can watch it, while it is live. */
  readonly watch_path?: string | null;
  readonly start_time_display?: string;
  readonly end_time_display?: string;
}

export type ListingField =
  | 'apple_podcast_url'
  | 'google_podcast_url'
  | 'pormiel_public_url'
  | 'amazon_music_url'
  | 'spotify_url'
  | 'stitcher_url'
  | 'tunein_podcast_url'
  | 'pandora_url'
  | 'iheart_radio_url';

export type ShowRating = 'all_audiences' | 'parental_control' | 'explicit_language';

/** A podcast that comes in from its feed elsewhere. Its parts are its episodes and its cover. */
interface ShowImport {
  readonly total: number;
  readonly done: number;
  /** Episodes of the feed that were too old to be taken over. */
  readonly older: number;
  readonly failed: number;
  /** The first of them. The cover has no subject. */
  readonly failures: readonly {
    readonly id: number;
    readonly subject: string | null;
    readonly reason: string;
  }[];
}

/** A podcast as the service sends it. */
export interface Show {
  readonly id: number;
  readonly slug: string;
  readonly name: string;
  readonly description: string;
  readonly status: 'published' | 'unlisted';
  readonly rating: ShowRating;
  readonly show_category_relationships: readonly { readonly id: number; readonly show_category_id: number }[];
  readonly image: string | null;
  readonly locked: boolean;
  readonly publish_as_podcast: boolean;
  /** The path of its feed below the service's address. */
  readonly rss?: string | null;
  /** "validated" while a feed is being imported into it. */
  readonly rss_import_status?: string | null;
  /** How far that import is, and what of it couldn't be had. */
  readonly rss_import?: ShowImport | null;
  /** What callers by telephone enter. */
  readonly original_key: string;
  readonly account_id: number;
  readonly host_name: string;
  readonly host_username: string | null;
  readonly host_picture_url?: string | null;
  readonly next_episode?: Episode | null;
  readonly next_live_event_episode?: Episode | null;
  readonly episode_count: number;
  readonly podcast_episode_count: number;
  readonly live_event_episode_count: number;
  readonly past_live_event_episode_count: number;
  readonly avg_rating: number;
  readonly number_of_reviews: number;
  readonly publishers_url: Readonly<Partial<Record<ListingField, string | null>>>;
}

export interface ShowCategory {
  readonly id: number;
  readonly name: string;
  readonly unlisted: boolean;
}

export interface ShowReview {
  readonly id: number;
  readonly show_id: number;
  readonly account_id: number;
  readonly name: string;
  readonly picture_url: string | null;
  readonly rating: number;
  readonly title: string;
  readonly comment: string;
  readonly created_at: string;
}

declare module '@/core/resources' {
  interface ListResources {
    SHOW: Show;
    FOLLOWING_SHOWS: Show;
    EPISODES: Episode;
    PAST_EPISODES: Episode;
    SHOW_CATEGORIES: ShowCategory;
    SHOW_REVIEWS: ShowReview;
  }
}
