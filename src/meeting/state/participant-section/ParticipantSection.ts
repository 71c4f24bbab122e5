/*
 * Holds the state behind the stage, the people beside it and the gallery, as ids whose records
 * stay in ParticipantStore. An action waits for that store, then goes to the handler table or, for
 * speaker events, to #hear. Handlers read the old state from this.state and write to the draft;
 * the page number, the waiting speaker and the timers beside a presentation live outside the
 * state. SectionReader answers from all of these, so fresh clears them together.
 */
import { debounce } from 'es-toolkit';
import type { Draft } from 'immer';
import { ACTIVE_SPEAKER_THROTTLE_MS } from '@/core/constants';
import { type Action, type AnyAction, Dispatcher } from '@/core/dispatcher';
import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { ConferenceCall } from '../conference';
import { ParticipantStore, type RemoteVideoChange } from '../participants';
import { type Ids, isSame, MinPageSize, SectionReader, type SectionState } from './SectionReader';
import { seatSpeaker, unseatOne } from './speakerOrder';

type State = Draft<SectionState>;

const MAX_LAST_N = 5;
const GALLERY_SIZES = { least: 9, most: 25 };
const NARROW_WIDTH = 480;

const without = (ids: Ids, id: number | undefined) => ids.filter((one) => one !== id);

/**
 * A missing, zero or non-numeric tiles gives 25, while 1 or a negative number is raised to 2.
 */
const start = (): SectionState => ({
  order: [],
  visible: [],
  lastN: page.innerWidth > NARROW_WIDTH ? 3 : 1,
  maxTiles: Math.max(MinPageSize, Number(RequestHelper.getQueryStringValue('tiles')) || GALLERY_SIZES.most),
  sidebarMax: 0,
  activeSpeakerId: undefined,
  recentSpeakers: [],
  hasPhoneParticipant: false,
  revision: 0,
});

/** Decides who is seen where: on the stage, beside it, and on which page of the gallery. */
export class Section extends SectionReader {
  /** The newest speaker event; a meeting's events rise, and the next meeting begins anew. */
  #lastSpokenAt = 0;

  constructor(dispatcher = Dispatcher) {
    super(start(), dispatcher);
  }

