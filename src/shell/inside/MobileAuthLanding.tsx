import { useEffect, useRef, useState } from 'react';
import { Paths } from '@/core/constants';
import { QueryString, RequestHelper, refusalText } from '@/core/requests';
import { pathInside } from '@/core/validation/pathInside';
import { Account, AccountActions } from '@/session/account';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { ConfirmModal } from '@/ui/modal';
import { type Say, Text, useMessage } from '@/ui/text';

const KEYS = ['loginTokenPublicKey', 'onetimeToken', 'redirectUrl', 'hostId', 'rememberMe'] as const;

const loginWith = (error: string) => `${Paths.LOGIN}?errors=${encodeURIComponent(error)}`;

/** Whoever made the link chose where it leads: a place of this service, or else the start. */
const safePlace = (url: string) => pathInside(url) ?? (RequestHelper.isServiceUrl(url) ? url : Paths.START);

const isOwnAccount = (hostId: string | undefined) =>
  !Account.isGuest() && String(Account.get('id')) === hostId;

/**
 * Whoever works in an account of their own must not find themselves in another one after a click: what they write there
 * is read by others.
 */
function opensAnotherAccount(): boolean {
  const { hostId } = QueryString.parseAndRemove(RequestHelper.history.location, KEYS);
  return !Account.isGuest() && !isOwnAccount(hostId);
}

/** Whoever stays who they are still comes to the meeting that the link leads to, or whatever else it shows. */
function stay(): void {
  const { history } = RequestHelper;
  const { redirectUrl = Paths.START } = QueryString.parseAndRemove(history.location, KEYS, history);
  RequestHelper.goToUrl(safePlace(redirectUrl));
}

async function signIn(say: Say): Promise<void> {
  const { history } = RequestHelper;
  const { redirectUrl, ...login } = QueryString.parseAndRemove(history.location, KEYS, history);
  const hasToken = login.loginTokenPublicKey || login.onetimeToken;
  if (!hasToken || !redirectUrl || !login.hostId)
    return RequestHelper.navigate(loginWith(say('login_page.missing_sso_params')));
  if (isOwnAccount(login.hostId)) return RequestHelper.goToUrl(safePlace(redirectUrl));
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
  const [isAsked, setAsked] = useState(opensAnotherAccount);
  const isStarted = useRef(false);
  useEffect(() => {
    if (isAsked || isStarted.current) return;
    isStarted.current = true;
    void signIn(say);
  }, [isAsked, say]);
  if (!isAsked) return <LoadingScreen />;
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="switch_account.title" />}
      cancel={<Text id="switch_account.stay" />}
      onCancel={() => {
        if (!isStarted.current) stay();
        isStarted.current = true;
      }}
      confirm={<Text id="switch_account.switch" />}
      onConfirm={() => setAsked(false)}
    >
      <Text id="switch_account.body" values={{ name: Account.getPersonName() ?? '' }} />
    </ConfirmModal>
  );
}
