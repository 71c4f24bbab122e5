import type { MessageId } from '@/locales';

/** What a password must be made of, each with the words for it. */
export const PASSWORD_RULES: readonly (readonly [message: MessageId, rule: RegExp])[] = [
  ['password_complexity.length', /.{8}/s],
  ['password_complexity.lowercase', /[a-z]/],
  ['password_complexity.uppercase', /[A-Z]/],
  ['password_complexity.number', /[0-9]/],
  ['password_complexity.special', /[^A-Za-z0-9]/],
];

/** A message id, or a lead phrase followed by each requirement that is missing; the length comes first, alone. */
export function validatePassword(password: string | null | undefined): MessageId | MessageId[] | undefined {
  if (!password) return 'validations.passwords.blank';
  const missing = PASSWORD_RULES.filter(([, rule]) => !rule.test(password)).map(([message]) => message);
  if (missing[0] === 'password_complexity.length') return ['validations.passwords.length', missing[0]];
  return missing.length ? ['validations.passwords.complexity', ...missing] : undefined;
}
