import type { Contact } from './Contact';

/** The texts by which a contact is found, worked out once: a list of thousands is searched while people type. */
const found = new WeakMap<Contact, readonly string[]>();
function textsOf(contact: Contact): readonly string[] {
  let texts = found.get(contact);
  if (!texts) {
    const { name, email, username } = contact;
    texts = [name, email, username].flatMap((text) => (text ? text.toLowerCase() : []));
    found.set(contact, texts);
  }
  return texts;
}

/** First those with a name, address or user name that begins with the text, then those that hold it. */
export function searchContacts(contacts: readonly Contact[], text?: string | null): readonly Contact[] {
  if (!text) return contacts;
  const wanted = text.toLowerCase();
  const first: Contact[] = [];
  const second: Contact[] = [];
  for (const contact of contacts) {
    const texts = textsOf(contact);
    if (texts.some((one) => one.startsWith(wanted))) first.push(contact);
    else if (texts.some((one) => one.includes(wanted))) second.push(contact);
  }
  return [...first, ...second];
}
