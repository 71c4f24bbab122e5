/*
 * Turns the course of a request about the brand into actions for the Site store. SiteActions
 * passes these to settle() for a request's start, success, failure and end.
 */
import { dispatch } from '@/core/dispatcher';
import type { SiteRecord } from './SiteRecord';
import type { SiteRequestType } from './SiteStore';

/** What the service's answers about the brand become. */
export const SiteServerActions = Object.freeze({
  requestStarting: (requestType: SiteRequestType) => dispatch({ type: 'SITE_REQUEST_STARTING', requestType }),
  requestDone: (requestType: SiteRequestType) => dispatch({ type: 'SITE_REQUEST_DONE', requestType }),
  // Marks the brand as loaded, which updateSite doesn't; that one makes the store emit UPDATE
  // instead.
  receiveSite: (site: SiteRecord) => dispatch({ type: 'RECEIVE_SITE', site }),
  receiveSiteError: (error: string) => dispatch({ type: 'RECEIVE_SITE_ERROR', error }),
  updateSite: (site: SiteRecord) => dispatch({ type: 'UPDATE_SITE', site }),
  updateSiteError: (error: string) => dispatch({ type: 'UPDATE_SITE_ERROR', error }),
  reset: () => dispatch({ type: 'SITE_RESET' }),
});
