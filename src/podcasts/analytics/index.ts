export { PodcastAnalytics } from './PodcastAnalytics';
