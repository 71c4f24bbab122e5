import { Suspense } from 'react';
import { Route, Routes, useLocation } from 'react-router';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { useNearFocus } from '@/ui/layout/useNearFocus';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';
import { useTimedFlag } from '@/ui/useTimedFlag';
import { adminRoutes } from './adminRoutes';
import { dashboardRoutes } from './dashboardRoutes';
import { meetingRoutes } from './meetingRoutes';
import { NotFoundPage } from './NotFoundPage';
import { phoneRoutes } from './phoneRoutes';
import { podcastRoutes } from './podcastRoutes';
import { signInRoutes } from './signInRoutes';
import { systemRoutes } from './systemRoutes';
import { useNotificationManager } from './useNotificationManager';
import { usePageViews } from './usePageViews';
import { useSignOutFailure } from './useSignOutFailure';
import { viewerRoutes } from './viewerRoutes';

const ScreenVoice = late(async () => (await import('@/ui/layout/ScreenVoice')).ScreenVoice, { failed: null });
const ToastContainer = late(async () => (await import('@/ui/toast')).ToastContainer, { failed: null });

/** Toasts wait for their container, which gives way to the first screen. */
const FIRST_SCREEN_MS = 2000;

/** Which screen an address shows. Each family of routes has a file of its own beside this one. */
export function AppRoutes() {
  const [isBusy] = useTimedFlag(FIRST_SCREEN_MS, true);
  usePageViews();
  useNearFocus();
  useNotificationManager();
  useSignOutFailure();
  return (
    <>
      <Suspense fallback={<LoadingScreen />}>
        <ErrorBoundary place={useLocation().pathname}>
          <Routes>
            {signInRoutes}
            {meetingRoutes}
            {dashboardRoutes}
            {viewerRoutes}
            {podcastRoutes}
            {adminRoutes}
            {systemRoutes}
            {phoneRoutes}
            <Route path="*" element={<NotFoundPage />} />
          </Routes>
        </ErrorBoundary>
      </Suspense>
      <ScreenVoice />
      {!isBusy && <ToastContainer />}
    </>
  );
}
