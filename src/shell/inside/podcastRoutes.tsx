/*
 * Maps the public pages of shows, episodes, browsing and profiles to lazy screens. No route here
 * asks for a sign-in, and the group goes into InsideRoutes as it stands.
 */
import { Route } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';

/**
 * One loader for the four screens: they share a module, so opening one brings the code of the
 * others along.
 */
const load = () => import('@/podcasts/public');
const PublicShowPage = lazyScreen(load, 'PublicShowPage');
const PublicEpisodePage = lazyScreen(load, 'PublicEpisodePage');
const BrowsePage = lazyScreen(load, 'BrowsePage');
const UserProfilePage = lazyScreen(load, 'UserProfilePage');

/** What everybody may see of podcasts and their hosts. */
export const podcastRoutes = (
  <>
    <Route path="/show/:slug/*" element={<PublicShowPage />} />
    <Route path="/episode/:id/*" element={<PublicEpisodePage />} />
    <Route path="/browse/:place?" element={<BrowsePage />} />
    <Route path="/user/:name/*" element={<UserProfilePage />} />
  </>
);
