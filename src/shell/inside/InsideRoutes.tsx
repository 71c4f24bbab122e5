import { Route, Routes } from 'react-router';
import { NoSuchPage } from '@/ui/frames/NoSuchPage';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import '@/ui/icon/pageShapes';
import { useVisitor } from '../routes/useVisitor';
import { adminRoutes } from './adminRoutes';
import { dashboardRoutes } from './dashboardRoutes';
import { meetingRoutes } from './meetingRoutes';
import { phoneRoutes } from './phoneRoutes';
import { podcastRoutes } from './podcastRoutes';
import { systemRoutes } from './systemRoutes';
import { viewerRoutes } from './viewerRoutes';

const CompanyChooser = lazyScreen(() => import('../company-chooser/CompanyChooser'), 'CompanyChooser');

/**
 * A component of its own, so that the hook runs when the route is drawn. Where there are no
 * organizations, the chooser isn't rendered and the address counts as unknown.
 */
const CompanyRoute = () => (useVisitor().hasOrganizations ? <CompanyChooser /> : <NoSuchPage />);

/** Every address but those of the sign-in. */
export const InsideRoutes = () => (
  <Routes>
    <Route path="/url/*" element={<CompanyRoute />} />
    {meetingRoutes}
    {dashboardRoutes}
    {viewerRoutes}
    {podcastRoutes}
    {adminRoutes}
    {systemRoutes}
    {phoneRoutes}
    <Route path="*" element={<NoSuchPage />} />
  </Routes>
);
