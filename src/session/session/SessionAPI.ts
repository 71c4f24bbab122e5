import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { settle } from '../settle';
import { SessionActions } from './SessionActions';
import type { SessionRecord } from './SessionStore';

export const SessionAPI = Object.freeze({
  get: () =>
    settle(RequestHelper.getJSON<SessionRecord>('/current_session/'), {
      succeed: SessionActions.receiveSession,
      fail(error) {
        errorReporter.sendError('api/Session#get', error);
        SessionActions.receiveSessionError('errors.session.get');
      },
    }),
});
