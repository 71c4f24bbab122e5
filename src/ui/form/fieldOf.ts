import type { FormErrorValue } from './FormError';

/** The field that an error is about, by the beginning of its message id. Forms that say more call it otherwise. */
const FIELDS: readonly [beginning: string, ...fieldIds: string[]][] = [
  ['validations.users.name', 'name'],
  ['validations.users.email', 'email'],
  ['validations.users.public_email', 'public-email'],
  ['validations.users.website', 'website'],
  ['settings.your_password.input.error.invalid_current_password', 'currentPassword'],
  ['validations.company.name', 'company', 'name'],
  ['validations.passwords.no_confirmation', 'password-confirm'],
  ['validations.passwords.confirmation', 'password-confirm'],
  ['validations.passwords', 'password'],
  ['validations.passcode', 'shared_passcode'],
  ['validations.phone_number.country_code', 'phone-country'],
  ['validations.phone_number', 'phone-number'],
  ['validations.username', 'public_username'],
  ['sign_up_form.public_username', 'public_username'],
  ['errors.validation.required.subdomain', 'url', 'subdomain'],
  ['errors.verify_pin', 'pin'],
  ['errors.validation.access_code', 'access_code'],
  ['errors.validation.moderator_pin', 'moderator_pin'],
  ['add_user.error.phone_number', 'phone_number'],
  ['validations.contacts.no_name', 'name'],
  ['validations.contacts.invalid_name', 'name'],
  ['validations.contacts.missing_data', 'email'],
  ['validations.contacts.invalid_email', 'email'],
  ['validations.contacts.duplicate_email', 'email'],
  ['errors.contact.create_duplicate', 'email'],
  ['errors.group.no_name', 'name'],
  ['errors.group.long_name', 'name'],
  ['chat_rooms.errors.slug', 'slug'],
  ['past_episodes.error.subject_blank', 'subject'],
  ['sign_up_form.must_accept', 'consent'],
  ['sign_up.password.must_accept', 'consent'],
];

/** Messages that end in their field's name: "errors.validation.required.code". */
const NAMED = /^errors\.validation\.(?:required|invalid|unique)\.(\w+)$/;

/** What the service calls otherwise than the page. */
const NAMES: Record<string, string> = { current_password: 'currentPassword' };

/** The ids that the field of an error may have, the likeliest first; none when it is about the whole form. */
export function fieldsOf(error: FormErrorValue): readonly string[] {
  if (typeof error === 'object' && 'field' in error && error.field)
    return [NAMES[error.field] ?? error.field];
  const first = Array.isArray(error) ? error[0] : error;
  const id = typeof first === 'object' && 'id' in first ? first.id : first;
  if (typeof id !== 'string') return [];
  const [, ...known] = FIELDS.find(([beginning]) => id.startsWith(beginning)) ?? [];
  const named = NAMED.exec(id)?.[1];
  return known.length || !named ? known : [named];
}
