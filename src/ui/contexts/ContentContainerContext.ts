import { createContext, useContext } from 'react';

/** The dashboard's element that scrolls. */
export const ContentContainerContext = createContext<HTMLElement | null>(null);
export const useContentContainer = () => useContext(ContentContainerContext);
