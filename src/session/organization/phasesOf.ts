import { dispatch } from '@/core/dispatcher';
import type { OrganizationRequestType } from './OrganizationStore';

/** Tells the buttons that wait for a request about a company when it starts and when it has ended. */
export const phasesOf = (requestType: OrganizationRequestType) => ({
  starting: () => dispatch({ type: 'ORGANIZATION_API_REQUEST_STARTING', requestType }),
  done: () => dispatch({ type: 'ORGANIZATION_API_REQUEST_DONE', requestType }),
});
