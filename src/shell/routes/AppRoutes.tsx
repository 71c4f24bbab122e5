import { Suspense } from 'react';
import { Route, Routes } from 'react-router';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { adminRoutes } from './adminRoutes';
import { dashboardRoutes } from './dashboardRoutes';
import { meetingRoutes } from './meetingRoutes';
import { NotFoundPage } from './NotFoundPage';
import { podcastRoutes } from './podcastRoutes';
import { signInRoutes } from './signInRoutes';
import { systemRoutes } from './systemRoutes';
import { viewerRoutes } from './viewerRoutes';

/** Which screen an address shows. Each family of routes has a file of its own beside this one. */
export function AppRoutes() {
  return (
    <Suspense fallback={<LoadingScreen />}>
      <Routes>
        {signInRoutes}
        {meetingRoutes}
        {dashboardRoutes}
        {viewerRoutes}
        {podcastRoutes}
        {adminRoutes}
        {systemRoutes}
        <Route path="*" element={<NotFoundPage />} />
      </Routes>
    </Suspense>
  );
}
