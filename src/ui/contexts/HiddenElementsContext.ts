import { createContext, useContext } from 'react';

export interface HiddenElements {
  /** Numbers of `UI_MAP_IDS`. */
  readonly hiddenElements: readonly number[];
  /** Each part that can be hidden shows its number. */
  readonly showUiMap: boolean;
}

export const HiddenElementsContext = createContext<HiddenElements>({ hiddenElements: [], showUiMap: false });
export const useHiddenElements = () => useContext(HiddenElementsContext);
