import { Logger } from '@/core/errors';
import { FeatureActions, Features } from '@/core/features';
import { Account, AccountActions, AccountServerActions } from '@/session/account';
import { Organization, OrganizationAPI, OrganizationServerActions } from '@/session/organization';
import { Session, SessionActions, SessionAPI } from '@/session/session';
import { Site, SiteActions, SiteServerActions } from '@/session/site';

export const switchDebugLogging = () => Logger.setDebugOutput(Features.enabled('FEATURE_FLAG_DEBUG_LOGGING'));

/** Asks for all that the client can't start without, side by side. The answers reach the stores. */
export function requestInitialData(): void {
  switchDebugLogging();
  void SiteActions.get();
  void OrganizationAPI.get();
  void AccountActions.get();
  void SessionAPI.get();
  void FeatureActions.index();
}

export function resetInitialData(): void {
  AccountServerActions.reset();
  OrganizationServerActions.reset();
  SiteServerActions.reset();
  SessionActions.reset();
  FeatureActions.resetFeatures(false);
}

export const isInitialDataLoaded = (): boolean =>
  Account.isLoaded() && Site.isLoaded() && Organization.loaded() && Session.loaded() && Features.loaded();
