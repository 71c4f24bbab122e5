import { z } from 'zod';
import { validateEmailBasic } from '../../../../src/core/validation/email';
import { plainLine } from '../../../../src/core/validation/plainLine';

declare module '../../../ground/area' {
  interface Tables {
    contacts: StoredContact;
  }
}

export interface StoredContact {
  id: number;
  /** The account whose address book it is in; null when the company keeps it for all its hosts. */
  account_id: number | null;
  organization_id?: number | null;
  name: string;
  email: string | null;
  /** Phone numbers are digits alone, with the code of their country. */
  mobile_phone: string | null;
  business_phone?: string | null;
  home_phone?: string | null;
  other_phone?: string | null;
}

const text = z
  .string()
  .trim()
  .nullish()
  .transform((value) => value || null);
const phone = text
  .transform((value) => value?.replace(/\D/g, '') || null)
  .refine((digits) => !digits || digits.length <= 20, 'This is not a phone number.');

/** What people enter about somebody; whoever is called by number alone may have no name. */
export const ContactDetails = z.object({
  name: text
    .transform((value) => plainLine(value ?? ''))
    .refine((name) => name.length <= 255, 'The name is too long.')
    .refine((name) => !/[<>]/.test(name), 'A name can’t contain "<" or ">".'),
  email: text.refine(
    (email) => (email?.length ?? 0) <= 255 && validateEmailBasic(email),
    'This is not an email address.',
  ),
  mobile_phone: phone,
  business_phone: phone,
  home_phone: phone,
  other_phone: phone,
});
export type ContactDetails = z.infer<typeof ContactDetails>;

export const phonesOf = ({
  mobile_phone,
  business_phone,
  home_phone,
  other_phone,
}: Partial<ContactDetails>) =>
  [mobile_phone, business_phone, home_phone, other_phone].filter((number) => number);

/**
 * What somebody is known again by: their address, or a number. Colleagues share the number of their office, so it says
 * who they are only together with a name, or where there is no address.
 */
export function keysOf(one: Partial<ContactDetails>): string[] {
  const { name = '', email } = one;
  const numbers = phonesOf(one).map(String);
  const named = numbers.map((number) => `${number} ${name.toLowerCase()}`);
  return email ? [email.toLowerCase(), ...named] : [...named, ...numbers];
}

/** Whether a contact can be written to or called: one that can't is none. */
export const isReachable = (details: ContactDetails) => Boolean(details.email || phonesOf(details).length);
