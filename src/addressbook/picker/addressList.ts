import addresses from 'email-addresses';
import { validateEmailBasic } from '@/core/validation';

export interface Mailbox {
  readonly name: string;
  readonly address: string;
}

/** Lists are separated by line breaks in tables and by semicolons in other programs. */
const separated = (text: string) =>
  text
    .trim()
    .replace(/\s*[;\r\n\t]+\s*/g, ',')
    .replace(/^[,\s]+|[,\s]+$/g, '')
    .replace(/,{2,}/g, ',');

/** The people of a text such as "Ann Lee <ann@x.com>, bob@y.com"; nothing unless each of them has a valid address. */
export function readAddresses(text: string): readonly Mailbox[] | undefined {
  const input = separated(text);
  // A list without an address is none: this saves the work at most keys.
  if (!input.includes('@')) return undefined;
  const people = (addresses.parseAddressList({ input, rfc6532: true }) ?? []).flatMap((entry) =>
    entry.type === 'group' ? entry.addresses : entry,
  );
  if (!people.length || !people.every(({ address }) => validateEmailBasic(address))) return undefined;
  return people.map(({ name, address }) => ({ name: name?.trim() || address, address }));
}
