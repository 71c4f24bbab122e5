/*
 * Keeps the episode counters that were pushed for one show and merges them with that show's
 * record. Updates replace the whole state, and clear brings back the initial one, where countsOf
 * falls back to the record. The slice has no show id, so it must be cleared when another show
 * takes over.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { joinSliceStore, type SliceState, sliceStore } from '@/core/slices';
import type { Episode, Show } from './Show';

export interface EpisodeCounts {
  readonly podcast_episode_count: number;
  readonly live_event_episode_count: number;
  readonly next_live_event_episode: Episode | null;
}

interface State {
  podcastEpisodeCount: number | null;
  liveEventEpisodeCount: number | null;
  /** Absent until the service has told; null when there is none. */
  nextLiveEventEpisode?: Episode | null;
}

declare module '@/core/slices/sliceStore' {
  interface SliceStates {
    showEpisodes: State;
  }
}

const initialState: State = { podcastEpisodeCount: null, liveEventEpisodeCount: null };
const slice = createSlice({
  name: 'showEpisodes',
  initialState,
  reducers: {
    // Ignores the previous state: counts and next event come from the same message and never mix
    // with older ones.
    updateEpisodesCount: (_, { payload }: PayloadAction<EpisodeCounts>): State => ({
      podcastEpisodeCount: payload.podcast_episode_count,
      liveEventEpisodeCount: payload.live_event_episode_count,
      nextLiveEventEpisode: payload.next_live_event_episode,
    }),
    clear: () => initialState,
  },
});
joinSliceStore(slice);

export const showEpisodes = {
  update: (counts: EpisodeCounts) => sliceStore.dispatch(slice.actions.updateEpisodesCount(counts)),
  /** The counters are those of one show: another one begins without. */
  clear: () => sliceStore.dispatch(slice.actions.clear()),
  select: (state: SliceState): State => state.showEpisodes ?? initialState,
};

/** What is known of a show's episodes: what its channel told last, else what its record says. */
export function countsOf(
  show: Show,
  { podcastEpisodeCount, liveEventEpisodeCount, nextLiveEventEpisode }: State,
) {
  // Both counts are needed, as a sum with one missing would be too low. The constant also narrows
  // both to numbers for the addition below.
  const isCounted = podcastEpisodeCount !== null && liveEventEpisodeCount !== null;
  // Pushed counts of 12 and 3 give nextNumber 16; without them an episode_count of 14 gives 15. A
  // pushed null for the next event means there is none and must hide the record's event, hence the
  // test for undefined.
  return {
    podcasts: podcastEpisodeCount ?? show.podcast_episode_count,
    liveEvents: liveEventEpisodeCount ?? show.live_event_episode_count,
    nextLiveEvent:
      nextLiveEventEpisode === undefined ? (show.next_live_event_episode ?? null) : nextLiveEventEpisode,
    nextNumber: (isCounted ? podcastEpisodeCount + liveEventEpisodeCount : show.episode_count) + 1,
  };
}
