/*
 * Builds the demo's address book: contacts of one account, contacts shared by a whole company, and
 * a group that holds two of them.
 */
import type { StoredContact } from '../areas/talk/addressBook/StoredContact';
import type { StoredGroup } from '../areas/talk/addressBook/serveGroups';

const HANNA = 11;
/**
 * The order matters: the group takes its members from the first two places.
 */
const people: [name: string, email: string | null, mobile_phone: string | null][] = [
  ['Ada Blom', 'ada.blom@papermill.example', '4930555010'],
  ['Elias Stern', 'elias@stern-print.example', null],
  ['Mira Holm', null, '4640555017'],
  ['Noor Visser', 'noor@brightwater.example', '31205550144'],
  ['Tomas Novak', 'tomas@harbour.example', null],
];
/** People whom the studio keeps for all its hosts: those who call in to its meetings. */
const partners: typeof people = [
  ['Elena Marchetti', 'elena@marchetti-moda.example', '442079460881'],
  ['Grace Adeyemi', 'grace@adeyemi-casting.example', '12025550168'],
  ['Print shop Dorner', 'orders@dorner-print.example', '493023125990'],
  ['Sven Holm', 'sven.holm@holm-frames.example', '14155550177'],
];
const STUDIO = 1;
/**
 * Ids go up from here in one run over both lists: 701 to 705 for `people`, 706 to 709 for
 * `partners`.
 */
const FIRST = 701;

/**
 * The place decides the owner: below people.length it is the account, from there on the company,
 * with account_id null.
 */
export const seedContacts = (): StoredContact[] =>
  [...people, ...partners].map(([name, email, mobile_phone], place) => ({
    id: FIRST + place,
    ...(place < people.length ? { account_id: HANNA } : { account_id: null, organization_id: STUDIO }),
    name,
    email,
    mobile_phone,
  }));

export const seedContactGroups = (): StoredGroup[] => [
  { id: 711, account_id: HANNA, name: 'Printers', members: [FIRST, FIRST + 1] },
];
