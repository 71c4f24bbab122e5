export { hostUrl } from './hostUrl';
export { SiteActions, type SiteChanges } from './SiteActions';
export type * from './SiteRecord';
export { SiteServerActions } from './SiteServerActions';
export { Site, type SiteEvents, SiteStore } from './SiteStore';
