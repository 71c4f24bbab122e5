import { Paths } from '@/core/constants';
import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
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

  /**
   * An administrator goes on as one of the hosts they look after. Everything that the page holds is somebody else's
   * then, so it is loaded anew.
   */
  signInAs: (account_id: number) =>
    settle(() => RequestHelper.postJSON('/login/company_admin_login', { account_id }), {
      succeed: () => RequestHelper.goToUrl(Paths.DASHBOARD),
    }),
  /** Back to who they are, and to the console. */
  endSignInAs: () =>
    settle(() => RequestHelper.postJSON('/login/end_admin_login', {}), {
      succeed: () => RequestHelper.goToUrl(Paths.ADMIN),
    }),

  /** Back to the brand that this one lies below. */
  leaveChildDomain: () =>
    Platform.isPhoneShell()
      ? RequestHelper.navigate(Paths.LOGIN_CHILD_DOMAIN_LOGOUT)
      : RequestHelper.goToUrl(Paths.LOGIN_CHILD_DOMAIN_LOGOUT),
});
