export { ShowEpisodesChannel, ShowImportChannel } from './channels';
export { countAnew } from './countAnew';
export {
  EpisodeActions,
  PastEpisodeAPI,
  ShowCategoryAPI,
  ShowCategoryStore,
  ShowReviewsAPI,
} from './episodes';
export type * from './Show';
export { FollowingShowAPI, ShowAPI } from './ShowAPI';
export { FollowingShowStore, ShowStore } from './ShowStore';
export { ShowUpdatesSubscriber } from './ShowUpdatesSubscriber';
export { countsOf, showEpisodes } from './showEpisodes';
