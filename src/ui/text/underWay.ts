import { createContext } from 'react';

/** Asks for more texts: the promise is kept when they have come. Undefined once all are there. */
export type AskForTexts = () => Promise<void>;

export const TextsUnderWay = createContext<AskForTexts | undefined>(undefined);
