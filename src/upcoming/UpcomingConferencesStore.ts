/*
 * Holds the lists of meetings by month and turns dispatched actions into changes of state and
 * events for listeners. A list that arrives is normalized and replaces the one held for its month;
 * that of the current month also sets a timer for the moment it goes out of date. The store
 * fetches nothing itself: it emits UPCOMING_CONFERENCES_UDPATED with a month and leaves the asking
 * to others. The getters derive their answers from the held lists at each call.
 */
import { castDraft, type Draft } from 'immer';
import { Dispatcher, Store } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { dayjs } from '@/core/formats';
import { sanitizePin } from '@/core/validation';
import { Account } from '@/session/account';
import { CURRENT_MONTH, normalizeMonth, secondsUntilChange } from './normalizeMonth';
import type { UpcomingConferenceEntry } from './UpcomingConferenceEntry';
import { UPCOMING_REQUEST_EVENTS, type UpcomingEvents } from './upcomingPayloads';

type Entries = readonly UpcomingConferenceEntry[];
interface UpcomingState {
  readonly conferencesByMonth: Readonly<Record<number, Entries>>;
  /** Months whose latest request failed. */
  readonly failed: Readonly<Record<number, boolean>>;
}
type Filter = keyof UpcomingConferenceEntry;

/**
 * Shared, so that a month that isn't held gives the same reference at each call without a key.
 */
const NONE: Entries = [];
/**
 * Compared as text, since ids may come as numbers or strings: 12 matches "12".
 */
const same = (a: unknown, b: unknown) => String(a) === String(b);
const ownAccessCode = () => (Account.isLoaded() ? sanitizePin(Account.getAccessCode()) : '');

/** The signed-in person's meetings to come, month by month: -1 is the current month, 0 the next. */
class UpcomingConferences extends Store<UpcomingState, UpcomingEvents> {
  /**
   * There is one timer at most: each new list of the current month replaces it, and signing out
   * clears it.
   */
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(dispatcher = Dispatcher) {
    super({ conferencesByMonth: {}, failed: {} }, dispatcher);
  }

