import type { CallSummaryTab } from '@/core/constants/recordings';
import { dispatch } from '@/core/dispatcher';
import { messageOf, sendError } from '@/core/errors';
import { API_VERSION, isRequestError, RequestHelper, settle } from '@/core/requests';
import type { ReceivedCallSummary } from './CallSummary';

const requestType = 'CHANGE';
const statusOf = (error: unknown) => (isRequestError(error) ? error.status : undefined);

/** The service's refusal names the text that people read. */
function reasonOf(error: unknown): string {
  const status = statusOf(error);
  if (status === 404) return 'call_summary.error.not_found';
  return status === 401 ? messageOf(error) : 'callSummary.get.failed';
}

export const CallSummaryActions = {
  /** Asks for what is left of a meeting; with the key of its link for those who weren't in it. */
  get: (id: number | string, confKey?: string): void => {
    void settle(
      () =>
        RequestHelper.getJSON<ReceivedCallSummary>(`/call_summary/${encodeURIComponent(id)}`, {
          api_version: API_VERSION,
          ...(confKey && { conf_key: confKey }),
        }),
      {
        starting: () => dispatch({ type: 'CALL_SUMMARY_REQUEST_STARTING', requestType, id }),
        succeed: (callSummary) => dispatch({ type: 'RECEIVE_CALL_SUMMARY', callSummary }),
        fail(_, cause) {
          dispatch({ type: 'RECEIVE_CALL_SUMMARY_ERROR', error: reasonOf(cause), id });
          if (![401, 404].includes(statusOf(cause) ?? 0)) sendError('api/CallSummary#get', cause);
        },
        done: () => dispatch({ type: 'CALL_SUMMARY_REQUEST_DONE', requestType, id }),
      },
    );
  },
  /** The topics of a long meeting are found while its summary is read already. */
  getTags: (id: number, conf_key?: string) =>
    settle(() => RequestHelper.getJSON<ReceivedCallSummary>(`/call_summary/${id}`, { conf_key }), {
      succeed: ({ tags }) => dispatch({ type: 'CALL_SUMMARY_TAGS_RECEIVED', id, tags }),
    }),
  /** With `isQuery`, because something is searched in the transcript: a summary on its way opens there too. */
  setCurrentTab: (currentTab: CallSummaryTab, isQuery = false) =>
    dispatch({ type: 'CALL_SUMMARY_SET_CURRENT_TAB', currentTab, isQuery }),
};

export const DocumentFileActions = {
  /** Deletes a document that was shared in the meeting. */
  removeFile: (meetingId: number, doctalk_id: number) =>
    settle(() => RequestHelper.deleteJSON(`/call_summary/${meetingId}/documents/${doctalk_id}`), {
      succeed: () => dispatch({ type: 'CALL_SUMMARY_DOCUMENT_REMOVED', doctalk_id }),
    }),
};
