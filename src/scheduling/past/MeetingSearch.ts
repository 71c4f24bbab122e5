import {
  PaginatedResourceStore,
  ResourceActions,
  ResourceApi,
  ResourceServerActions,
} from '@/core/resources';
import type { SearchHit } from './PastConference';

declare module '@/core/resources' {
  interface ListResources {
    /** `id` is the meeting's, like the hit's own `_id`. */
    MEETING_SEARCH: SearchHit & { readonly id: number };
  }
}

export type SearchSort = '_score' | 'start_time';

/** The past meetings that are shown: a page of all, or of what was found. */
export const MeetingSearchStore = new PaginatedResourceStore('MEETING_SEARCH');

export const MeetingSearchActions = new ResourceActions(
  new ResourceApi('/conf/past_conferences', new ResourceServerActions('MEETING_SEARCH')),
  'MEETING_SEARCH',
);
