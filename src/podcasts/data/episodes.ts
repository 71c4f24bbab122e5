import { ResourceActions, ResourceApi, ResourceListStore, ResourceServerActions } from '@/core/resources';

/** The episodes among which the analytics choose. */
export const EpisodeActions = new ResourceActions(
  new ResourceApi('/episodes', new ResourceServerActions('EPISODES')),
  'EPISODES',
);

/** The episodes that a show's pages change. */
export const PastEpisodeAPI = new ResourceApi('/episodes', new ResourceServerActions('PAST_EPISODES'));

export const ShowCategoryStore = new ResourceListStore('SHOW_CATEGORIES');
export const ShowCategoryAPI = new ResourceApi(
  '/shows/categories',
  new ResourceServerActions('SHOW_CATEGORIES'),
);
