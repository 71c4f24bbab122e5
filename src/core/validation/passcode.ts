import type { MessageId } from '@/locales';

const MAX_LENGTH = 32;

/** An access code as people write it, with blanks and dashes, to its digits. */
export const sanitizePin = (value: unknown): string => String(value ?? '').replace(/[^0-9]/g, '');

export function validatePasscode(
  passcode: string | null | undefined,
  optional = true,
): MessageId | undefined {
  if (!passcode) return optional ? undefined : 'validations.passcode.empty';
  if (passcode.length > MAX_LENGTH) return 'validations.passcode.length';
  return /^[0-9]+$/.test(passcode) ? undefined : 'validations.passcode.format';
}
