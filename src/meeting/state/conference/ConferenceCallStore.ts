/*
 * Holds the state of one meeting and changes it only in answer to dispatched actions. Handlers
 * write to a draft, mostly by laying the received fields over the record, and emit events for
 * screens to follow. A reset goes back to the initial state except for one wish of the viewer, and
 * a push with older recording data than ours is dropped. Answers about dial-in numbers also rest
 * on the store of all numbers, so a change there is announced here too. The questions about
 * recording and streaming are inherited.
 */
import { castDraft, type Draft } from 'immer';
import type { InviteMethod } from '@/core/constants';
import { type AnyAction, Dispatcher } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { formatCallInfoClipboardText } from '@/core/formats/callInfo';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { DialInNumbersStore } from '@/dial-in-numbers';
import { steady } from '../derived';
import type { ConferenceCallState } from './ConferenceCallReader';
import type { ConferenceCallRecord, ConferenceDialInNumber, CurrentRecording } from './ConferenceCallRecord';
import type { ConferenceRequestType } from './conferencePayloads';
import { RecordingReader } from './RecordingReader';

const NONE: readonly never[] = [];
/** How far two reports of the same moment lie apart at most: each was on its way for a while. */
const SAME_MS = 2_000;

/** Each kind of request with the events that its start and its end are known by. */
const REQUEST_EVENTS = {
  SHOW: ['SHOW_STARTING', 'SHOW_DONE'],
  get: ['CONFERENCE_CALL_API_GET_STARTING', 'CONFERENCE_CALL_API_GET_DONE'],
  addParticipants: [
    'CONFERENCE_CALL_API_ADD_PARTICIPANTS_STARTING',
    'CONFERENCE_CALL_API_ADD_PARTICIPANTS_DONE',
  ],
  UPDATE_CONFERENCE_CALL_SETTINGS: ['CONFERENCE_CALL_API_UPDATE_STARTING', 'CONFERENCE_CALL_API_UPDATE_DONE'],
  referenceNumber: [undefined, 'referenceNumber'],
  CHANGE_CONFERENCE_MODE: [],
  CHANGE_CHAT_MODE: [],
} as const satisfies Record<ConferenceRequestType, readonly (string | undefined)[]>;

/** A push that was overtaken: we hold a later state of one of its recordings. */
const isOutdated = (
  held: readonly CurrentRecording[] | null | undefined,
  pushed: readonly CurrentRecording[] | null | undefined,
) =>
  (pushed ?? NONE).some(({ id, last_updated }) =>
    held?.some((recording) => recording.id === id && recording.last_updated > last_updated),
  );

/** The one meeting that the client is in or looks at. */
class ConferenceCallStore extends RecordingReader {
  /**
   * The empty record stands for "no meeting loaded"; a reset comes back to these values.
   */
  constructor(dispatcher = Dispatcher) {
    super(
      {
        record: {},
        controlsVisible: true,
        e2eeEnabled: false,
        skippedJoin: false,
        primaryDialInId: undefined,
        roomsCloseAt: undefined,
      },
      dispatcher,
    );
  }

