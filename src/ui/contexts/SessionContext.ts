import { createContext, useContext } from 'react';
import type { SessionRecord } from '@/session/session';

/** The browser's session with the service. */
export const SessionContext = createContext<SessionRecord>({});
export const useSession = () => useContext(SessionContext);
