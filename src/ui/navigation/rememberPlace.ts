import { RequestHelper } from '@/core/requests';

/**
 * For what leads on once the service has answered: whoever has gone elsewhere meanwhile stays there.
 *
 *   const isStillHere = rememberPlace();
 *   const { error } = await save();
 *   if (!error && isStillHere()) navigate(list);
 */
export function rememberPlace(): () => boolean {
  const { history } = RequestHelper;
  const { pathname } = history.location;
  return () => history.location.pathname === pathname;
}
