import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { SessionActions } from './SessionActions';
import type { SessionRecord } from './SessionStore';

export const SessionAPI = Object.freeze({
  async get(): Promise<void> {
    let session: SessionRecord;
    try {
      session = await RequestHelper.getJSON('/current_session/');
    } catch (error) {
      errorReporter.sendError('api/Session#get', error);
      SessionActions.receiveSessionError('errors.session.get');
      return;
    }
    SessionActions.receiveSession(session);
  },
});
