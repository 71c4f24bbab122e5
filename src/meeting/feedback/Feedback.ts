/*
 * Sends ratings and comments to the server and turns the outcome into dispatched actions. The
 * store holds no data; it translates actions into events that a form can listen for. Rating and
 * comment take the same way through send and differ only in the body and the action that reports
 * success.
 */
import { dispatch, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';

export interface FeedbackResponse {
  readonly id: number;
  readonly rating: number | null;
  readonly description: string;
}

/**
 * Adds these actions to the dispatcher's own types, so that dispatch knows their names and
 * payloads.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    FEEDBACK_RATING_SENT: Nothing;
    FEEDBACK_COMMENT_SENT: Nothing;
    FEEDBACK_ERROR: Nothing;
    RECEIVE_FEEDBACK_RESPONSE: { feedbackResponse: FeedbackResponse };
  }
}

interface FeedbackEvents extends StoreEvents {
  FEEDBACK_COMMENT_SENT: [];
}

/** Says what became of a feedback. */
class Feedback extends Store<object, FeedbackEvents> {
  /**
   * A sent rating has no handler here and so raises no event.
   */
  protected override handlers = this.handle({
    FEEDBACK_COMMENT_SENT: (_state, _action, emit) => emit('FEEDBACK_COMMENT_SENT'),
    FEEDBACK_ERROR: (_state, _action, emit) => emit('ERROR', 'call_feedback.error'),
  });
}
export const FeedbackStore = new Feedback({});

/**
 * The guid becomes one segment of the path and is encoded for that: 'a/b' goes out as 'a%2Fb'.
 */
const send = (guid: string, feedback: object, type: 'FEEDBACK_RATING_SENT' | 'FEEDBACK_COMMENT_SENT') =>
  settle(
    () => RequestHelper.putJSON<FeedbackResponse>(`/call_feedback/${encodeURIComponent(guid)}`, feedback),
    {
      succeed(feedbackResponse) {
        // The server's answer goes out first, so it has been dispatched before anybody hears of
        // the success.
        dispatch({ type: 'RECEIVE_FEEDBACK_RESPONSE', feedbackResponse });
        dispatch({ type });
      },
      fail(_, error) {
        sendError('api/Feedback', error);
        dispatch({ type: 'FEEDBACK_ERROR' });
      },
    },
  );

export const FeedbackActions = {
  setRating: (rating: number, guid: string) => send(guid, { rating }, 'FEEDBACK_RATING_SENT'),
  setComment: (comment: string, guid: string) => send(guid, { comment }, 'FEEDBACK_COMMENT_SENT'),
};
