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
  .refine((email) => !validateEmail(email), 'The email address is invalid.');
