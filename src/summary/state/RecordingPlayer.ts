/*
 * Remembers which recording of the summary is selected and how far its player has come. The
 * recordings themselves stay in `CallSummaryStore`; the index, the total and the selected
 * recording are worked out from that list at each reading. Commands run from the actions through
 * the handlers and leave as events for whoever listens, while the player's own news comes back
 * through the `report` actions. So asking it to play doesn't set `isPlaying`: that changes when
 * the player reports it.
 */
import { dispatch, type Emit, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import type { Recording } from '@/recordings/list';
import type { PlayerReports, PlayerRequests } from '@/recordings/player';
import { CallSummaryStore } from './CallSummaryStore';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    CALL_SUMMARY_RECORDING_SET_INDEX: { index: number };
    CALL_SUMMARY_RECORDING_NEXT: Nothing;
    CALL_SUMMARY_RECORDING_PREVIOUS: Nothing;
    CALL_SUMMARY_RECORDING_SEEK_TO: { seconds: number };
    /** Goes there as soon as it plays. */
    CALL_SUMMARY_RECORDING_QUEUE_SEEK_TO: { seconds: number };
    CALL_SUMMARY_RECORDING_QUEUE_PLAY: Nothing;
    CALL_SUMMARY_RECORDING_PLAY: Nothing;
    CALL_SUMMARY_RECORDING_PAUSE: Nothing;
    CALL_SUMMARY_RECORDING_PLAY_PAUSE: Nothing;
    CALL_SUMMARY_RECORDING_SET_PLAYING: { isPlaying: boolean };
    /**
     * Time and duration are reported separately, each without the other.
     */
    CALL_SUMMARY_RECORDING_SET_CURRENT_TIME: { currentTime?: number; duration?: number };
  }
}

interface State {
  /** The recording that is looked at, whatever happens to the others. */
  readonly id: number | undefined;
  readonly currentTime: number;
  readonly duration: number;
  readonly isPlaying: boolean;
}
type Events = StoreEvents & PlayerRequests;
/**
 * Put over the state whenever another recording is selected, so that the position and length of
 * the former one aren't shown for it.
 */
const AT_START = { currentTime: 0, duration: 0, isPlaying: false };

/** The selected recording of the summary, and where it plays. */
class RecordingPlayer extends Store<State, Events> {
  /**
   * The first six actions can change the list of recordings in `CallSummaryStore`, so the
   * selection is checked after each of them. An action that newly changes that list needs an entry
   * here too.
   */
  protected override handlers = this.handle({
    RECEIVE_CALL_SUMMARY: (state, _, emit) => this.#follow(state, emit),
    CALL_SUMMARY_REFRESHED: (state, _, emit) => this.#follow(state, emit),
    RECORDING_DELETED: (state, _, emit) => this.#follow(state, emit),
    RECORDING_UPDATE_SUCCESS: (state, _, emit) => this.#follow(state, emit),
    CALL_SUMMARY_REQUEST_STARTING: (state, _, emit) => this.#follow(state, emit),
    ACCOUNT_SIGN_OUT: (state, _, emit) => this.#follow(state, emit),
    CALL_SUMMARY_RECORDING_SET_INDEX: (state, { index }) => this.#select(state, index),
    // On the last recording this asks for an index past the end, and going back from the first
    // asks for -1; `#select` ignores both.
    CALL_SUMMARY_RECORDING_NEXT: (state) => this.#select(state, this.index + 1),
    CALL_SUMMARY_RECORDING_PREVIOUS: (state) => this.#select(state, this.index - 1),
    CALL_SUMMARY_RECORDING_SEEK_TO: (state, { seconds }, emit) => {
      // Set at once, so that readers see the new position before the player reports it.
      state.currentTime = seconds;
      emit('SEEK_TO', seconds);
    },
    CALL_SUMMARY_RECORDING_QUEUE_SEEK_TO: (state, { seconds }, emit) => {
      state.currentTime = seconds;
      emit('QUEUE_SEEK_TO', seconds);
    },
    CALL_SUMMARY_RECORDING_QUEUE_PLAY: (_state, _action, emit) => emit('QUEUE_PLAY'),
    CALL_SUMMARY_RECORDING_PLAY: (_state, _action, emit) => emit('PLAY'),
    CALL_SUMMARY_RECORDING_PAUSE: (_state, _action, emit) => emit('PAUSE'),
    CALL_SUMMARY_RECORDING_PLAY_PAUSE: (_state, _action, emit) => emit('PLAY_PAUSE'),
    CALL_SUMMARY_RECORDING_SET_PLAYING: (state, { isPlaying }) => {
      state.isPlaying = isPlaying;
    },
    CALL_SUMMARY_RECORDING_SET_CURRENT_TIME: (state, { currentTime, duration }) => {
      // Tested against undefined and not for truth, because 0 is a proper time: the start.
      if (currentTime !== undefined) state.currentTime = currentTime;
      if (duration !== undefined) state.duration = duration;
    },
  });

