import { Logger } from '@/core/errors';
import { FeatureActions, Features } from '@/core/features';
import { AccountActions, AccountServerActions } from '@/session/account';
import { OrganizationAPI, OrganizationServerActions } from '@/session/organization';
import { SessionActions, SessionAPI } from '@/session/session';
import { SiteActions, SiteServerActions } from '@/session/site';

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

/** Forgets who was here, and where. */
export function resetInitialData(): void {
  AccountServerActions.reset();
  OrganizationServerActions.reset();
  SiteServerActions.reset();
  SessionActions.reset();
  FeatureActions.resetFeatures(false);
}
