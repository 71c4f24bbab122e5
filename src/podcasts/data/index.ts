export { ShowEpisodesChannel, ShowImportChannel } from './channels';
export { countAnew } from './countAnew';
export {
  EpisodeActions,
  PastEpisodeAPI,
  ShowCategoryAPI,
  ShowCategoryStore,
} from './episodes';
export { FollowingShowAPI } from './FollowingShowAPI';
export type * from './Show';
export { ShowAPI } from './ShowAPI';
export { ShowReviewsAPI } from './ShowReviewsAPI';
export { FollowingShowStore, ShowStore } from './ShowStore';
export { ShowUpdatesSubscriber } from './ShowUpdatesSubscriber';
export { countsOf, showEpisodes } from './showEpisodes';
