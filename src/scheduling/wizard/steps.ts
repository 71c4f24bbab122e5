import { date } from '../steps/date/date';
import { participants } from '../steps/participants/participants';
import type { Question, Setting } from './Step';

/** In the order in which they are asked. Each has a folder of its own in "steps/". */
export const questions: readonly Question[] = [date, participants];

/** In the order in which they are listed. */
export const settings: readonly Setting[] = [];