  /** Who speaks in between doesn't make the stage jump. */
  readonly #settle = debounce((speakerId: number) => {
    // Each new speaker restarts the delay, so this runs once nobody else was named for its whole
    // length; the meeting may be gone by then.
    if (this.isLoaded() && speakerId !== this.state.activeSpeakerId)
      this.change((state) => {
        state.activeSpeakerId = speakerId;
      });
  }, ACTIVE_SPEAKER_THROTTLE_MS);

  /**
   * The state holds ids, so a changed record behind the same ids shows in nothing but this
   * counter.
   */
  readonly #redraw = (state: State): void => {
    state.revision += 1;
  };
  readonly #followParticipants = (state: State): void => {
    this.beside.muted(ParticipantStore.getNewlyMutedIds());
    this.#updateParticipants(state);
  };

  protected override handlers = this.handle({
    RECEIVE_PARTICIPANTS: this.#followParticipants,
    UPDATE_PARTICIPANTS: this.#followParticipants,
    RECEIVE_PARTICIPANT_BLOCKED: (state) => this.#updateParticipants(state),
    UPDATE_PARTICIPANTS_ON_CONFERENCE_MODE_CHANGE: (state) => this.#updateParticipants(state),
    RECEIVE_CONFERENCE_CALL: (state) => this.#updateParticipants(state),
    UPDATE_LOCAL_PARTICIPANT: () => this.beside.muted(ParticipantStore.getNewlyMutedIds()),

    PIN_PARTICIPANT: this.#redraw,
    UNPIN_PARTICIPANT: this.#redraw,
    SET_SIDEBAR_MAX: (state, { max }) => {
      state.sidebarMax = max;
    },
    SET_GALLERY_SIZE: (state, { maxTiles }) => {
      // A size out of range is ignored, not clamped: 8 or 30 leaves the old one.
      if (maxTiles >= GALLERY_SIZES.least && maxTiles <= GALLERY_SIZES.most) state.maxTiles = maxTiles;
    },
    GALLERY_GOTO_PAGE: (state, { page: wanted }, emit) => {
      // The total is 0 until showPage has run, so until then no page can be turned to.
      if (wanted === this.page || wanted < 0 || wanted >= this.getTotalPages()) return;
      this.page = wanted;
      this.#redraw(state);
      emit('GALLERY_PAGE_CHANGED');
    },
    INCREMENT_LAST_N: (state) => {
      state.lastN = Math.min(state.lastN + 1, MAX_LAST_N);
    },
    DECREMENT_LAST_N: (state) => {
      // The order is rearranged against the old lastN before the number falls; both come from the
      // state as it was.
      const { order, lastN } = this.state;
      if (lastN < 1) return;
      state.order = [...unseatOne(order, this.getLastN(), lastN, this.#spokeAt)];
      state.lastN = lastN - 1;
    },
    UPDATE_SPEAKER_VIEW: this.#redraw,

    RECEIVE_LOCAL_VIDEO_TRACK: this.#redraw,
    LOCAL_VIDEO_TRACK_STOPPED: this.#redraw,
    RECEIVE_REMOTE_VIDEO_TRACK: (state, { payloads }, emit) => {
      this.#redraw(state);
      emit('RECEIVE_REMOTE_VIDEO_TRACK', sourceNames(payloads));
    },
    TRACK_VIDEOTYPE_CHANGED: this.#redraw,
    REMOTE_VIDEO_TRACK_STOPPED: this.#redraw,

    SET_JOINING_CALL: this.#redraw,
    VIDEO_MEDIA_TRACK_MUTED: this.#redraw,
    VIDEO_MEDIA_TRACK_UNMUTED: this.#redraw,
    PHONE_POOR_QUALITY: this.#redraw,
    PHONE_GOOD_QUALITY: this.#redraw,
    BUFFER_VIDEO_FEEDS: this.#redraw,
    CAN_SEE_VIDEO_FEED: this.#redraw,
    CANNOT_SEE_VIDEO_FEED: this.#redraw,
  });

  protected override fresh = (): SectionState => {
    // A speaker still waiting here would otherwise reach the stage of the next meeting.
    this.#settle.cancel();
    this.#lastSpokenAt = 0;
    this.beside.clear();
    this.clearPages();
    return start();
  };

  /** Holds no participant itself: their store has handled the action before. */
  protected override receive(action: AnyAction): void {
    this.waitFor(ParticipantStore);
    // Speaker events go past the handler table because #hear decides itself whether listeners are
    // told.
    if (action.type === 'RECEIVE_ACTIVE_SPEAKER') this.#hear(action as Action<'RECEIVE_ACTIVE_SPEAKER'>);
    else super.receive(action);
  }

  #spokeAt = (id: number) => this.get(id)?.activeSpeakerTimestamp;

  #updateParticipants(state: State): void {
    if (!this.isLoaded()) return;
    const { order, visible, activeSpeakerId } = this.state;
    const { ownId } = this;
    this.#redraw(state);
    // Once true, this stays true until the state begins anew.
    if (!state.hasPhoneParticipant)
      state.hasPhoneParticipant = ParticipantStore.getActivePhoneParticipantCount() > 0;

    const now = ParticipantStore.getVisible().map(({ id }) => id);
    const there = new Set(now);
    if (ownId !== undefined) there.add(ownId);
    // An empty order is filled even if the visible ids are the same, so that the viewer gets their
    // place.
    if (!isSame(now, visible) || order.length === 0) {
      const held = new Set(order);
      // Arrivals are lined up by id with the viewer last, then put behind those who stay, so
      // nobody already placed changes their order.
      const arrivals = [...without(now, ownId), ...(ownId === undefined ? [] : [ownId])].filter(
        (id) => !held.has(id),
      );
      state.visible = now;
      state.order = [...order.filter((id) => there.has(id)), ...arrivals];
    }

    if (activeSpeakerId !== undefined && !there.has(activeSpeakerId)) {
      state.activeSpeakerId = undefined;
      state.recentSpeakers = without(this.state.recentSpeakers, activeSpeakerId);
    }
  }

  /** With `sync_only` the order follows without a word: nobody draws anew for it. */
  #hear({ participantId, timeStamp, sync_only }: Action<'RECEIVE_ACTIVE_SPEAKER'>): void {
    // An equal time counts as old too, and the time is kept even if the meeting isn't loaded yet.
    if (timeStamp <= this.#lastSpokenAt) return;
    this.#lastSpokenAt = timeStamp;
    if (!ConferenceCall.isLoaded()) return;
    // Ids are compared strictly, so one that comes as text has to become a number first.
    const speakerId = Number(participantId);
    const next = {
      recentSpeakers: [speakerId, ...without(this.state.recentSpeakers, speakerId)],
      order: this.#orderWith(speakerId),
    };
    if (sync_only) this.state = { ...this.state, ...next };
    else {
      this.change((state) => void Object.assign(state, next));
      this.refreshPresentation();
    }
  }

  #orderWith(speakerId: number): Ids {
    const { order, lastN } = this.state;
    // The viewer and observers take no place and don't restart the delay of somebody who waits for
    // the stage.
    if (speakerId === this.ownId || this.get(speakerId)?.isObserver) return order;
    this.#settle(speakerId);
    const seated = this.getLastN();
    if (seated.includes(speakerId)) return order;
    // The pinned one is left out of those who may lose their place to the speaker.
    return seatSpeaker(
      order,
      without(seated, this.getPinnedParticipantID()),
      lastN,
      speakerId,
      this.#spokeAt,
    );
  }
}

/**
 * Sorts a copy by number, since as text 10 would come before 9; a track without getSourceName adds
 * no name.
 */
function sourceNames(payloads: readonly RemoteVideoChange[]): string[] {
  return payloads
    .toSorted((a, b) => Number(a.participantId) - Number(b.participantId))
    .flatMap(({ track }) =>
      'getSourceName' in track ? String((track.getSourceName as () => string)()) : [],
    );
}

export const ParticipantSection = new Section();
