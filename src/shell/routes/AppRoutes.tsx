import { Suspense } from 'react';
import { Route, Routes, useLocation } from 'react-router';
import { page } from '@/core/platform';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';
import { useTimedFlag } from '@/ui/useTimedFlag';
import { GuestDoor, InsideRoutes } from './fetchFirstScreen';
import { signInRoutes } from './signInRoutes';
import { usePageViews } from './usePageViews';

const ScreenVoice = late(async () => (await import('@/ui/layout/ScreenVoice')).ScreenVoice, { failed: null });
const ToastContainer = late(async () => (await import('@/ui/toast/ToastContainer')).ToastContainer, {
  failed: null,
});

/** Toasts wait for their container, which gives way to the first screen. */
const FIRST_SCREEN_MS = 2000;

/** Where the start page has asked for a meeting, its guests are asked for their name before the room is there. */
const Inside = page.earlyAnswer
  ? () => (
      <GuestDoor>
        <InsideRoutes />
      </GuestDoor>
    )
  : InsideRoutes;

/** The screen for each address: the sign-in's are here, all others come with `inside`. */
export function AppRoutes() {
  const [isBusy] = useTimedFlag(FIRST_SCREEN_MS, true);
  usePageViews();
  return (
    <>
      <Suspense fallback={<LoadingScreen />}>
        <ErrorBoundary place={useLocation().pathname}>
          <Routes>
            {signInRoutes}
            <Route path="*" element={<Inside />} />
          </Routes>
        </ErrorBoundary>
      </Suspense>
      <ScreenVoice />
      {!isBusy && <ToastContainer />}
    </>
  );
}
