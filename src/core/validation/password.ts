import type { MessageId } from '@/locales';

const MIN_LENGTH = 8;

const REQUIREMENTS: readonly [message: MessageId, rule: RegExp][] = [
  ['password_complexity.lowercase', /[a-z]/],
  ['password_complexity.uppercase', /[A-Z]/],
  ['password_complexity.number', /[0-9]/],
  ['password_complexity.special', /[^A-Za-z0-9]/],
];

/** A message id, or a lead phrase followed by each requirement that is missing. */
export function validatePassword(password: string | null | undefined): MessageId | MessageId[] | undefined {
  if (!password) return 'validations.passwords.blank';
  if (password.length < MIN_LENGTH) return ['validations.passwords.length', 'password_complexity.length'];
  const missing = REQUIREMENTS.filter(([, rule]) => !rule.test(password)).map(([message]) => message);
  return missing.length ? ['validations.passwords.complexity', ...missing] : undefined;
}
