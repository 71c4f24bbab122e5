import { createContext, useContext } from 'react';

export interface Popout {
  /** The popped-out browser window, once it exists. */
  readonly child?: Window | null;
  /** True for everything that is drawn inside it. */
  readonly isInPopout: boolean;
}

export const PopoutContext = createContext<Popout>({ child: undefined, isInPopout: false });
export const usePopout = () => useContext(PopoutContext);

/** The window in which the caller is drawn: its keys and sizes are those that count. */
export function useOwnWindow(): Window & typeof globalThis {
  const { child, isInPopout } = usePopout();
  return (isInPopout && (child as Window & typeof globalThis)) || window;
}
