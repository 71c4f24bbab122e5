/*
 * Puts the poll panel behind a dynamic import, so that its code is fetched apart from the modules
 * that refer to it.
 */
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';

export const LatePollPanel = late(async () => (await import('./PollPanel')).PollPanel, {
  meanwhile: <Loading centered />,
});