  protected override handlers = this.handle({
    RECEIVE_CONFERENCE_CALL: (state, { conferenceCall }, emit) => {
      // Both values are taken before the merge, which may overwrite them: one decides whether the
      // push is accepted, the other is what the spotlight event carries.
      const { current_recordings, spotlighted_participant_id: before } = this.state.record;
      // Returning ahead of the merge drops the push whole, its subject and settings too, and no
      // event goes out.
      if (isOutdated(current_recordings, conferenceCall.current_recordings)) return;
      this.#merge(state, conferenceCall);
      this.#hearOfClosing(state, conferenceCall.breakout_closes_in);
      emit('SHOW');
      emit('RECEIVE_CONFERENCE_CALL');
      const now = state.record.spotlighted_participant_id;
      // Absent and null both mean that nobody is in the spotlight, so going from one to the other
      // is no change. From 3 to null it is one, and the event carries 3.
      if ((now ?? undefined) !== (before ?? undefined)) emit('spotlight_participant_changed', before);
    },
    RECEIVE_CONFERENCE_CALL_ERROR: (_, { error }, emit) => emit('RECEIVE_CONFERENCE_CALL_ERROR', error),
    RECEIVE_WEBINAR_REGISTRATION_URL: (state, { data }, emit) => {
      this.#merge(state, data);
      emit('WEBINAR_REGISTRATION_URL_CHANGED');
    },
    UPDATE_CONFERENCE_CALL_SETTINGS_ERROR: (_state, _action, emit) =>
      emit('UPDATE_CONFERENCE_CALL_SETTINGS_ERROR'),
    ADD_PARTICIPANTS_ERROR: (_, { method }, emit) => emit('ADD_PARTICIPANTS_ERROR', method),
    ADD_PARTICIPANTS_SUCCESS: (_, { method, participant }, emit) => {
      // A participant in the answer selects the event that hands it on; without one, listeners
      // learn only the method of invitation.
      if (participant) emit('ADD_PARTICIPANTS_DIALOUT_SELF_SUCCESS', participant);
      else emit('ADD_PARTICIPANTS_SUCCESS', method as InviteMethod);
    },

    CONFERENCE_CALL_EXIT: (state) => this.#leave(state, 'left'),
    RECEIVE_PARTICIPANT_LEFT: (state, { participantId }) => {
      if (this.#isViewer(participantId)) this.#leave(state, 'left');
    },
    RECEIVE_PARTICIPANT_KICKED: (state, { participantId }) => {
      if (!this.#isViewer(participantId)) return;
      // Marked as removed first, then as gone. The leave event then gives "kicked" as its reason,
      // not "left".
      this.#merge(state, { is_kicked: true });
      this.#leave(state, 'kicked');
    },
    RECEIVE_PARTICIPANT_BLOCKED: (state, { participantId, blocked }) => {
      if (!this.#isViewer(participantId)) return;
      // The flag follows the action both ways, so false lifts the block again. Blocking alone
      // doesn't set has_exited.
      this.#merge(state, { is_blocked: blocked });
      if (blocked) Platform.emitLegacyLeaveEvent({ reason: 'blocked' });
    },
    I_AM_MODERATOR: (state) => this.#setModerator(state, true),
    I_AM_NOT_MODERATOR: (state) => this.#setModerator(state, false),

    CONFERENCE_CALL_API_REQUEST_STARTING: (_, { requestType }, emit) => {
      // The kinds with an empty entry, such as CHANGE_CHAT_MODE, yield undefined here and start
      // without an event, as does referenceNumber.
      const [event] = REQUEST_EVENTS[requestType];
      if (event) emit(event);
    },
    CONFERENCE_CALL_API_REQUEST_DONE: (_, { requestType }, emit) => {
      // Goes out for every kind of request, also for those without an end event of their own.
      emit('CHANGE_DONE');
      const [, event] = REQUEST_EVENTS[requestType];
      if (event) emit(event);
    },

    VIDEO_CONFERENCE_E2EE_ENABLED: (state, { e2eeEnabled }) => {
      state.e2eeEnabled = e2eeEnabled;
    },
    RECEIVE_DISABLE_E2EE: (_, { data }, emit) => emit('RECEIVE_DISABLE_E2EE', data),
    RELOAD_CONFERENCE_CALL: (_state, _action, emit) => emit('RELOAD_CONFERENCE_CALL'),
    CONTROLS_VISIBILITY_CHANGED: (state, { isVisible }, emit) => {
      // Being told the same again wakes no listener.
      if (isVisible === state.controlsVisible) return;
      state.controlsVisible = isVisible;
      emit('CONTROLS_VISIBILITY_CHANGED');
    },
    // The choice itself is kept for the browser session; whoever shows the offer reads it again.
    SKIP_APP_DOWNLOAD_MODAL: (_state, _action, emit) => emit('CHANGE'),
    MAYBE_AUTO_CLOSE: () =>
      void RequestHelper.getAutoCloseAndClearFlag({
        close: true,
        feedbackGuid: this.state.record.participant?.guid,
      }),
    SKIP_JOIN_CHANGED: (state, { skipJoin }) => {
      state.skippedJoin = skipJoin;
    },
    SET_CONFERENCE_PRIMARY_DIAL_IN: (state, { id }) => {
      state.primaryDialInId = id;
    },
  });

  /**
   * Reads the wish at the moment of the reset. The chosen dial-in number, the closing time and the
   * encryption flag aren't carried over.
   */
  protected override fresh = () => ({ ...this.initial, skippedJoin: this.state.skippedJoin });

  /** The list of all numbers has changed: with it, what we answer about ours. */
  protected override receive(action: AnyAction): void {
    super.receive(action);
    if (action.type !== 'RECEIVE_DIAL_IN_NUMBERS') return;
    // Listeners read the numbers as soon as CHANGE reaches them, so the other store has to take
    // the new list first.
    this.waitFor(DialInNumbersStore);
    this.emit('CHANGE');
  }

  #primaryDialInNumbers = steady((): readonly ConferenceDialInNumber[] => {
    const own = this.get('primary_dialin_numbers') ?? NONE;
    const chosen = this.state.primaryDialInId;
    // The chosen id goes in front and the Set keeps the first of equals: with 5 chosen and own
    // numbers 3 and 5, the ids 5, 3, 5 become 5, 3. An id that neither list knows adds nothing to
    // the result.
    const ids = [...(chosen === undefined ? NONE : [chosen]), ...own.map(({ id }) => id)];
    return [...new Set(ids)].flatMap(
      // Until the list of all numbers is loaded, the meeting's own have to do.
      (id) => DialInNumbersStore.find(id) ?? own.find((number) => number.id === id) ?? NONE,
    );
  });
  /** The numbers of the meeting, the one chosen on this device first. */
  getPrimaryDialInNumbers = () => this.#primaryDialInNumbers();
  getPrimaryDialInNumberIds = () => this.getPrimaryDialInNumbers().map(({ id }) => id);
  /**
   * Undefined as long as the meeting has no numbers.
   */
  getPrimaryDialInNumberNumber = () => this.getPrimaryDialInNumbers()[0]?.international_format;
  getPrimaryDialInThirdPartyRate = () => this.getPrimaryDialInNumbers()[0]?.third_party_rate;

  /** What "copy meeting details" copies. */
  getClipboardTextSummary(
    say: Parameters<typeof formatCallInfoClipboardText>[0],
    show?: Parameters<typeof formatCallInfoClipboardText>[5],
    productName?: string,
  ): string {
    // Takes the meeting's numbers in the order of the record, without moving the chosen one to the
    // front. A show that the caller passes wins over the one in the record.
    return formatCallInfoClipboardText(
      say,
      Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS') ? this.get('primary_dialin_numbers') : NONE,
      this.getAccessCode(),
      this.getURL() ?? '',
      this.getSecurityCode(),
      show ?? this.get('show'),
      productName,
      this.getSipURI(),
    );
  }

  /**
   * Compared as text, since ids arrive as numbers or strings: 1 and "1" are the same viewer.
   * Without a participant the left side is "undefined", which no numeric id matches.
   */
  #isViewer = (participantId: number | string) =>
    String(this.state.record.participant?.participant_id) === String(participantId);

  /**
   * A shallow merge: fields that aren't sent stay, while a nested value such as participant is
   * replaced whole. A field sent as undefined overwrites too.
   */
  #merge(state: Draft<ConferenceCallState>, fields: ConferenceCallRecord): void {
    Object.assign(state.record, castDraft(fields));
  }

