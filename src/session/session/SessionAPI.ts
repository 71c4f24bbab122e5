import { errorReporter } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';
import { SessionActions } from './SessionActions';
import type { SessionRecord } from './SessionStore';

export const SessionAPI = Object.freeze({
  get: () =>
    settle(() => RequestHelper.getJSON<SessionRecord>('/current_session/'), {
      succeed: SessionActions.receiveSession,
      reason: 'errors.session.get',
      fail(_, error) {
        errorReporter.sendError('api/Session#get', error);
        SessionActions.receiveSessionError('errors.session.get');
      },
    }),
});
