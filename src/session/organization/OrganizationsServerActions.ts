/*
 * Adds the address proposals and checks to the actions that every listed resource has, and
 * registers companies as such a resource. The type declarations below are what lets `dispatch` and
 * the generic resource classes accept these names.
 */
import { dispatch } from '@/core/dispatcher';
import { ResourceServerActions } from '@/core/resources';
import type { OrganizationRecord } from './OrganizationRecord';

/** Whether a company can have this address, and the service's reason when not. */
export interface SubdomainValidity {
  /** What was asked about. */
  readonly subdomain: string;
  readonly subdomain_available: boolean;
  readonly invalid_reason?: string | null;
}

/**
 * This entry ties the name "ORGANIZATIONS" to its record type; the API, actions and store classes
 * for companies take that name as their type argument.
 */
declare module '@/core/resources' {
  interface ListResources {
    ORGANIZATIONS: OrganizationRecord;
  }
}
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    GENERATE_SUBDOMAIN: { subdomain: string };
    GENERATE_SUBDOMAIN_ERROR: { error: string };
    SUBDOMAIN_VALIDITY: SubdomainValidity;
    SUBDOMAIN_VALIDITY_ERROR: { error: string };
  }
}

/** What the service's answers about companies become. */
class CompanyServerActions extends ResourceServerActions<'ORGANIZATIONS'> {
  generateSubdomain = (subdomain: string) => dispatch({ type: 'GENERATE_SUBDOMAIN', subdomain });
  generateSubdomainError = (error: string) => dispatch({ type: 'GENERATE_SUBDOMAIN_ERROR', error });
  /**
   * The verdict's fields are spread beside `type`, so a listener reads `action.subdomain`
   * directly. It can tell from that which address the verdict is about.
   */
  checkSubdomainValidity = (validity: SubdomainValidity) =>
    dispatch({ type: 'SUBDOMAIN_VALIDITY', ...validity });
  checkSubdomainValidityError = (error: string) => dispatch({ type: 'SUBDOMAIN_VALIDITY_ERROR', error });
}

export const OrganizationsServerActions = new CompanyServerActions('ORGANIZATIONS');
