/*
 * Lists followed shows and sets whether a show is followed.
 */
import { RequestHelper, settle } from '@/core/requests';
import { ResourceApi, ResourceServerActions } from '@/core/resources';

const following = new ResourceApi('/shows/following', new ResourceServerActions('FOLLOWING_SHOWS'));
export const FollowingShowAPI = {
  /** Without a name: one's own. */
  index: (params?: { public_username: string }) => following.index(params),
  // One request both follows and unfollows; encoding keeps the slug a single path segment.
  follow: (slug: string, follow: boolean) =>
    settle(() => RequestHelper.putJSON(`/shows/${encodeURIComponent(slug)}/follow`, { follow })),
};
