import { Route } from 'react-router';
import { ForceRoute } from '@/ui/navigation';

/** Pages that are served apart. */
export const systemRoutes = (
  <>
    <Route path="/system/test/*" element={<ForceRoute />} />
    <Route path="/loading/*" element={<ForceRoute />} />
  </>
);
