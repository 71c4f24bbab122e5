import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';
import { askForProof } from './askForProof';
import { ownsAddress } from './provedAddress';
import { findAccount } from './rights';

const DAY = 24 * 3600;
/** How many mails a person may have sent in a day; and how many somebody who could be anybody. */
const SHARES = {
  /** To people who haven't asked for it. */
  invitations: { most: 1000, first: 20 },
  /** To those who were invited already. */
  changes: { most: 5000, first: 100 },
} as const;

const tooMany = (most: number) => new Refusal(403, `You can invite up to ${most} people a day.`);

/** Whose share a session's mails are taken from: whoever uses the account of somebody else writes on their own. */
export const writerOf = ({ data }: Pick<Service, 'data'>, { accountId, administrator, token }: Session) =>
  findAccount(data, (administrator ?? token)?.accountId ?? accountId);

/**
 * Takes so many mails from somebody's share, or refuses them all. To be asked before anything is kept. Whoever hasn't
 * shown yet that they get mails themselves has little, and a mail that shows it.
 */
export function takeMails(
  service: Service,
  writer: Account,
  count: number,
  kind: keyof typeof SHARES = 'invitations',
): void {
  const isKnown = ownsAddress(writer);
  const most = SHARES[kind][isKnown ? 'most' : 'first'];
  if (service.limits.take(`${kind} by account ${writer.id}`, count, most, DAY)) return;
  if (isKnown) throw tooMany(most);
  askForProof(service, writer);
  throw new Refusal(
    403,
    `You can invite up to ${most} people a day until you have confirmed your address. We have sent a link to ${writer.person.email}.`,
  );
}

/** The same for a guest who leads meetings: they are known by where they are, in however many of them. */
export function takeGuestsMails({ limits }: Pick<Service, 'limits'>, ip: string, count: number): void {
  const most = SHARES.invitations.first;
  if (!limits.take(`invitations by guests from ${ip}`, count, most, DAY)) throw tooMany(most);
}
