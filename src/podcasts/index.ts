export { PodcastAnalytics } from './analytics/PodcastAnalytics';
export { ShowManager } from './manager/ShowManager';
export { ShowPage } from './show/ShowPage';
