import { useEffect } from 'react';
import { Navigate, Route, useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { useAccount } from '@/ui/contexts';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { oauthPath } from '../root/companyHome';
import { LoginRoutes } from './fetchFirstScreen';
import { useVisitor } from './useVisitor';

const LandingPage = lazyScreen(() => import('../landing/LandingPage'), 'LandingPage');
const ResetPasswordPage = lazyScreen(
  () => import('../reset-password/ResetPasswordPage'),
  'ResetPasswordPage',
);
const SignUpWizard = lazyScreen(() => import('../sign-up/SignUpWizard'), 'SignUpWizard');

/** Open even where people first choose their company. */
const FORMS = ['/login/sign-in', '/login/login', '/login/reset-password'];

function Redirect({ to, keepsQuery = false }: { to: string; keepsQuery?: boolean }) {
  const from = useLocation();
  // A sign-in is on its way already to where the person wanted to go.
  if (RequestHelper.history.location.key !== from.key) return null;
  return <Navigate replace to={{ pathname: to, search: keepsQuery ? from.search : '' }} state={{ from }} />;
}

/** An outside program waits for somebody who is signed in already. */
function Authorize() {
  useEffect(() => RequestHelper.goToUrl(oauthPath() ?? Paths.START), []);
  return <LoadingScreen />;
}

function StartRoute() {
  const { isLoggedIn, hasOrganizations, isAtCompany } = useVisitor();
  if (hasOrganizations && !isLoggedIn && !isAtCompany) return <LandingPage />;
  if (oauthPath()) return <Redirect to={Paths.LOGIN_FORM} keepsQuery />;
  return <Redirect to={isLoggedIn ? Paths.DASHBOARD : Paths.LOGIN} />;
}

/** The account that the link of an invitation is for. */
const invitedAt = (pathname: string) => /^\/login\/create\/(\d+)/.exec(pathname)?.[1];

function LoginRoute() {
  const { isLoggedIn, owesCode, hasOrganizations, isAtCompany, hasOAuthSession } = useVisitor();
  const { id } = useAccount();
  const { pathname } = useLocation();
  const isOAuth = oauthPath() !== undefined;
  // An invitation opens wherever it leads, and beside somebody else's account; once accepted, it leads on.
  const invited = invitedAt(pathname);
  if (invited && invited !== String(id)) return <LoginRoutes otpRequired={owesCode} />;
  if (hasOrganizations && !isLoggedIn && !isAtCompany && !isOAuth && !FORMS.includes(pathname))
    return <LandingPage />;
  if (!isLoggedIn || hasOAuthSession) return <LoginRoutes otpRequired={owesCode} />;
  return isOAuth ? <Authorize /> : <Redirect to={Paths.DASHBOARD} />;
}

export const signInRoutes = (
  <>
    <Route path="/" element={<StartRoute />} />
    <Route path="/login/*" element={<LoginRoute />} />
    <Route path="/reset_password/*" element={<ResetPasswordPage />} />
    <Route path="/sign-up/*" element={<SignUpWizard />} />
  </>
);
