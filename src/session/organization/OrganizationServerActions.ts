/*
 * Wraps the answers about the current company in actions, which OrganizationStore handles. A
 * received and an updated record both replace the held one, but for the second the store's handler
 * also emits `UPDATE`.
 */
import { dispatch } from '@/core/dispatcher';
import type { OrganizationRecord } from './OrganizationRecord';

/** What the service's answers about the current company become. */
export const OrganizationServerActions = Object.freeze({
  receiveOrganization: (organization: OrganizationRecord) =>
    dispatch({ type: 'RECEIVE_ORGANIZATION', organization }),
  receiveOrganizationError: (error: string) => dispatch({ type: 'RECEIVE_ORGANIZATION_ERROR', error }),
  updateOrganization: (organization: OrganizationRecord) =>
    dispatch({ type: 'UPDATE_ORGANIZATION', organization }),
  updateOrganizationError: (error: string) => dispatch({ type: 'UPDATE_ORGANIZATION_ERROR', error }),
  reset: () => dispatch({ type: 'ORGANIZATION_RESET' }),
});
