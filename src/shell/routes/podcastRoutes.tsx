import { Route } from 'react-router';
import { NotBuiltYet } from '@/ui/error/NotBuiltYet';

const PublicShowPage = NotBuiltYet;
const PublicEpisodePage = NotBuiltYet;
const UserProfilePage = NotBuiltYet;

/** What everybody may see of podcasts and their hosts. */
export const podcastRoutes = (
  <>
    <Route path="/show/:slug/*" element={<PublicShowPage />} />
    <Route path="/episode/:id/*" element={<PublicEpisodePage />} />
    <Route path="/user/:name/*" element={<UserProfilePage />} />
  </>
);
