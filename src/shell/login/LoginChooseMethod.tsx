import { useState } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { useOrganization, useSite } from '@/ui/contexts';
import { Row } from '@/ui/list/Row';
import { Text } from '@/ui/text';
import { signsInByBrowser } from '../entry/signsInByBrowser';

/** The first choice: into one's account, or into somebody's meeting. */
export function LoginChooseMethod() {
  const { info } = useSite();
  const { openid_provider } = useOrganization();
  const [mayJoin, maySignUp] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_JOIN_CONFERENCE'),
    !Features.enabled('FEATURE_FLAG_NO_ACCOUNT_CREATION'),
  ]);
  const [errors, setErrors] = useState(() => RequestHelper.getQueryStringValue('errors'));

  const login = () => {
    if (openid_provider) RequestHelper.goToUrl(Platform.openIdStartUrl('/'));
    else RequestHelper.navigate(`${Paths.LOGIN_FORM}?back=1`);
  };
  const note = () => {
    if (signsInByBrowser(info)) return 'login_choose_method.button.login.description.third_party';
    return maySignUp
      ? 'login_choose_method.button.login.description'
      : 'login_choose_method.button.login.description.no_account_creation';
  };
  return (
    <div>
      <Alert
        open={Boolean(errors)}
        type="error"
        message={errors}
        closable
        onClosed={() => setErrors(undefined)}
      />
      <Row
        icon="sign-in"
        title={<Text id="login_choose_method.button.login.title" />}
        note={<Text id={note()} />}
        onClick={login}
      />
      {mayJoin && (
        <Row
          icon="calendar"
          title={<Text id="login_choose_method.button.access_code.title" />}
          note={<Text id="login_choose_method.button.access_code.description" />}
          to={Paths.LOGIN_ACCESS_CODE}
        />
      )}
    </div>
  );
}