  #recordings = (): readonly Recording[] => CallSummaryStore.get('recordings') ?? [];
  /** The first one is selected as soon as there is one, and again when the selected one is gone. */
  #follow(state: { id: number | undefined; isPlaying: boolean }, emit: Emit<Events>): void {
    // The list is read from the other store next, so that one must have dealt with the same action
    // first. Otherwise a recording that was just deleted would still be found and stay selected.
    this.waitFor(CallSummaryStore);
    const recordings = this.#recordings();
    // Found by id, so the selection survives when others come or go: with 2 selected in 1, 2, 3,
    // deleting 1 moves its index from 1 to 0 and nothing else.
    if (recordings.some(({ id }) => id === state.id)) return;
    // The player stays, and would show that the next one plays, which nobody has begun.
    if (state.isPlaying) emit('PAUSE');
    // It goes to the first of those left, not to a neighbour: when 2 of 1, 2, 3 is deleted, 1 is
    // selected. An empty list leaves the id undefined. This also resets `isPlaying`, which is why
    // the pause is decided before.
    Object.assign(state, AT_START, { id: recordings[0]?.id });
  }
  #select(state: { id: number | undefined }, index: number): void {
    const recording = this.#recordings()[index];
    // Selecting the same recording again changes nothing, so its position is kept.
    if (recording && recording.id !== state.id) Object.assign(state, AT_START, { id: recording.id });
  }

  get selected(): Recording | undefined {
    return this.#recordings()[this.index];
  }
  get index(): number {
    // It is -1 when nothing is selected; `selected` then reads undefined from the list.
    return this.#recordings().findIndex(({ id }) => id === this.state.id);
  }
  get total(): number {
    return this.#recordings().length;
  }
  get canGoNext(): boolean {
    // The first test matters when nothing is selected: -1 would pass the second one in any list
    // that isn't empty.
    return this.index >= 0 && this.index < this.total - 1;
  }
  get canGoPrevious(): boolean {
    return this.index > 0;
  }
  get currentTime(): number {
    return this.state.currentTime;
  }
  get duration(): number {
    return this.state.duration;
  }
  get isPlaying(): boolean {
    return this.state.isPlaying;
  }
  /** The length that the player reports; before that, how long was recorded. */
  get length(): number {
    // Some players report a tenth of a second until they know better, and endless films while they load.
    if (this.duration > 0.1 && Number.isFinite(this.duration)) return this.duration;
    const { start_time = '', end_time } = this.selected ?? {};
    // For 10:00:00 to 10:02:00 this is 120000 ms / 1000 = 120. A missing time parses to NaN, which
    // passes through `Math.max` and becomes 0 at the end; an end before the start gives 0 as well.
    return Math.max(0, (Date.parse(end_time ?? '') - Date.parse(start_time)) / 1000) || 0;
  }
}
export const RecordingPlayerStore = new RecordingPlayer({ id: undefined, ...AT_START });

export const RecordingPlayerActions = {
  setSelected: (index: number) => dispatch({ type: 'CALL_SUMMARY_RECORDING_SET_INDEX', index }),
  next: () => dispatch({ type: 'CALL_SUMMARY_RECORDING_NEXT' }),
  previous: () => dispatch({ type: 'CALL_SUMMARY_RECORDING_PREVIOUS' }),
  /** Without `keepPlaying` it pauses, and goes there when it plays again: also another recording, which loads first. */
  seekTo(seconds: number, keepPlaying: boolean) {
    if (keepPlaying) return dispatch({ type: 'CALL_SUMMARY_RECORDING_SEEK_TO', seconds });
    // The pause goes out before the queued seek, so the player stands still while the new position
    // waits for the next play.
    dispatch({ type: 'CALL_SUMMARY_RECORDING_PAUSE' });
    return dispatch({ type: 'CALL_SUMMARY_RECORDING_QUEUE_SEEK_TO', seconds });
  },
  play: () => dispatch({ type: 'CALL_SUMMARY_RECORDING_PLAY' }),
  playPause: () => dispatch({ type: 'CALL_SUMMARY_RECORDING_PLAY_PAUSE' }),
  queuePlay: () => dispatch({ type: 'CALL_SUMMARY_RECORDING_QUEUE_PLAY' }),

  reportPlaying: (isPlaying: boolean) => dispatch({ type: 'CALL_SUMMARY_RECORDING_SET_PLAYING', isPlaying }),
  reportTime: (currentTime: number) =>
    dispatch({ type: 'CALL_SUMMARY_RECORDING_SET_CURRENT_TIME', currentTime }),
  reportDuration: (duration: number) =>
    dispatch({ type: 'CALL_SUMMARY_RECORDING_SET_CURRENT_TIME', duration }),
} satisfies PlayerReports & Record<string, unknown>;
