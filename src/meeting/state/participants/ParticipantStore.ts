/*
 * Keeps the participants by id and turns actions into state changes and events for the screens.
 * Pushed records run through `#merge`, which folds them into the held ones, notes who was newly
 * muted and announces changes to the viewer's own microphone or role. Loading is finished once the
 * viewer's own record is held, and a speaker reported earlier gets the floor then. The undo queue
 * and the unheard mute live outside the state, so `fresh` has to reset them separately.
 */
import { castDraft, type Draft } from 'immer';
import { OnCallStatus } from '@/core/constants';
import { type AnyAction, Dispatcher, type Emit, type StoreEvents } from '@/core/dispatcher';
import { ActionQueue } from './ActionQueue';
import { mediaHandlers } from './mediaHandlers';
import { dialOutOf, type HeldParticipant, mergeParticipant, muteTimes } from './mergeParticipant';
import { ParticipantReader, type ParticipantState } from './ParticipantReader';
import type { DialOutEntry, ReceivedParticipant } from './ParticipantRecord';
import type { ParticipantEvents } from './participantPayloads';

/**
 * The draft that handlers write to. `this.state` beside it still shows the values from before the
 * action, which the comparisons below depend on.
 */
type State = Draft<ParticipantState>;
type Tell = Emit<ParticipantEvents & StoreEvents>;

/**
 * Time 0 lets the first report with a positive time stamp win.
 */
const NOBODY = { id: 0, timeStamp: 0, pending: false, markedId: 0 };

/** Everybody in the meeting, and in its main meeting while the viewer sits in a breakout room. */
export class Participants extends ParticipantReader {
  readonly #queue = new ActionQueue(() => this.state.loaded);
  /** The viewer muted themselves, and the service hasn't said so yet. */
  #isMuteUnheard = false;
  readonly #now: () => number;

  constructor(dispatcher = Dispatcher, now = Date.now) {
    super(
      {
        byId: {},
        loaded: false,
        dialOuts: {},
        attendees: {},
        attendeeCount: 0,
        joinedAgain: false,
        foundNoPlace: false,
        newlyMutedIds: [],
        speaker: NOBODY,
      },
      dispatcher,
    );
    this.#now = now;
  }

