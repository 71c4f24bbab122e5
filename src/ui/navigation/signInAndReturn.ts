import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** The sign-in form, which leads on to `place`. */
export const signInPath = (place: string) =>
  `${Paths.LOGIN_FORM}?${new URLSearchParams({ redirectTo: place })}`;

/** The form for a new account, which leads on to `place`. */
export const signUpPath = (place: string) =>
  `${Paths.LOGIN_SIGN_UP}?${new URLSearchParams({ redirectTo: place })}`;

/** Signs in elsewhere and comes back to this page; a company's own sign-in service takes the place of the form. */
export function signInAndReturn(openidProvider?: string | null): void {
  const { pathname, search } = RequestHelper.history.location;
  const here = pathname + search;
  if (openidProvider) RequestHelper.goToUrl(Platform.openIdStartUrl(here));
  else RequestHelper.navigate(signInPath(here));
}
