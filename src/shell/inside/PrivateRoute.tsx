import type { ReactNode } from 'react';
import { useAccount } from '@/ui/contexts';
import { NoSuchPage } from '@/ui/frames/NoSuchPage';
import { SignInFirst } from '@/ui/navigation';
import { useVisitor } from '../routes/useVisitor';

interface Props {
  /** Whose screens these are. */
  roles: readonly string[];
  children: ReactNode;
}

/** Shows its screens to administrators of the right kind. Guests may sign in first, all others are told. */
export function PrivateRoute({ roles, children }: Props) {
  const { isLoggedIn } = useVisitor();
  const { admin_role: role } = useAccount();
  if (!isLoggedIn) return <SignInFirst />;
  if (role && roles.includes(role)) return children;
  return (
    <NoSuchPage heading="error_page.not_allowed.heading" description="error_page.not_allowed.description" />
  );
}
