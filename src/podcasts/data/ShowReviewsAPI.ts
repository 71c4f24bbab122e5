/*
 * Requests for show reviews, reported under the SHOW_REVIEWS resource.
 */
import { ResourceApi, ResourceServerActions } from '@/core/resources';

export const ShowReviewsAPI = new ResourceApi('/show_reviews', new ResourceServerActions('SHOW_REVIEWS'));
