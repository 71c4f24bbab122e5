import type { MessageId } from '@/locales';

const EMAIL = /^[^\s@]+@(?:[^.]+\.)+[a-z]+$/i;
const EMAIL_CHARACTERS = /^[a-z0-9@.!#$%&'*+\-/=?^_`{|}~]*$/i;

/** Whether a text has the form of an address; which characters it holds is not looked at. */
export const isValidEmail = (text: string | null | undefined): boolean => !!text && EMAIL.test(text);

export const validateEmailBasic = (text: string | null | undefined): boolean =>
  !text || (EMAIL.test(text) && EMAIL_CHARACTERS.test(text));

/** `isPublic` words the answer for the address that everyone sees. */
export function validateEmail(text: string | null | undefined, isPublic = false): MessageId | undefined {
  if (!text?.trim()) return 'validations.users.email_blank';
  if (validateEmailBasic(text)) return undefined;
  return isPublic ? 'validations.users.public_email_invalid' : 'validations.users.email_invalid';
}
