/*
 * Checks contact details before they are sent and answers with the id of a message, or undefined
 * if nothing is wrong.
 */
import { validateEmailBasic } from '@/core/validation';
import type { MessageId } from '@/locales';
import { type ContactDetails, phoneOf } from './Contact';
import { ContactStore } from './ContactStore';

/** What is wrong with the details of a contact; the first fault counts. */
export function validateContact(contact: ContactDetails): MessageId | undefined {
  const { name, email } = contact;
  if (!name) return 'validations.contacts.no_name';
  // Either an email address or a phone number is enough.
  if (!email && !phoneOf(contact)) return 'validations.contacts.missing_data';
  if (/[<>]/.test(name)) return 'validations.contacts.invalid_name';
  if (email && !validateEmailBasic(email)) return 'validations.contacts.invalid_email';
  return undefined;
}

/**
 * Meant for creation alone, and before the contact enters the store: afterwards it would be found
 * as its own duplicate. Updates use `validateContact` for the same reason.
 */
export function validateNewContact(contact: ContactDetails): MessageId | undefined {
  const fault = validateContact(contact);
  if (fault) return fault;
  const { email, business_phone, mobile_phone, home_phone, other_phone } = contact;
  if (ContactStore.findByEmail(email)) return 'validations.contacts.duplicate_email';
  if (ContactStore.findByPhone(business_phone, mobile_phone, home_phone, other_phone))
    return 'validations.contacts.duplicate_phone';
  return undefined;
}
