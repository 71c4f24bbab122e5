/*
 * Maps the addresses for watching and for registering; live streams and webinars share one page.
 */
import { Route } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';

/**
 * One loader for both pages: they live in the same module, which the browser loads once.
 */
const webinars = () => import('@/scheduling/registration');
const WebinarPage = lazyScreen(webinars, 'WebinarPage');
const WebinarRegistrationPage = lazyScreen(webinars, 'WebinarRegistrationPage');

/** What people watch without taking part. */
export const viewerRoutes = (
  <>
    <Route path="/livestream/:pin/*" element={<WebinarPage />} />
    <Route path="/webinar/:pin/*" element={<WebinarPage />} />
    <Route path="/webinar_registration/:id/*" element={<WebinarRegistrationPage />} />
  </>
);
