import { Suspense, useState } from 'react';
import { Route, Routes, useLocation } from 'react-router';
import { LocalKeys, Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { LateDeveloperOptions } from '@/ui/developer-options/LateDeveloperOptions';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { EntryPage } from '../entry/EntryPage';
import { LoginChooseMethod } from './LoginChooseMethod';
import { LoginForm } from './LoginForm';

// What is seldom the first page comes when it is opened.
const pages = () => import('./laterPages');
const AccessCodeForm = lazyScreen(pages, 'AccessCodeForm');
const CreatePasswordForm = lazyScreen(pages, 'CreatePasswordForm');
const NoAccountLink = lazyScreen(pages, 'NoAccountLink');
const NotHere = lazyScreen(pages, 'NotHere');
const OtpForm = lazyScreen(pages, 'OtpForm');
const ResetPasswordRequestForm = lazyScreen(pages, 'ResetPasswordRequestForm');
const SignInByEmailForm = lazyScreen(pages, 'SignInByEmailForm');
const SignUpForm = lazyScreen(pages, 'SignUpForm');

// The support chat draws itself, beside the page and after it.
const SupportChat = late(async () => (await import('../support-chat/SupportChatWidget')).SupportChatWidget, {
  failed: null,
});

/** What is done at an address; everywhere else people sign in. */
const titleOf = (pathname: string): MessageId => {
  if (pathname.startsWith(Paths.LOGIN_SIGN_UP)) return 'sign_up_form.submit_button';
  if (pathname.startsWith('/login/create')) return 'create_password.button';
  if (pathname.startsWith(Paths.LOGIN_RESET_PASSWORD)) return 'reset_password_form.submit_button';
  if (pathname.startsWith(Paths.LOGIN_ACCESS_CODE)) return 'access_code_form.submit_button';
  return 'login_form.submit_button';
};

/** Everything below "/login". `otpRequired`: the password was right, the mailed code is still to come. */
export function LoginRoutes({ otpRequired }: { otpRequired: boolean }) {
  const { pathname } = useLocation();
  const [mayJoin, maySignUp] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_JOIN_CONFERENCE'),
    !Features.enabled('FEATURE_FLAG_NO_ACCOUNT_CREATION'),
  ]);
  // Whoever came from an application, or was looked up by address, gets the form without a detour. What changes
  // later must not swap the page under somebody's hands.
  const [{ isOAuth, isKnown }] = useState(() => ({
    isOAuth: RequestHelper.getQueryStringValue('oauth') !== undefined,
    isKnown: Boolean(Platform.getLocalValue(LocalKeys.LOGIN_EMAIL)),
  }));
  // Mailed links lead to the brand's own name, where strangers see its first company: seldom the one that has invited.
  const isFromMail = pathname.startsWith('/login/create');
  const form = otpRequired ? <OtpForm /> : <LoginForm />;
  return (
    <>
      <EntryPage title={titleOf(pathname)} brand={isFromMail ? 'site' : 'company'}>
        <Suspense fallback={<Loading delay={300} />}>
          <Routes>
            <Route index element={isOAuth || isKnown ? form : <LoginChooseMethod />} />
            <Route path="sign-in/*" element={<SignInByEmailForm />} />
            <Route path="login/*" element={form} />
            {maySignUp && <Route path="sign-up/*" element={<SignUpForm />} />}
            <Route path="create/*" element={<CreatePasswordForm />} />
            <Route path="reset-password/*" element={<ResetPasswordRequestForm />} />
            {mayJoin && <Route path="access-code/*" element={<AccessCodeForm />} />}
            <Route path="*" element={<NotHere />} />
          </Routes>
          {pathname.startsWith('/login/sign-in') && !Platform.isPhoneShell() && <NoAccountLink />}
        </Suspense>
      </EntryPage>
      {!isOAuth && <SupportChat />}
      <LateDeveloperOptions />
    </>
  );
}
