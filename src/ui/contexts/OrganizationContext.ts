import { createContext, useContext } from 'react';
import type { OrganizationRecord } from '@/session/organization';

/** The company whose pages are shown. */
export const OrganizationContext = createContext<OrganizationRecord>({});
export const useOrganization = () => useContext(OrganizationContext);
