import { UpcomingConferencesStore, useUpcomingConferences } from '@/scheduling/upcoming';

/** Keeps today's meetings fresh on every page: the header counts those in progress. Draws nothing. */
export function TodaysConferencesRefresher(): null {
  useUpcomingConferences(UpcomingConferencesStore.getConferencesForToday, true);
  return null;
}
