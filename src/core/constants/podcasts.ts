/*
 * Names the kinds of episode, the categories of analytics and the content ratings, each as a
 * constant object with a union type of its values.
 */
import type { ValueOf } from './ValueOf';

export const EpisodeType = { PODCAST: 'podcast', LIVE_EVENT: 'live_event' } as const;
export type EpisodeType = ValueOf<typeof EpisodeType>;

export const AnalyticsCategory = {
  IMPRESSION: 'impression',
  LISTEN: 'listen',
  LIVE_STREAM: 'livestream',
} as const;
export type AnalyticsCategory = ValueOf<typeof AnalyticsCategory>;

export const ContentRating = {
  ALL_AUDIENCES: 'all_audiences',
  EXPLICIT_LANGUAGE: 'explicit_language',
} as const;
export type ContentRating = ValueOf<typeof ContentRating>;
