import { dispatch } from '@/core/dispatcher';
import type { OrganizationRequestType } from './OrganizationStore';

/** Tells the buttons that wait for a request about a company when it starts and when it has ended. */
export async function inPhases(
  requestType: OrganizationRequestType,
  work: () => Promise<void>,
): Promise<void> {
  dispatch({ type: 'ORGANIZATION_API_REQUEST_STARTING', requestType });
  try {
    await work();
  } finally {
    dispatch({ type: 'ORGANIZATION_API_REQUEST_DONE', requestType });
  }
}
