import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';

export const text = (most: number) => z.string().trim().max(most);
/** What others read in one line: nothing in it hides, or turns the letters around. */
export const line = (most: number) => z.string().max(most).transform(plainLine);
export const title = (most: number, missing: string) => line(most).pipe(z.string().min(1, missing));
