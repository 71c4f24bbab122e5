export { ShowEpisodesChannel, ShowImportChannel } from './channels';
export {
  EpisodeActions,
  EpisodeStore,
  PastEpisodeAPI,
  PastEpisodeStore,
  ShowCategoryAPI,
  ShowCategoryStore,
  ShowReviewsAPI,
  ShowReviewsStore,
} from './episodes';
export type * from './Show';
export { FollowingShowAPI, ShowAPI } from './ShowAPI';
export { FollowingShowStore, ShowStore } from './ShowStore';
export { ShowUpdatesSubscriber } from './ShowUpdatesSubscriber';
export { countsOf, showEpisodes } from './showEpisodes';
