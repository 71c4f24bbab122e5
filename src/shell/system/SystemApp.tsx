/*
 * Draws the system pages inside a router of their own, once the account and the organization are
 * loaded. The frame asks for both when it appears and follows their stores: one failure leads to
 * the failure page, and until both have arrived there is the loading screen. Only then is a page
 * chosen by its path, and its code is fetched when it is needed.
 */
import { Suspense, useEffect, useState } from 'react';
import { Route, Routes, useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { Organization, OrganizationAPI } from '@/session/organization';
import { ThemeProvider } from '@/ui/contexts/ThemeProvider';
import { LateDeveloperOptions } from '@/ui/developer-options/LateDeveloperOptions';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { UnsupportedBrowserContext } from '@/ui/error/UnsupportedBrowserContext';
import { scrollToTop } from '@/ui/layout/scrolling';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { ForceRoute } from '@/ui/navigation';
import { AppRouter } from '../root/AppRouter';
import { switchDebugLogging } from '../root/initialData';
import { StartFailed } from '../root/StartFailed';
import { SupportChat } from '../support-chat/SupportChat';

const StyleGuide = lazyScreen(() => import('@/ui/style-guide/StyleGuide'), 'StyleGuide');
const ConnectionTestPage = lazyScreen(() => import('@/connection-test'), 'ConnectionTestPage');
const StatusMessagesPage = lazyScreen(() => import('@/meeting/status'), 'StatusMessagesPage');
const UnsupportedBrowserPage = lazyScreen(
  () => import('../unsupported-browser/UnsupportedBrowserPage'),
  'UnsupportedBrowserPage',
);

/** The pages beside the client proper: the connection test, and what its makers look up. */
export function SystemApp() {
  useEffect(switchDebugLogging, []);
  return (
    <AppRouter>
      <SystemFrame />
    </AppRouter>
  );
}

/**
 * A component of its own because `useLocation` works only below the router, which `SystemApp`
 * draws.
 */
function SystemFrame() {
  const { pathname } = useLocation();
  const [hasFailed, setFailed] = useState(false);
  const isAccountLoaded = useStore(Account, Account.isLoaded);
  const isOrganizationLoaded = useStore(Organization, Organization.loaded);

  useEffect(() => {
    const fail = () => setFailed(true);
    // The listeners come before the requests, so that no failure can pass unheard. The two
    // requests run side by side, and one failure of either is enough; nothing here sets
    // `hasFailed` back.
    const ends = [Account.listen('LOAD_ERROR_EVENT', fail), Organization.listen('LOAD_ERROR_EVENT', fail)];
    void AccountActions.get();
    void OrganizationAPI.get();
    return () => {
      for (const end of ends) end();
    };
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new path is read from its top
  useEffect(() => scrollToTop(), [pathname]);

  // Asked before the loading check: a store that failed may never count as loaded, and people
  // would look at the loading screen for ever.
  if (hasFailed) return <StartFailed />;
  if (!isAccountLoaded || !isOrganizationLoaded) return <LoadingScreen />;
  // `Suspense` covers the time in which the code of a chosen page is still on its way. The router
  // picks the closest match and not the first, so the `*` route gets only the paths that no other
  // route takes.
  return (
    <ThemeProvider>
      <UnsupportedBrowserContext value={UnsupportedBrowserPage}>
        <Suspense fallback={<LoadingScreen />}>
          <ErrorBoundary place={pathname}>
            <Routes>
              <Route path="/system/test/*" element={<ConnectionTestPage SupportChat={SupportChat} />} />
              <Route path="/system/styles/*" element={<StyleGuide />} />
              <Route path="/system/messages/*" element={<StatusMessagesPage />} />
              <Route path="/loading/*" element={<LoadingScreen />} />
              <Route path="*" element={<ForceRoute />} />
            </Routes>
          </ErrorBoundary>
        </Suspense>
      </UnsupportedBrowserContext>
      <LateDeveloperOptions />
    </ThemeProvider>
  );
}
