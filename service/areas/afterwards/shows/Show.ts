import type { ContentRating, EpisodeType } from '../../../../src/core/constants/podcasts';

declare module '../../../ground/area' {
  interface Data {
    /** Accounts whose dashboard is about their podcasts. */
    podcasters: number[];
  }
  interface Tables {
    shows: Show;
    episodes: Episode;
    showReviews: Review;
    showFollowers: Follower;
    showAddresses: FormerAddress;
    listens: Listen;
  }
}

/** The fields in which a show keeps where other directories list it. */
export const LISTINGS = [
  'apple_podcast_url',
  'google_podcast_url',
  'pormiel_public_url',
  'amazon_music_url',
  'spotify_url',
  'stitcher_url',
  'tunein_podcast_url',
  'pandora_url',
  'iheart_radio_url',
] as const;
type Listings = Partial<Record<(typeof LISTINGS)[number], string>>;

/** A podcast as it is kept. */
export interface Show {
  id: number;
  /** The show's word in addresses. */
  slug: string;
  name: string;
  description: string;
  status: 'published' | 'unlisted';
  rating: ContentRating | 'parental_control';
  category_id: number | null;
  /** The key of its cover. */
  picture: string | null;
  /** Whether its host may not change it. */
  locked: boolean;
  publish_as_podcast: boolean;
  account_id: number;
  organization_id: number;
  /** What callers by telephone enter. */
  original_key: string;
  listings: Listings;
  created_at: string;
  /** What the feed said from which it was imported; else the host's own name and language count. */
  author?: string;
  language?: string;
}

/** A published piece of sound, or a live event that is over. Its id is that of its meeting. */
export interface Episode {
  id: number;
  show_id: number;
  episode_type: EpisodeType;
  subject: string;
  agenda: string;
  start_time: string;
  end_time: string;
  /** The live event whose recordings it plays, but for those that its host has left out. */
  live_event_id: number | null;
  ignore_recording_ids: number[];
  /** A file of the client's own, for the demo and its feeds. */
  sound: string | null;
  sound_bytes: number;
  sound_seconds: number;
  /** The name by which players know one that was imported: they don't take it for a new one. */
  guid?: string | null;
}

export interface Review {
  id: number;
  show_id: number;
  account_id: number;
  rating: number;
  title: string;
  comment: string;
  created_at: string;
}

/** A word that a show had before. Links with it lead on, and nobody else gets it. */
interface FormerAddress {
  id: number;
  show_id: number;
  slug: string;
}

interface Follower {
  id: number;
  show_id: number;
  account_id: number;
}

/** An episode that a listener played or loaded on one day. */
export interface Listen {
  id: number;
  /** The host. */
  account_id: number;
  show_id: number;
  episode_id: number;
  /** Who it was, unreadable: the same on one day, another the next. */
  listener: string;
  at: string;
  /** How long the player told that it played; 0 where it tells nothing. */
  seconds: number;
  country: string;
  category: string;
  source: string;
  device: string;
}
