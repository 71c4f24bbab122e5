import { Route } from 'react-router';
import { NotBuiltYet } from './NotBuiltYet';

const LiveStreamPage = NotBuiltYet;
const WebinarRegistrationPage = NotBuiltYet;

/** What people watch without taking part. */
export const viewerRoutes = (
  <>
    <Route path="/livestream/:pin/*" element={<LiveStreamPage />} />
    <Route path="/webinar/:pin/*" element={<LiveStreamPage />} />
    <Route path="/webinar_registration/:id/*" element={<WebinarRegistrationPage />} />
  </>
);
