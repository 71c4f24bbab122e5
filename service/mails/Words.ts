/*
 * Derives from the English texts the shape that translations must have.
 */
import type { en } from './en';

export type Words = typeof en;
