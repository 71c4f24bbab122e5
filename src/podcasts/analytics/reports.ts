/*
 * Sets up three report resources that differ in path and shape, and one slice that remembers the
 * filters last used for each report category. The same category picks a resource through reportOf
 * and its filters through filtersOf, which keeps the two side by side. Filters go in whole through
 * updateFilters and are read back from the shared slice store. Two helpers turn a place into a
 * short label and a pair of days into ISO instants.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { AnalyticsCategory } from '@/core/constants/podcasts';
import { joinSliceStore, ResourceSlice, type SliceState } from '@/core/slices';

interface Listened {
  readonly total_listens: number;
  readonly average_time_listened: number;
}
export interface Impressions {
  readonly total_impression: number;
  readonly average_cpm: number;
}
interface Viewed {
  readonly total_views: number;
  readonly average_time_viewed: number;
}
export interface Place {
  readonly country_code: string;
  readonly country_label: string;
  readonly state_code: string | null;
  readonly state_label: string | null;
}
interface Named {
  readonly period_name: string;
}

export interface ListenReport {
  readonly ad_listen_total: Listened;
  readonly ad_listen_period_data: readonly (Listened & Named)[];
  readonly ad_listens_geo_data: readonly (Listened & Place)[];
  readonly ad_listen_category_data: readonly (Listened & { readonly category: string })[];
  readonly ad_listen_source_data: readonly (Listened & { readonly source: string })[];
  readonly ad_listen_device_data: readonly (Listened & { readonly device_type: string })[];
}
export interface ImpressionReport {
  readonly ad_impression_total: Impressions;
  readonly ad_impression_period_data: readonly (Impressions & Named)[];
  readonly ad_impression_geo_data: readonly (Impressions & Place)[];
  readonly ad_impression_category_data: readonly (Impressions & { readonly category: string })[];
}
export interface LiveStreamReport {
  readonly livestream_total: Viewed & { readonly total_unique_views: number };
  readonly livestream_device_data: readonly (Viewed & { readonly platform_name: string })[];
  readonly livestream_geo_data: readonly (Viewed & { readonly geolocation: string })[];
}

export const adImpression = new ResourceSlice<ImpressionReport>('adImpression', { path: '/ad_impression' });
export const adListen = new ResourceSlice<ListenReport>('adListen', { path: '/ad_listen' });
export const livestreamAnalytic = new ResourceSlice<LiveStreamReport>('livestreamAnalytic', {
  path: '/livestream_analytics',
});
export const reportOf = {
  [AnalyticsCategory.IMPRESSION]: adImpression,
  [AnalyticsCategory.LISTEN]: adListen,
  [AnalyticsCategory.LIVE_STREAM]: livestreamAnalytic,
} as const;

/** What a report was last asked with. Days are as "2027-01-31". */
interface ReportFilters {
  readonly showSlug: string | null;
  readonly startDay: string | null;
  readonly endDay: string | null;
  readonly period: string | null;
  readonly episodeId: number | null;
}
type State = Readonly<Record<AnalyticsCategory, ReportFilters>>;

declare module '@/core/slices/sliceStore' {
  interface SliceStates {
    podcastFilters: State;
  }
}
const none: ReportFilters = {
  showSlug: null,
  startDay: null,
  endDay: null,
  period: null,
  episodeId: null,
};
/**
 * The three categories may share one object because update swaps a category's filters for new ones
 * and never writes into them. A category added to the constants fails to compile here until it
 * gets its own entry.
 */
const initialState: State = { impression: none, listen: none, livestream: none };
const slice = createSlice({
  name: 'podcastFilters',
  initialState,
  reducers: {
    // Replaces the filters of one category as a whole, so a caller that changes just the period
    // passes the other four fields along. The other categories keep their objects.
    update: (state, { payload }: PayloadAction<{ category: AnalyticsCategory; filters: ReportFilters }>) => ({
      ...state,
      [payload.category]: payload.filters,
    }),
  },
});
joinSliceStore(slice);
export const updateFilters = slice.actions.update;
/**
 * Falls back to the constant initialState while the store holds nothing under this name, so
 * repeated calls give the same object and cause no needless renders.
 */
export const filtersOf = (category: AnalyticsCategory) => (state: SliceState) =>
  (state.podcastFilters ?? initialState)[category];

/** "PT, Lisboa"; the country alone where no more is known. */
export function placeName({ country_code, country_label, state_code, state_label }: Place, other: string) {
  // Tested before the label, so that the caller's own word wins even where such a place also
  // carries a state_label.
  if (state_code === 'Other') return other;
  if (state_label) return `${country_code}, ${state_label}`;
  // Up to ten characters are shown in full: "Portugal" has 8 and stays, "Switzerland" has 11 and
  // becomes "CH".
  return country_label.length > 10 ? country_code : country_label;
}

/** Whole days on the device's clock, as the service is asked for them. */
export function rangeOf(startDay: string, endDay: string) {
  // A date and time without a zone is read as local time. At UTC+1, "2027-01-31" starts at
  // 2027-01-30T23:00:00.000Z and ends at 2027-01-31T22:59:59.999Z, so the last day counts in full.
  // A day that can't be parsed makes toISOString throw.
  return {
    start_date: new Date(`${startDay}T00:00:00`).toISOString(),
    end_date: new Date(`${endDay}T23:59:59.999`).toISOString(),
  };
}
