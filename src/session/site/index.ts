export { hostUrl } from './hostUrl';
export { SiteActions } from './SiteActions';
export type * from './SiteRecord';
export { SiteServerActions } from './SiteServerActions';
export { Site } from './SiteStore';
