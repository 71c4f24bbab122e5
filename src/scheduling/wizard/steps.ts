import { agenda } from '../steps/agenda/agenda';
import { broadcast } from '../steps/broadcast/broadcast';
import { date } from '../steps/date/date';
import { dialInNumbers } from '../steps/dial-in-numbers/dialInNumbers';
import { participants, waysToAddContacts } from '../steps/participants/participants';
import { poll } from '../steps/poll/poll';
import { recording } from '../steps/recording/recording';
import { recurring } from '../steps/recurring/recurring';
import { registration } from '../steps/registration/registration';
import { security } from '../steps/security/security';
import { speaking } from '../steps/speaking/speaking';
import { summary } from '../steps/summary/summary';
import { webinar } from '../steps/webinar/webinar';
import type { Question, Setting } from './Step';

/** In the order in which they are asked. Each has a folder of its own in "steps/". */
export const questions: readonly Question[] = [date, participants, registration, summary];

/** In the order in which they are listed. */
export const settings: readonly Setting[] = [
  recurring,
  webinar,
  speaking,
  security,
  dialInNumbers,
  recording,
  broadcast,
  poll,
  agenda,
  ...waysToAddContacts,
];
