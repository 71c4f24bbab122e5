/*
 * Without a provider readers get an empty record, so its fields may be missing.
 */
import { createContext, useContext } from 'react';
import type { SiteRecord } from '@/session/site';

/** The brand's site. */
export const SiteContext = createContext<SiteRecord>({});
export const useSite = () => useContext(SiteContext);
