/*
 * Offers signing in and, where a feature flag allows it, joining a meeting by access code. Signing
 * in leaves for the identity provider if the organization has one, and opens the login form
 * otherwise. An error carried by the address is shown above both until it is closed.
 */
import { useState } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { Button, buttonClasses } from '@/ui/button/Button';
import { useOrganization, useSite } from '@/ui/contexts';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { signsInByBrowser } from '../entry/signsInByBrowser';

/** The first choice: into one's account, or into somebody's meeting. */
export function LoginChooseMethod() {
  const { info } = useSite();
  const { openid_provider } = useOrganization();
  // The second flag forbids something, so it is negated: people may sign up as long as it is off.
  const [mayJoin, maySignUp] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_JOIN_CONFERENCE'),
    !Features.enabled('FEATURE_FLAG_NO_ACCOUNT_CREATION'),
  ]);
  // Read from the address once. Closing the alert clears only this state, and later renders don't
  // bring the error back although the address may still hold it.
  const [errors, setErrors] = useState(() => RequestHelper.getQueryStringValue('errors'));

  const login = () => {
    // The provider's page lies outside the app's own routes and needs goToUrl; the form is one of
    // them, so navigate is enough.
    if (openid_provider) RequestHelper.goToUrl(Platform.openIdStartUrl('/'));
    else RequestHelper.navigate(`${Paths.LOGIN_FORM}?back=1`);
  };
  const note = () => {
    // Signing in by browser goes first: its note is shown whether or not people may sign up.
    if (signsInByBrowser(info)) return 'login_choose_method.button.login.description.third_party';
    return maySignUp
      ? 'login_choose_method.button.login.description'
      : 'login_choose_method.button.login.description.no_account_creation';
  };
  return (
    <div className="stack stack--wide">
      <h1 className="unseen">
        <Text id="login_choose_method.button.login.title" />
      </h1>
      <Alert
        open={Boolean(errors)}
        type="error"
        message={errors}
        closable
        onClosed={() => setErrors(undefined)}
      />
      <div className="stack stack--tight">
        <Button size="large" block onClick={login}>
          <Text id="login_choose_method.button.login.title" />
        </Button>
        <p className="small quiet">
          <Text id={note()} />
        </p>
      </div>
      {mayJoin && (
        <div className="stack stack--tight">
          <Link
            to={Paths.LOGIN_ACCESS_CODE}
            className={buttonClasses({ look: 'tertiary', size: 'large', block: true })}
          >
            <Text id="login_choose_method.button.access_code.title" />
          </Link>
          <p className="small quiet">
            <Text id="login_choose_method.button.access_code.description" />
          </p>
        </div>
      )}
    </div>
  );
}
