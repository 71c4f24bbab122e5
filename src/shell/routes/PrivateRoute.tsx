import type { ReactNode } from 'react';
import { Navigate, useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useAccount } from '@/ui/contexts';
import { NoScreen } from './NoScreen';
import { useVisitor } from './useVisitor';

interface Props {
  /** Whose screens these are. */
  roles: readonly string[];
  children: ReactNode;
}

/** Shows its screens to administrators of the right kind. Guests may sign in first, all others are told. */
export function PrivateRoute({ roles, children }: Props) {
  const { isLoggedIn } = useVisitor();
  const { admin_role: role } = useAccount();
  const { pathname, search } = useLocation();
  if (!isLoggedIn) {
    const query = new URLSearchParams({ redirectTo: pathname + search, sessionExpired: 'true' });
    return <Navigate replace to={`${Paths.LOGIN_FORM}?${query}`} />;
  }
  if (role && roles.includes(role)) return children;
  return (
    <NoScreen heading="error_page.not_allowed.heading" description="error_page.not_allowed.description" />
  );
}
