import { createContext, useContext } from 'react';
import type { AccountRecord } from '@/session/account';

/** The signed-in account; empty for a guest. */
export const AccountContext = createContext<AccountRecord>({});
export const useAccount = () => useContext(AccountContext);
