/*
 * Starts the work that goes on next to the open screen: notifications, sign-out failures,
 * presence, activity and the watch for releases. Hooks and effects start the first part; the two
 * rendered components do the rest for as long as this one is mounted.
 */
import { useEffect } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { ActivityWatch } from '@/session/activity';
import { CustomerNotifications } from '@/session/customer-notifications';
import { UserPresencePinger } from '@/session/presence';
import { Site } from '@/session/site';
import { useNotificationManager } from '../notifications/useNotificationManager';
import { fetchScreen } from './fetchScreen';
import { watchReleases } from './ReleaseWatch';
import { useSignOutFailure } from './useSignOutFailure';

/** What works beside the screens, whichever is open. Draws nothing. */
export function Companions() {
  useNotificationManager();
  useSignOutFailure();
  const domain = useStore(Site, Site.getDomain);
  // Waits until the site's domain is known, and runs again if the domain changes.
  useEffect(() => {
    if (domain) CustomerNotifications.subscribe();
  }, [domain]);
  // Runs once per mount; a second mount starts no second watch, since watchReleases remembers that
  // it is running. The wanted address is only matched against the patterns of fetchScreen here, so
  // an unknown one fetches nothing.
  useEffect(() => {
    watchReleases();
    // Whoever signs in finds the next screen here already.
    if (RequestHelper.pathMatch(Paths.LOGIN))
      fetchScreen(RequestHelper.getQueryStringValue('redirectTo') ?? Paths.DASHBOARD);
  }, []);
  return (
    <>
      <UserPresencePinger />
      <ActivityWatch />
    </>
  );
}
