/*
 * Links `Tabs` with each `Tab`; outside a strip, choosing does nothing.
 */
import { createContext } from 'react';

export const TabsContext = createContext<{ current: string | undefined; select: (name: string) => void }>({
  current: undefined,
  select: () => {},
});
