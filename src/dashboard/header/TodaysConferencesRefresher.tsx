import { UpcomingConferencesStore, useUpcomingConferences } from '@/upcoming';

/** Keeps today's meetings fresh on every page: the header counts those in progress. Draws nothing. */
export function TodaysConferencesRefresher(): null {
  useUpcomingConferences(UpcomingConferencesStore.getConferencesForToday, true);
  return null;
}
