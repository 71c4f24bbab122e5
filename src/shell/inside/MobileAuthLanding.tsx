import { useEffect, useRef } from 'react';
import { Paths } from '@/core/constants';
import { QueryString, RequestHelper, refusalText } from '@/core/requests';
import { pathInside } from '@/core/validation/pathInside';
import { AccountActions } from '@/session/account';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { type Say, useMessage } from '@/ui/text';

const KEYS = ['loginTokenPublicKey', 'onetimeToken', 'redirectUrl', 'hostId', 'rememberMe'] as const;

const loginWith = (error: string) => `${Paths.LOGIN}?errors=${encodeURIComponent(error)}`;

/** Whoever made the link chose where it leads: a place of this service, or else the start. */
const safePlace = (url: string) => pathInside(url) ?? (RequestHelper.isServiceUrl(url) ? url : Paths.START);

async function signIn(say: Say): Promise<void> {
  const { history } = RequestHelper;
  const { redirectUrl, ...login } = QueryString.parseAndRemove(history.location, KEYS, history);
  const hasToken = login.loginTokenPublicKey || login.onetimeToken;
  if (!hasToken || !redirectUrl || !login.hostId)
    return RequestHelper.navigate(loginWith(say('login_page.missing_sso_params')));
  try {
    await AccountActions.signOut(true);
    await AccountActions.ssoLogin({ ...login, redirectUrl, mobileAuth: true });
  } catch (error) {
    // A new page: this one still shows the account that was signed out, and would lead to its meetings.
    return RequestHelper.goToUrl(loginWith(refusalText(error)));
  }
  RequestHelper.goToUrl(safePlace(redirectUrl));
}

/** Signs the phone app in with the token that a signed-in client of the same person put into its link. */
export function MobileAuthLanding() {
  const say = useMessage();
  const isStarted = useRef(false);
  useEffect(() => {
    if (!isStarted.current) void signIn(say);
    isStarted.current = true;
  }, [say]);
  return <LoadingScreen />;
}