  protected override handlers = this.handle({
    RECEIVE_UPCOMING_CONFERENCES: (state, { upcomingConferences, monthIndex }) => {
      const entries = normalizeMonth(upcomingConferences, monthIndex, ownAccessCode());
      state.conferencesByMonth[monthIndex] = castDraft(entries);
      delete state.failed[monthIndex];
      if (monthIndex === CURRENT_MONTH) this.#planRefresh(entries);
    },
    RECEIVE_UPCOMING_CONFERENCES_ERROR: (state, { monthIndex }, emit) => {
      // The list from an earlier request stays, so a month can be held and marked as failed at
      // once. The next list that arrives takes the mark away.
      state.failed[monthIndex] = true;
      emit('ERROR', { operation: 'GET_UPCOMING_CONFERENCES', monthIndex });
    },
    // The action counts the current month as 0, the store as -1: month 1 becomes index 0, the next
    // month. Without ids, as after a reconnect, the field is left out.
    UPCOMING_CONFERENCES_UDPATED: (_, { month, conferenceCallIds }, emit) =>
      emit('UPCOMING_CONFERENCES_UDPATED', {
        monthIdx: month - 1,
        ...(conferenceCallIds && { conferenceCallIds }),
      }),
    TIMEZONE_CHANGED: (_state, _action, emit) => {
      for (const monthIdx of this.getMonths()) emit('UPCOMING_CONFERENCES_UDPATED', { monthIdx });
    },
    END_CONFERENCE: (state, { conferenceCallId }, emit) => {
      // A webinar is judged by is_past and not by the id, so ending one leaves its entry here
      // while is_past is false.
      this.#keep(state, ({ id, is_webinar, is_past }) =>
        is_webinar ? !is_past : !same(id, conferenceCallId),
      );
      emit('END_CONFERENCE');
    },
    CANCEL_CONFERENCE: (state, { conferenceCallId: gone }, emit) => {
      // With entries 7 and 8 under master 5, cancelling 5 drops both and cancelling 7 drops only
      // the first. What is in progress stays in either case.
      this.#keep(
        state,
        ({ id, master_id, is_active }) => is_active || !(same(id, gone) || same(master_id, gone)),
      );
      emit('CANCEL_CONFERENCE');
    },
    END_CONFERENCE_ERROR: (_, { conferenceCallId }, emit) =>
      emit('ERROR', { operation: 'END_CONFERENCE', conferenceCallId }),
    CANCEL_CONFERENCE_ERROR: (_, { conferenceCallId, isSeries }, emit) =>
      emit('ERROR', {
        operation: isSeries ? 'CANCEL_CONFERENCE_SERIES' : 'CANCEL_CONFERENCE',
        conferenceCallId,
      }),
    UPCOMING_CONFERENCES_API_REQUEST_STARTING: (_, { requestType, monthIndex }, emit) =>
      emit(UPCOMING_REQUEST_EVENTS[requestType][0], monthIndex),
    UPCOMING_CONFERENCES_API_REQUEST_DONE: (_, { requestType, monthIndex }, emit) =>
      emit(UPCOMING_REQUEST_EVENTS[requestType][1], monthIndex),
    ACCOUNT_SIGN_OUT: (state) => {
      // Left running, it would still announce the current month after the sign-out.
      clearTimeout(this.#timer);
      Object.assign(state, this.initial);
    },
  });

  /** A `key` keeps the entries that have it ("is_webinar"), or those that don't ("!is_webinar"). */
  getConferencesForMonth(monthIndex: number, key?: Filter | `!${Filter}`): Entries {
    const entries = this.state.conferencesByMonth[monthIndex] ?? NONE;
    if (!key) return entries;
    const isWanted = !key.startsWith('!');
    const field = key.replace('!', '') as Filter;
    // A missing optional field counts as false, so "!unplanned" also keeps entries that don't have
    // it at all.
    return entries.filter((entry) => Boolean(entry[field]) === isWanted);
  }

  getConferencesForToday = (): Entries => {
    // This is only an upper bound: a meeting that began on an earlier day and is still listed is
    // kept.
    const midnight = dayjs().endOf('day');
    return this.getConferencesForMonth(CURRENT_MONTH).filter(({ participant }) =>
      dayjs(participant.start_time).isBefore(midnight),
    );
  };
  getActiveConferences = (): Entries => this.getConferencesForMonth(CURRENT_MONTH, 'is_active');
  getActiveInvitedConferences = (): Entries =>
    this.getActiveConferences().filter(({ participant }) => participant.call_organizer === false);
  /** Meetings in progress elsewhere than in the person's own room. */
  getActiveUniqueConferences = (): Entries =>
    this.getActiveConferences().filter(({ access_code }) => access_code !== ownAccessCode());
  /** Calls that ring for the person now. */
  getIncomingCalls = (): Entries => this.getActiveConferences().filter(this.isIncomingCall);
  getActiveConferenceCount = () => this.getActiveConferences().length;
  hasActiveConference = () => this.getActiveConferences().length > 0;
  hasActiveInvitedConference = () => this.getActiveInvitedConferences().length > 0;
  hasActiveUniqueConference = () => this.getActiveUniqueConferences().length > 0;
  getConferenceCount = () => Object.values(this.state.conferencesByMonth).flat().length;
  isInProgress = ({ is_active }: UpcomingConferenceEntry) => is_active;
  /** Whether somebody calls the person, as against being called by them. */
  isIncomingCall = ({ personal_call, outbound_call }: UpcomingConferenceEntry) =>
    personal_call && !outbound_call;

  /** Whether the month's list has come, now or earlier. */
  hasMonth = (monthIndex: number) => monthIndex in this.state.conferencesByMonth;
  hasFailed = (monthIndex: number) => this.state.failed[monthIndex] ?? false;
  /**
   * Object keys are text. Left so, the channel's monthIndex + 1 would make "-11" out of "-1"
   * instead of 0.
   */
  getMonths = () => Object.keys(this.state.conferencesByMonth).map(Number);
  /** Whether this id stands for a whole series. */
  isSeries = (id: number | string) =>
    Object.values(this.state.conferencesByMonth)
      .flat()
      .some((entry) => same(entry.master_id, id) && !same(entry.id, id));

  /**
   * In January, -1 adds no month and gives January, and 0 gives February.
   */
  getFormattedMonth = (monthIndex: number) =>
    dayjs()
      .startOf('month')
      .add(monthIndex + 1, 'month')
      .format('MMMM YYYY');

  /**
   * Only months that lose an entry get a new list; the others keep their reference, so whoever
   * compares by it sees no change.
   */
  #keep(state: Draft<UpcomingState>, isKept: (entry: UpcomingConferenceEntry) => boolean): void {
    for (const [month, entries] of Object.entries(state.conferencesByMonth))
      if (!entries.every(isKept)) state.conferencesByMonth[Number(month)] = entries.filter(isKept);
  }

  /**
   * For a meeting that starts in 1000 seconds and lasts 600, the turns are at 100 and 1600, so the
   * timer is set to 100 unless midnight is nearer. It fires once; the next is planned when a new
   * list of the current month arrives.
   */
  #planRefresh(entries: Entries): void {
    clearTimeout(this.#timer);
    const seconds = secondsUntilChange(entries);
    Logger.debug(`Scheduled next update in ${seconds} sec`);
    // Taken when planning, to be compared when the timer fires. Planned on 31 January and fired on
    // 1 February, -1 has come to mean February and 0 March, so each held month is announced, not
    // just the current one.
    const today = dayjs();
    this.#timer = setTimeout(() => {
      // after its last day each month that is held is another one
      const months = dayjs().isSame(today, 'month') ? [CURRENT_MONTH] : this.getMonths();
      for (const monthIdx of months) this.emit('UPCOMING_CONFERENCES_UDPATED', { monthIdx });
    }, seconds * 1000);
  }
}

export const UpcomingConferencesStore = new UpcomingConferences();
