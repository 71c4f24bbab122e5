/*
 * Keeps an account's named groups of contacts and serves them without the owner's id. What comes
 * in is parsed, cut down to contacts in the account's address book, and stored as a list of ids. A
 * change can also say which members its form began with; then it is merged with the stored list
 * instead of replacing it.
 */
import { z } from 'zod';
import { mergeLists } from '../../../ground/mergeLists';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { signedIn } from '../../people/accounts/rights';
import { contactsOf } from './contactsOf';

declare module '../../../ground/area' {
  interface Tables {
    contact_groups: StoredGroup;
  }
}

export interface StoredGroup {
  id: number;
  account_id: number;
  name: string;
  /** Ids of contacts. */
  members: number[];
}

/**
 * Empty text is an empty list. Broken JSON becomes undefined, which Members then refuses like
 * other wrong input, instead of a SyntaxError escaping from the transform.
 */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text || '[]');
  } catch {
    return undefined;
  }
}
const Members = z.array(z.object({ id: z.number() })).max(10_000);
const Group = z.object({
  name: z.string().trim().min(1).max(255),
  // a changed group's members come as a text
  group_data: z.union([Members, z.string().transform(parsed).pipe(Members)]),
});
/** The members that stood in the form when it was opened, perhaps on another device. */
const Known = z.object({ known_members: z.array(z.number()).max(10_000).optional() });
const MOST_GROUPS = 200;
type ById = { Params: { id: string } };

const document = ({ account_id: _, ...group }: StoredGroup) => group;

export function serveGroups(service: Service): void {
  const { http, data, newId, tables } = service;
  const { contact_groups: groups } = tables;

  function own({ id: account_id }: Account, id: unknown): StoredGroup {
    const group = groups.last({ id: Number(id), account_id });
    if (!group) throw new Refusal(404, 'This group does not exist.');
    return group;
  }
  function checked(account: Account, body: unknown, held?: StoredGroup) {
    // A change without a name keeps the held one; a new group without one is refused. Members have
    // no such default and must be sent each time.
    const { name, group_data } = Group.parse({ name: held?.name, ...Object(body) });
    const known = new Set(contactsOf(service, account).map(({ id }) => id));
    // If 5, 5 and 9 are sent and 9 is not in the address book, [5] is stored. Unknown ids are
    // dropped without an error.
    return { name, members: [...new Set(group_data.map(({ id }) => id))].filter((id) => known.has(id)) };
  }

  http.get('/group/', ({ session }) => groups.find({ account_id: signedIn(data, session).id }).map(document));
  http.post('/group/', ({ session, body }) => {
    const account = signedIn(data, session);
    // With 199 groups one more fits; with 200 the next is refused.
    if (groups.count({ account_id: account.id }) >= MOST_GROUPS)
      throw new Refusal(422, `There is room for ${MOST_GROUPS} groups.`);
    return document(groups.put({ id: newId(), account_id: account.id, ...checked(account, body) }));
  });
  http.put<ById>('/group/:id', ({ session, body, params }) => {
    const account = signedIn(data, session);
    const group = own(account, params.id);
    const { known_members } = Known.parse(body);
    const { name, members: wanted } = checked(account, body, group);
    // Without `known_members` the sent list replaces the stored one whole, also what another
    // device added meanwhile.
    const members = known_members ? mergeLists(group.members, wanted, known_members) : wanted;
    return { address_book_group: document(groups.put({ ...group, name, members })) };
  });
  http.delete<ById>('/group/:id', ({ session, params }) => {
    groups.remove({ id: own(signedIn(data, session), params.id).id });
    return {};
  });
}
