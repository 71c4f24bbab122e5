/*
 * Holds the transcript of a meeting and the dates, names and places spoken of in it, each as a
 * list store with actions for its own path of the service. The store of the segments also keeps
 * the search, whether the view scrolls along, and the sentence looked at last; three actions of
 * its own set these. Searching doesn't shorten the list: the query is merely kept for readers. The
 * segments arrive as one list and are grouped by recording when somebody asks for them.
 */
import { dispatch } from '@/core/dispatcher';
import {
  type ListState,
  ResourceActions,
  ResourceApi,
  ResourceListStore,
  ResourceServerActions,
} from '@/core/resources';
import type { TranscriptionSegment } from './CallSummary';

/** A date, name or place that was spoken of. */
interface TranscriptionTerm {
  readonly id: number;
  readonly text: string;
}

/**
 * Ties each resource name to the type of its items, by which the generic stores and actions are
 * typed.
 */
declare module '@/core/resources' {
  interface ListResources {
    TRANSCRIPTION_SEGMENTS: TranscriptionSegment;
    TRANSCRIPTION_DATES: TranscriptionTerm;
    TRANSCRIPTION_NAMES: TranscriptionTerm;
    TRANSCRIPTION_PLACES: TranscriptionTerm;
  }
}
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    TRANSCRIPTION_SEGMENTS_SEARCH: { query: string };
    TRANSCRIPTION_SEGMENTS_JUMP_TO_ACTIVE_SEGMENT: { enabled: boolean };
    /**
     * Undefined means that no sentence is looked at any more.
     */
    TRANSCRIPTION_SEGMENTS_LOOK_AT: { id: number | undefined };
  }
}

interface State extends ListState<TranscriptionSegment> {
  readonly query: string;
  /** The transcript scrolls along with what plays. */
  readonly jumps: boolean;
  /** The sentence that was pressed or found last: a link to the meeting leads there. */
  readonly lookedAt: number | undefined;
}
type Lists = ReadonlyMap<number, readonly TranscriptionSegment[]>;

/** What was said in the meeting, by recording, and what is looked for in it. */
class Segments extends ResourceListStore<'TRANSCRIPTION_SEGMENTS', Record<never, never>, State> {
  protected override handlers = this.handle({
    TRANSCRIPTION_SEGMENTS_SEARCH: (state, { query }) => {
      state.query = query;
    },
    TRANSCRIPTION_SEGMENTS_JUMP_TO_ACTIVE_SEGMENT: (state, { enabled }) => {
      state.jumps = enabled;
    },
    TRANSCRIPTION_SEGMENTS_LOOK_AT: (state, { id }) => {
      state.lookedAt = id;
    },
  });
  /**
   * The last grouping, with the very list it was made from.
   */
  #of: { list: readonly TranscriptionSegment[]; byRecording: Lists } | undefined;

  /**
   * A function property, so it can be handed on without its store, as the transcript view does for
   * building its rows.
   */
  getByRecordingId = (id: number): readonly TranscriptionSegment[] | undefined => {
    const { list } = this.state;
    // Compares the arrays by identity: the grouping is made anew when the state holds another
    // list, and a list changed in place would go unnoticed. Until then the same arrays are given
    // out again.
    if (this.#of?.list !== list) {
      const byRecording = new Map<number, TranscriptionSegment[]>();
      // One pass that keeps the order of the list within each recording: segments of recordings 1,
      // 2, 1 become the first and third under 1, and the second under 2.
      for (const segment of list) {
        const others = byRecording.get(segment.recording_id);
        if (others) others.push(segment);
        else byRecording.set(segment.recording_id, [segment]);
      }
      this.#of = { list, byRecording };
    }
    // A recording without segments gives undefined, not an empty list.
    return this.#of.byRecording.get(id);
  };
  get query(): string {
    return this.state.query;
  }
  get lookedAt(): number | undefined {
    return this.state.lookedAt;
  }
  getJumpToActiveSegment = () => this.state.jumps;
}
export const TranscriptionSegmentStore = new Segments('TRANSCRIPTION_SEGMENTS', {
  query: '',
  jumps: false,
  lookedAt: undefined,
});

class SegmentActions extends ResourceActions<'TRANSCRIPTION_SEGMENTS'> {
  search = (query: string) => dispatch({ type: 'TRANSCRIPTION_SEGMENTS_SEARCH', query });
  jumpToActiveSegment = (enabled: boolean) =>
    dispatch({ type: 'TRANSCRIPTION_SEGMENTS_JUMP_TO_ACTIVE_SEGMENT', enabled });
  lookAt = (id: number | undefined) => dispatch({ type: 'TRANSCRIPTION_SEGMENTS_LOOK_AT', id });
}
export const TranscriptionSegmentActions = new SegmentActions(
  new ResourceApi('/transcription_segment', new ResourceServerActions('TRANSCRIPTION_SEGMENTS')),
  'TRANSCRIPTION_SEGMENTS',
);

/**
 * The same name goes to the store, to the server's answers and to the actions: that is what
 * connects them, so one argument serves all three. The type parameter keeps the literal name, from
 * which the item type follows.
 */
const terms = <R extends 'TRANSCRIPTION_DATES' | 'TRANSCRIPTION_NAMES' | 'TRANSCRIPTION_PLACES'>(
  resource: R,
  path: string,
) => ({
  store: new ResourceListStore(resource),
  actions: new ResourceActions(new ResourceApi(path, new ResourceServerActions(resource)), resource),
});
export const { store: TranscriptionDatesStore, actions: TranscriptionDatesActions } = terms(
  'TRANSCRIPTION_DATES',
  '/transcription_dates',
);
export const { store: TranscriptionNamesStore, actions: TranscriptionNamesActions } = terms(
  'TRANSCRIPTION_NAMES',
  '/transcription_names',
);
export const { store: TranscriptionPlacesStore, actions: TranscriptionPlacesActions } = terms(
  'TRANSCRIPTION_PLACES',
  '/transcription_places',
);
