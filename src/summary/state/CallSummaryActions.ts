import type { CallSummaryTab } from '@/core/constants/recordings';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { API_VERSION, deleteOnce, isRequestError, RequestHelper, refusalText, settle } from '@/core/requests';
import type { ReceivedCallSummary } from './CallSummary';

const requestType = 'CHANGE';
const statusOf = (error: unknown) => (isRequestError(error) ? error.status : undefined);

/** The service's refusal names the text that people read. */
function reasonOf(error: unknown): string {
  const status = statusOf(error);
  if (status === 404) return 'call_summary.error.not_found';
  return status === 401 ? refusalText(error) : 'callSummary.get.failed';
}

const isRefusal = (error: unknown) => [401, 404].includes(statusOf(error) ?? 0);

const request = (id: number | string, confKey?: string) =>
  RequestHelper.getJSON<ReceivedCallSummary>(`/call_summary/${encodeURIComponent(id)}`, {
    api_version: API_VERSION,
    ...(confKey && { conf_key: confKey }),
  });

export const CallSummaryActions = {
  /** Asks for what is left of a meeting; with the key of its link for those who weren't in it. */
  get: (id: number | string, confKey?: string): void => {
    void settle(() => request(id, confKey), {
      starting: () => dispatch({ type: 'CALL_SUMMARY_REQUEST_STARTING', requestType, id }),
      succeed: (callSummary) => dispatch({ type: 'RECEIVE_CALL_SUMMARY', callSummary }),
      fail(_, cause) {
        dispatch({ type: 'RECEIVE_CALL_SUMMARY_ERROR', error: reasonOf(cause), id });
        if (!isRefusal(cause)) sendError('api/CallSummary#get', cause);
      },
      done: () => dispatch({ type: 'CALL_SUMMARY_REQUEST_DONE', requestType, id }),
    });
  },
  /**
   * Brings a summary up to date while somebody reads it: a meeting goes on, and its topics are found. Nothing is closed
   * or taken away when that fails, unless they may not see it any more.
   */
  refresh: (id: number | string, confKey?: string) =>
    settle(() => request(id, confKey), {
      succeed: (callSummary) => dispatch({ type: 'CALL_SUMMARY_REFRESHED', callSummary }),
      fail: (_, cause) =>
        isRefusal(cause) && dispatch({ type: 'RECEIVE_CALL_SUMMARY_ERROR', error: reasonOf(cause), id }),
    }),
  /** With `isQuery`, because something is searched in the transcript: a summary on its way opens there too. */
  setCurrentTab: (currentTab: CallSummaryTab, isQuery = false) =>
    dispatch({ type: 'CALL_SUMMARY_SET_CURRENT_TAB', currentTab, isQuery }),
};

export const DocumentFileActions = {
  /** Deletes a document that was shared in the meeting. */
  removeFile: (meetingId: number, doctalk_id: number) =>
    settle(() => deleteOnce(`/call_summary/${meetingId}/documents/${doctalk_id}`), {
      succeed: () => dispatch({ type: 'CALL_SUMMARY_DOCUMENT_REMOVED', doctalk_id }),
    }),
};
