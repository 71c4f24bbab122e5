import { createContext } from 'react';

/** Kept when all tables have come; undefined once they are there. */
export const TextsUnderWay = createContext<Promise<void> | undefined>(undefined);
