import { z } from 'zod';
import { plainLine, validateEmail, validateName } from '../../../../src/core/validation';

/** What somebody is called. */
export const PersonName = z
  .string()
  .transform(plainLine)
  .refine((name) => !validateName(name), 'The name is empty, too long or contains special characters.');

export const EmailAddress = z
  .string()
  .trim()
  .refine((email) => email.length <= 255 && !validateEmail(email), 'The email address is invalid.');

/** A moment as it is kept: its form alone lets a second have a million digits. */
export const Moment = z.iso.datetime().max(40);