  /** The rooms are told to close in so many seconds: from now on, whenever somebody comes to look at it. */
  #hearOfClosing(state: Draft<ConferenceCallState>, seconds: number | null | undefined): void {
    // Undefined means that the push says nothing about closing, so the known time stays; null
    // calls the closing off. Told 60 at 100,000 ms, the rooms close at 160,000. Told 50 at 110,500
    // it would be 160,500, only 500 ms off, so the first time is kept and a countdown doesn't
    // jump.
    if (seconds === undefined) return;
    const closesAt = seconds === null ? undefined : Date.now() + seconds * 1000;
    if (Math.abs((closesAt ?? 0) - (state.roomsCloseAt ?? 0)) > SAME_MS) state.roomsCloseAt = closesAt;
  }

  #leave(state: Draft<ConferenceCallState>, reason: 'left' | 'kicked'): void {
    // Without a loaded meeting the record stays empty, since a lone has_exited would put a field
    // into it. The leave event goes out either way.
    if (this.isLoaded()) this.#merge(state, { has_exited: true });
    Platform.emitLegacyLeaveEvent({ reason });
  }

  #setModerator({ record }: Draft<ConferenceCallState>, moderator: boolean): void {
    // Changes the one flag in place and leaves the rest of the participant alone; without a
    // participant nothing happens.
    if (record.participant) record.participant.moderator = moderator;
  }
}

export const ConferenceCall = new ConferenceCallStore();
