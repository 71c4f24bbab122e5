import { createContext, useContext } from 'react';

export interface Popout {
  /** The popped-out browser window, once it exists. */
  readonly child?: Window | null;
  /** True for everything that is drawn inside it. */
  readonly isInPopout: boolean;
}

export const PopoutContext = createContext<Popout>({ child: undefined, isInPopout: false });
export const usePopout = () => useContext(PopoutContext);
