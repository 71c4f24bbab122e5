import { Navigate, useLocation } from 'react-router';
import { signInPath } from './signInAndReturn';

/** In place of a page that needs an account: the sign-in form, which leads back to it. */
export function SignInFirst() {
  const { pathname, search } = useLocation();
  return <Navigate replace to={signInPath(pathname + search)} />;
}
