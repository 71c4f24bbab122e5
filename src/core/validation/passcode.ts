import type { MessageId } from '@/locales';

const MAX_LENGTH = 32;

/** The code in a meeting's link: hosts copy the whole address, which may hold other digits. */
const IN_LINK = /\/(?:conf\/call|webinar)\/([\d-]+)/;

/** An access code as people write it, with blanks and dashes or in its link, to its digits. */
export const sanitizePin = (value: unknown): string => {
  const text = String(value ?? '');
  return (IN_LINK.exec(text)?.[1] ?? text).replace(/[^0-9]/g, '');
};

export function validatePasscode(
  passcode: string | null | undefined,
  optional = true,
): MessageId | undefined {
  if (!passcode) return optional ? undefined : 'validations.passcode.empty';
  if (passcode.length > MAX_LENGTH) return 'validations.passcode.length';
  return /^[0-9]+$/.test(passcode) ? undefined : 'validations.passcode.format';
}
