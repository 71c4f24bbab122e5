/*
 * Keeps what is known of one meeting's summary and which tab is open, and changes both in answer
 * to dispatched actions. A starting request sets the wanted meeting; answers, errors and endings
 * that carry another id are dropped, so requests may overlap and finish in any order. A first
 * answer replaces the record and chooses the tab, while a refresh replaces the record alone.
 * Actions about recordings, documents and feedback then patch the record that is there. Readers go
 * through `get`, which gives undefined as long as there is no record.
 */
import { CallSummaryTab, DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { Store, type StoreEvents } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
// The recordings' actions tell what becomes of a recording.
import '@/recordings/list';
import { Account } from '@/session/account';
import type { CallSummary, ReceivedCallSummary } from './CallSummary';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    CALL_SUMMARY_REQUEST_STARTING: { requestType: string; id?: number | string };
    CALL_SUMMARY_REQUEST_DONE: { requestType: string; id?: number | string };
    RECEIVE_CALL_SUMMARY: { callSummary: ReceivedCallSummary };
    /** The summary that is looked at, as it stands by now. */
    CALL_SUMMARY_REFRESHED: { callSummary: ReceivedCallSummary };
    RECEIVE_CALL_SUMMARY_ERROR: { error: string; id?: number | string };
    CALL_SUMMARY_SET_CURRENT_TAB: { currentTab: CallSummaryTab; isQuery: boolean };
    /** A document that was shared in the meeting is gone. */
    CALL_SUMMARY_DOCUMENT_REMOVED: { doctalk_id: number };
  }
}

interface State {
  readonly record: CallSummary | undefined;
  /** The meeting that was asked for last: an answer about another one comes too late. */
  readonly wanted: string | undefined;
  readonly currentTab: CallSummaryTab;
  /** The next summary opens on its transcript, in which something is searched. */
  readonly isQuery: boolean | null;
}
interface Events extends StoreEvents {
  CHANGE_STARTING: [];
  CHANGE_DONE: [];
}

/**
 * Signing out copies this over the state, so each field has to be listed, also the undefined ones:
 * `Object.assign` leaves a field that is missing here at its old value.
 */
const INITIAL: State = {
  record: undefined,
  wanted: undefined,
  currentTab: CallSummaryTab.ATTENDEES,
  isQuery: null,
};
/**
 * Ids are compared as text, because a request may carry a string where the answer has a number:
 * '7' and 7 are the same meeting. When either side is unknown nothing counts as other, so an
 * action without an id passes.
 */
const isOther = ({ wanted }: Pick<State, 'wanted'>, id: number | string | undefined) =>
  wanted !== undefined && id !== undefined && String(id) !== wanted;

/**
 * Both received records and refreshed ones go through here, so the two shown times follow the raw
 * ones. A meeting without an end gets an empty `endTime`.
 */
const withTimes = (summary: ReceivedCallSummary): CallSummary => ({
  ...summary,
  endTime: summary.end_time ? getTime(summary.end_time, DATE_TIME_ZONE_FORMAT) : '',
  start_date: getTime(summary.start_time, 'MMM D YYYY'),
});

/** What is left of one meeting, and which part of it is looked at. */
class CallSummaries extends Store<State, Events> {
  protected override handlers = this.handle({
    CALL_SUMMARY_REQUEST_STARTING: (state, { requestType, id }, emit) => {
      if (requestType !== 'CHANGE') return;
      // Has to come before the comparison below. With record 1 shown and 2 asked for, `wanted`
      // becomes '2' and record 1 is dropped; asking for 1 again keeps it on screen while the new
      // answer is on its way.
      if (id !== undefined) state.wanted = String(id);
      // what belongs to another meeting is never shown under this one's address
      if (isOther(state, state.record?.id)) state.record = undefined;
      emit('CHANGE_STARTING');
    },
    CALL_SUMMARY_REQUEST_DONE: (state, { requestType, id }, emit) => {
      // When 1 and then 2 are asked for, the end of request 1 must not announce that the waiting
      // for 2 is over.
      if (requestType === 'CHANGE' && !isOther(state, id)) emit('CHANGE_DONE');
    },
    RECEIVE_CALL_SUMMARY: (state, { callSummary }) => {
      if (isOther(state, callSummary.id)) return;
      state.record = withTimes(callSummary) as never;
      state.currentTab = state.isQuery ? CallSummaryTab.TRANSCRIPT : CallSummaryTab.ATTENDEES;
      // The search opens one summary on its transcript and is then used up; the next answer goes
      // to the attendees. A null stays null.
      state.isQuery &&= false;
    },
    RECEIVE_CALL_SUMMARY_ERROR: (state, { error, id }, emit) => {
      if (!isOther(state, id)) emit('ERROR', error);
    },
    CALL_SUMMARY_REFRESHED: (state, { callSummary }) => {
      // Compared with the record itself, not with `wanted`: a refresh can't bring in a summary
      // that hasn't been received yet. The tab is left as the reader has it.
      if (state.record?.id === callSummary.id) state.record = withTimes(callSummary) as never;
    },
    RECORDING_DELETED: ({ record }, { id }) => {
      if (record) record.recordings = record.recordings.filter((recording) => recording.id !== id);
    },
    RECORDING_UPDATE_SUCCESS: ({ record }, { result }) => {
      // A result that names no meeting is taken to belong to the one shown; one that names another
      // meeting is ignored.
      if (!record || (result.conference_call_id ?? record.id) !== record.id) return;
      const index = record.recordings.findIndex(({ id }) => id === result.id);
      // Merged over the old entry, so fields that the result leaves out keep their values, and the
      // recording keeps its place in the list.
      if (index >= 0) record.recordings[index] = { ...record.recordings[index], ...result };
      else record.recordings.push(result);
    },
    CALL_SUMMARY_DOCUMENT_REMOVED: ({ record }, { doctalk_id }) => {
      if (record)
        record.uploaded_documents = record.uploaded_documents.filter((one) => one.doctalk_id !== doctalk_id);
    },
    RECEIVE_FEEDBACK_RESPONSE: ({ record }, { feedbackResponse: { id, rating, description } }) => {
      if (record) record.feedback = { id, rating, comment: description };
    },
    CALL_SUMMARY_SET_CURRENT_TAB: (state, { currentTab, isQuery }) => {
      state.currentTab = currentTab;
      // Choosing a tab without a search also cancels an earlier search that still waited for its
      // summary.
      state.isQuery = isQuery;
    },
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, INITIAL),
  });

  get(): CallSummary | undefined;
  get<K extends keyof CallSummary>(key: K): CallSummary[K] | undefined;
  get(key?: keyof CallSummary) {
    return key ? this.state.record?.[key] : this.state.record;
  }
  /**
   * False until the account is loaded and for guests, before any ids are compared.
   */
  isOrganizer = () =>
    Account.isLoaded() && !Account.isGuest() && this.get('organizer_id') === Account.get('id');
  getPrimaryDialInNumber = () => this.get('primary_dialin_number');
  getDuration = () => this.get('duration');
  getEndTime = () => this.get('endTime');
  getNumberOfCallers = () => this.get('attendees')?.length ?? 0;
  getFeedbackGuid = () => this.get('feedback')?.guid;
  /**
   * Null stands both for a summary that isn't there and for one whose sentiment isn't available.
   */
  getSentiment = () => (this.get('sentiment')?.available ? this.get('sentiment') : null);
  getCurrentTab = () => this.state.currentTab;
}
export const CallSummaryStore = new CallSummaries(INITIAL);
