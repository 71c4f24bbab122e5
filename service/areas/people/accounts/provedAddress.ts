import { Extensions } from '../../../ground/Extensions';
import { isEmbedded } from '../../../ground/embedding';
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

const YEAR = 400 * 24 * 3600;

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

/** A mailed link that shows, when somebody opens it, that the mail has reached them. */
export function mailedLink({ tokens }: Pick<Service, 'tokens'>, link: string, email: string): string {
  const url = new URL(link);
  url.searchParams.set('mailed', tokens.sign('mailed', email, YEAR));
  return url.href;
}

export function watchMailedLinks(service: Service): void {
  const { http, data, tokens } = service;
  http.addHook('onRequest', async ({ query, session, method, raw }) => {
    const { mailed } = query as Record<string, unknown>;
    if (method !== 'GET' || mailed === undefined || isEmbedded(raw)) return;
    // Nobody proves anything in another person's name.
    const isOwner = !session.administrator && !session.token;
    const account = isOwner ? findAccount(data, session.accountId) : undefined;
    const email = tokens.read<string>('mailed', mailed);
    if (account && email) proveAddress(service, account, email);
  });
}
