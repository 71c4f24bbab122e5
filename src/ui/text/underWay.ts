import { createContext } from 'react';

/** A promise that is kept when all tables have come; undefined once they are there. */
export const TextsUnderWay = createContext<Promise<void> | undefined>(undefined);
