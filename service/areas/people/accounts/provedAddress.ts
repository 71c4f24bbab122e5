import { pathInside } from '../../../../src/core/validation/pathInside';
import { Extensions } from '../../../ground/Extensions';
import { isEmbedded } from '../../../ground/embedding';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';
import { findAccount } from './rights';

declare module './Account' {
  interface Account {
    /**
     * The address that is known to be theirs, by a mail that has reached them, or by the word of an administrator who
     * added them: that counts in their company alone. Anybody can type an address: another one than this is nobody's.
     */
    proved_address: { email: string; by: 'mail' | 'company' } | null;
  }
}

const KEY = 'mailed';
// older releases had a key in their invitations, too: those prove nothing
const PURPOSE = 'address of its reader';
const YEAR = 400 * 24 * 3600;

declare module '../../../ground/Sessions' {
  interface Session {
    /** The address whose mailed link a guest has opened here. */
    mailedTo?: string;
    /** A link has led into this account: whoever sits here may not be the one whose it is. */
    wasLed?: boolean;
  }
}

/** Called when a mail has reached an account's owner: areas add what was waiting for them under their address. */
export const addressProofs = new Extensions<(account: Account) => void>();

/** An address that somebody vouches for. */
export const proved = (email: string, by: 'mail' | 'company') => ({ email: email.toLowerCase(), by });

/** Whether the account's address is known to be theirs, as far as its own company is concerned or all others. */
export const ownsAddress = (
  { person, organization_id, proved_address }: Account,
  company?: number | null,
): boolean =>
  proved_address?.email === person.email.toLowerCase() &&
  (proved_address.by === 'mail' || organization_id === company);

/** A mail to this address has reached whoever owns the account. */
export function proveAddress(service: Service, account: Account, email: string): void {
  if (account.person.email.toLowerCase() !== email.toLowerCase()) return;
  account.proved_address = proved(email, 'mail');
  for (const follow of addressProofs.of(service)) follow(account);
  service.save();
}

/**
 * A mailed link that shows, when somebody opens it, that the mail has reached them. It belongs into mails about the
 * address alone: invitations are handed on, and whoever got one would have the address with it.
 */
export function mailedLink({ tokens }: Pick<Service, 'tokens'>, link: string, email: string): string {
  const url = new URL(link);
  url.searchParams.set(KEY, tokens.sign(PURPOSE, email, YEAR));
  return url.href;
}

/** The way on without what is its reader's alone: people copy addresses for others. */
function withoutKey(path: string): string {
  const url = new URL(`http://localhost${path}`);
  url.searchParams.delete(KEY);
  return pathInside(url.pathname + url.search) ?? '/';
}

export function watchMailedLinks(service: Service): void {
  const { http, data, tokens, sessions } = service;
  http.addHook('onRequest', async (request, reply) => {
    const { query, method, raw, url } = request;
    const { [KEY]: key } = query as Record<string, unknown>;
    if (method !== 'GET' || key === undefined || isEmbedded(raw)) return undefined;
    const email = tokens.read<string>(PURPOSE, key);
    sessions.open(request, reply);
    const { session } = request;
    const account = findAccount(data, session.accountId);
    // Nobody proves anything in another person's name.
    const isOwner = !session.administrator && !session.token && !session.wasLed;
    if (email && !account) session.mailedTo = email;
    else if (email && account && isOwner) proveAddress(service, account, email);
    service.save();
    return reply.redirect(withoutKey(url), 303);
  });
}

/**
 * Counts a mailed link that was opened here before its reader signed in. Only where they have typed who they are: a link
 * may lead into the account of somebody else, who would like to have this address.
 */
export function proveByEarlierLink(service: Service, session: Session, account: Account): void {
  if (session.mailedTo) proveAddress(service, account, session.mailedTo);
  delete session.mailedTo;
}
