export type * from './SiteRecord';
export { Site, type SiteEvents, SiteStore } from './SiteStore';
