/**
 * All that nobody needs before they have signed in, in one chunk. The sign-in form is there without it; start-check.js
 * asks for it at once at every other address.
 */
export { Companions } from './Companions';
export { fetchScreen } from './fetchScreen';
export { InsideRoutes } from './InsideRoutes';
export const unsupportedBrowser = () => import('../unsupported-browser/UnsupportedBrowserPage');
export { watchReleases } from './ReleaseWatch';
