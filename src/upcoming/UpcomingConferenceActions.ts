import { Dispatcher, dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import { MonthRequests } from './MonthRequests';
import type { ReceivedUpcomingConference } from './UpcomingConferenceEntry';
import { UpcomingConferencesChannel } from './UpcomingConferencesChannel';
import { UpcomingConferencesStore } from './UpcomingConferencesStore';
import type { UpcomingRequestType } from './upcomingPayloads';

const PATH = '/conf/upcoming_conferences';

/** Announces each phase of a request, so that screens show that it runs. A failed one is reported. */
function inPhases<T>(
  requestType: UpcomingRequestType,
  send: () => Promise<T>,
  { monthIndex, succeed, fail }: { succeed: (answer: T) => void; fail: () => void; monthIndex?: number },
): Promise<Outcome<T>> {
  const phase = { requestType, ...(monthIndex !== undefined && { monthIndex }) };
  return settle(send, {
    starting: () => dispatch({ type: 'UPCOMING_CONFERENCES_API_REQUEST_STARTING', ...phase }),
    succeed,
    fail(_, error) {
      errorReporter.sendError(`api/UpcomingConference#${requestType.toLowerCase()}`, error);
      fail();
    },
    done: () => dispatch({ type: 'UPCOMING_CONFERENCES_API_REQUEST_DONE', ...phase }),
  });
}

/** Counts the questions about each month: an answer that a later one has overtaken is old news. */
const turns = new Map<number, number>();
Dispatcher.register(({ type }) => {
  // Nor is anybody told the last person's meetings.
  if (type === 'ACCOUNT_SIGN_OUT') for (const [month, turn] of turns) turns.set(month, turn + 1);
});

function fetchMonth(monthIndex: number, isDashboard: boolean): void {
  const turn = (turns.get(monthIndex) ?? 0) + 1;
  turns.set(monthIndex, turn);
  const inTurn = (act: () => void) => turns.get(monthIndex) === turn && act();
  void inPhases(
    'GET_UPCOMING_CONFERENCES',
    () =>
      RequestHelper.getJSON<readonly ReceivedUpcomingConference[]>(PATH, {
        month: monthIndex + 1,
        dashboard: isDashboard,
      }),
    {
      monthIndex,
      succeed: (upcomingConferences) =>
        inTurn(() => dispatch({ type: 'RECEIVE_UPCOMING_CONFERENCES', upcomingConferences, monthIndex })),
      fail: () => inTurn(() => dispatch({ type: 'RECEIVE_UPCOMING_CONFERENCES_ERROR', monthIndex })),
    },
  );
}

const requests = new MonthRequests(fetchMonth);

export const UpcomingConferenceActions = Object.freeze({
  /** Hears from now on when the account's meetings change. */
  subscribe: (account_token: string) => UpcomingConferencesChannel.subscribe({ account_token }),
  unsubscribe: () => UpcomingConferencesChannel.unsubscribe(),

  /**
   * Asks for a month, once for all who ask within a moment. Gives the function by which the caller takes it back.
   * `isDashboard`: for today's list, not for a page of months.
   */
  getWithDebounce: (monthIndex: number, isDashboard: boolean) => requests.ask(monthIndex, isDashboard),

  /** Ends a meeting in progress, or declines a call. */
  endConference: (conferenceCallId: number) =>
    inPhases('END_CONFERENCE', () => RequestHelper.putJSON(`/conf/end_conference/${conferenceCallId}`), {
      succeed: () => dispatch({ type: 'END_CONFERENCE', conferenceCallId }),
      fail: () => dispatch({ type: 'END_CONFERENCE_ERROR', conferenceCallId }),
    }),

  /** Cancels a planned meeting; with the id that heads a series, the whole series. */
  cancelConference(conferenceCallId: number) {
    const isSeries = UpcomingConferencesStore.isSeries(conferenceCallId);
    return inPhases(
      isSeries ? 'CANCEL_CONFERENCE_SERIES' : 'CANCEL_CONFERENCE',
      () => RequestHelper.deleteJSON(`${PATH}/${conferenceCallId}`),
      {
        succeed: () => dispatch({ type: 'CANCEL_CONFERENCE', conferenceCallId }),
        fail: () => dispatch({ type: 'CANCEL_CONFERENCE_ERROR', conferenceCallId, isSeries }),
      },
    );
  },
});
