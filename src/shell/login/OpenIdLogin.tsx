import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { LocalKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { useReturn } from '../entry/useReturn';

/** Where the provider sends people back to: never with the errors of the time before. */
function landingOf(pathname: string, search: string, redirectTo: string | undefined): string {
  const query = new URLSearchParams(search);
  if (query.get('oauth')) return `/oauth/authorize${search}`;
  query.delete('errors');
  return redirectTo ?? `${pathname}${query.size ? `?${query}` : ''}`;
}

/**
 * Leaves for the company's identity provider at once. When the provider has just sent somebody back with an error,
 * they read it first, and go when they want to.
 */
export function OpenIdLogin({ redirectTo }: { redirectTo: string | undefined }) {
  const { pathname, search } = useLocation();
  const [errors] = useState(() => new URLSearchParams(search).get('errors'));
  const [isLeaving, setLeaving] = useState(!errors);
  useReturn(() => setLeaving(false));
  const leave = () => RequestHelper.goToUrl(Platform.openIdStartUrl(landingOf(pathname, search, redirectTo)));

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as the page opens
  useEffect(() => {
    if (isLeaving) leave();
  }, []);

  if (isLeaving) return <Loading delay={300} />;
  return (
    <div className="stack">
      <Alert open={errors !== null} type="error" message={errors} />
      <Button
        size="large"
        block
        onClick={() => {
          Platform.clearLocalValue(LocalKeys.LOGIN_EMAIL);
          leave();
        }}
      >
        <Text id="login_form.submit_button" />
      </Button>
    </div>
  );
}