  protected override handlers = this.handle({
    ...mediaHandlers(
      () => this.state,
      () => this.ownId,
    ),

    // The merge comes first, because loading is judged by whether the viewer's own record is in
    // `byId`.
    RECEIVE_PARTICIPANTS: (state, { participants }, emit) => {
      this.#merge(state, participants, emit);
      this.#finishLoading(state);
    },
    // The viewer's id is unknown until the conference is loaded, so participants that came earlier
    // may complete the loading only now.
    RECEIVE_CONFERENCE_CALL: (state) => this.#finishLoading(state),
    UPDATE_PARTICIPANTS: (state, { participants }, emit) => this.#merge(state, participants, emit),
    RECEIVE_STREAMING_ATTENDEES: (state, { attendees }) => {
      for (const attendee of attendees) {
        const held = this.state.attendees[attendee.id];
        const next = mergeParticipant(held, attendee, this.ownId, this.#now());
        if (next) state.attendees[attendee.id] = castDraft(next);
      }
    },
    RECEIVE_ATTENDEE_COUNT: (state, { count }) => {
      state.attendeeCount = count;
    },
    // The mute counts as unheard from the step from unmuted to muted, stays so when muted is
    // reported again, and ends with an unmute. Without a record of the viewer only the list of
    // newly muted is emptied.
    UPDATE_LOCAL_PARTICIPANT: (state, { data }) => {
      const held = this.getCurrent();
      state.newlyMutedIds = held && data.isMuted && !held.isMuted ? [held.id] : [];
      if (!held) return;
      this.#isMuteUnheard = data.isMuted && (this.#isMuteUnheard || !held.isMuted);
      Object.assign(state.byId[held.id]!, data, muteTimes(held, data.isMuted, this.#now()));
    },
    UPDATE_DIALOUT_PARTICIPANT: (state, { id, data }) => {
      const entry = state.dialOuts[id];
      if (entry) Object.assign(entry, data);
    },
    SET_JOINING_CALL: (state) => {
      const own = state.byId[String(this.ownId)];
      if (own) own.on_call_status = OnCallStatus.JOINING_CALL;
    },

    RECEIVE_ROOM_FULL: (state) => {
      state.foundNoPlace = true;
    },

    // Only a strictly later report counts: after one at 500, others at 500 or 400 are dropped and
    // 501 is taken.
    RECEIVE_ACTIVE_SPEAKER: (state, { participantId, timeStamp }) => {
      if (timeStamp > state.speaker.timeStamp) this.#giveFloor(state, participantId, timeStamp);
    },

    PARTICIPANT_API_REQUEST_STARTING: (_, { requestType }, emit) => {
      if (requestType === 'updateName') emit('PARTICIPANT_API_UPDATE_NAME_STARTING');
    },
    PARTICIPANT_API_REQUEST_DONE: (_, { requestType }, emit) => {
      if (requestType === 'getAll') emit('PARTICIPANT_API_GET_ALL_DONE');
      if (requestType === 'CREATE_OR_SAVE_PARTICIPANT_AND_CONTACT_DONE')
        emit('PARTICIPANT_API_UPDATE_NAME_AND_CONTACT_DONE');
    },
    UPDATE_NAME_ERROR: (_, { error }, emit) => emit('ERROR', error),
    CLOSE_BREAKOUT: (_state, _action, emit) => emit('CLOSE_BREAKOUT'),
    AUDIO_TALK_WHILE_MUTED: (_state, _action, emit) => emit('AUDIO_TALK_WHILE_MUTED'),
    CANNOT_SEE_CONTENT_FEED: (_state, { participantId }, emit) => emit('SCREEN_UNSEEN', participantId),
  });

  /** Runs an action after those queued before it, and remembers its undo under the key. */
  enqueueAction = (key: string, action?: () => unknown, antiAction?: () => unknown) =>
    this.#queue.enqueue(key, action, antiAction);
  runAntiAction = (key: string) => this.#queue.runUndo(key);
  isMuteUnheard = () => this.#isMuteUnheard;

  /**
   * The conference has to handle the action first, since `ownId` and the participant lists are
   * read from it.
   */
  protected override receive(action: AnyAction): void {
    this.waitFor(this.conference);
    super.receive(action);
  }

  protected override fresh(): ParticipantState {
    this.#queue.clear();
    this.#isMuteUnheard = false;
    return this.initial;
  }

  /**
   * Changes gather in `changed` and reach the draft together at the end, so a participant listed
   * twice in one push builds on their first entry, not on the old record.
   */
  #merge(state: State, participants: readonly ReceivedParticipant[], emit: Tell): void {
    const { ownId } = this;
    const now = this.#now();
    const changed = new Map<string, HeldParticipant>();
    const muted = new Set<number>();
    for (const pushed of participants) {
      const key = String(pushed.id);
      const dialOut = dialOutOf(pushed, state.dialOuts[key] as DialOutEntry | undefined);
      if (dialOut) state.dialOuts[key] = castDraft(dialOut);
      const held = changed.get(key) ?? this.state.byId[key];
      const next = mergeParticipant(held, pushed.id === ownId ? this.#keepMute(pushed) : pushed, ownId, now);
      // The same object back means that nothing changed, and the held record stays in place.
      if (!next || next === held) continue;
      changed.set(key, next);
      // Somebody new who arrives muted counts too. Muted and then unmuted within one push cancels
      // out: 7 is added, then deleted.
      if (next.isMuted && !held?.isMuted) muted.add(next.id);
      if (!next.isMuted) muted.delete(next.id);
    }
    for (const [key, next] of changed) state.byId[key] = castDraft(next);
    // With nothing to report and nothing to clear, the old empty array stays, so that no change is
    // signalled.
    if (muted.size > 0 || state.newlyMutedIds.length > 0) state.newlyMutedIds = [...muted];
    if (participants.some(({ id }) => id === ownId)) this.#announceOwn(state, String(ownId), emit);
  }

  /** Until the service has heard that the viewer is muted, nothing that it says opens their microphone. */
  #keepMute(pushed: ReceivedParticipant): ReceivedParticipant {
    // Either 1 or 2 confirms the mute and lifts the guard. Until then a pushed 0 becomes 1, while
    // a partial record without `muted` passes as it is.
    if (pushed.muted) this.#isMuteUnheard = false;
    return this.#isMuteUnheard && pushed.muted === 0 ? { ...pushed, muted: 1 } : pushed;
  }

  /** Tells the call page when somebody else changed the viewer's microphone or role. */
  #announceOwn(state: State, key: string, emit: Tell): void {
    const before = this.state.byId[key];
    const now = state.byId[key];
    if (now?.id === undefined) return;
    // A granted unmute awaiting confirmation is announced even if `isMuted` stayed the same, and
    // its mark is cleared here.
    if (before?.isMuted !== now.isMuted || before?.hotkeyUnmute) {
      if (before?.hotkeyUnmute) now.hotkeyUnmute = false;
      if (now.isMuted) emit('I_AM_MUTED');
      else {
        const isByOthers = Boolean(before?.isOnCall && before.isMuted && !before.hotkeyUnmute);
        emit('I_AM_UNMUTED', { hotkey: this.#queue.hasUndo('unmute'), isByOthers });
      }
    }
    // A first record has no predecessor, so the role is announced then as well, both as an event
    // and as an action.
    if (before?.isModerator === now.isModerator) return;
    const type = now.isModerator ? 'I_AM_MODERATOR' : 'I_AM_NOT_MODERATOR';
    emit(type);
    this.dispatcher.dispatch({ type });
  }

  /**
   * A pending speaker is replayed with the original time stamp, now that there may be a record to
   * mark.
   */
  #finishLoading(state: State): void {
    const { id, timeStamp, pending } = state.speaker;
    state.loaded = state.byId[String(this.ownId)]?.id !== undefined;
    if (!state.loaded || !pending) return;
    state.speaker = NOBODY;
    this.#giveFloor(state, id, timeStamp);
  }

  /** Observers never have the floor: whoever had it before them keeps it. */
  #giveFloor(state: State, id: number, timeStamp: number): void {
    // `id` is who spoke last, `markedId` whose record has the floor. If 5 has it and observer 9
    // speaks, `id` becomes 9 and `markedId` stays 5.
    const { markedId } = state.speaker;
    state.speaker = { id, timeStamp, pending: !state.loaded, markedId };
    const speaker = state.byId[id];
    if (!state.loaded || speaker?.id === undefined || speaker.isObserver) return;
    const before = state.byId[markedId];
    // Must precede the marking below: when the same person speaks again both are one record, and
    // the later write has to win.
    if (before) Object.assign(before, { activeSpeaker: false, floorLostTimestamp: timeStamp });
    Object.assign(speaker, {
      activeSpeaker: true,
      activeSpeakerTimestamp: timeStamp,
      floorLostTimestamp: -1,
    });
    state.speaker.markedId = id;
  }
}

export const ParticipantStore = new Participants();
