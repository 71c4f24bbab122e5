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
  /** Mails to people who haven't asked for them. */
  invitations: { most: 1000, first: 20 },
  /** Mails to guests who are invited already, or have registered for a webinar: anybody can do that in their name. */
  changes: { most: 20_000, first: 100 },
  /** Mails to people who register for a webinar: strangers use this up, and nothing that its host needs. */
  seats: { most: 20_000, first: 100 },
} as const;

const tooMany = (most: number) => new Refusal(403, `You can invite up to ${most} people a day.`);

/** Whose share a session's mails are taken from: whoever uses the account of somebody else writes on their own. */
export const writerOf = ({ data }: Pick<Service, 'data'>, { accountId, administrator, token }: Session) =>
  findAccount(data, (administrator ?? token)?.accountId ?? accountId);

const hasMails = (
  { limits }: Pick<Service, 'limits'>,
  writer: Account,
  count: number,
  kind: keyof typeof SHARES,
) =>
  limits.take(
    `${kind} by account ${writer.id}`,
    count,
    SHARES[kind][ownsAddress(writer) ? 'most' : 'first'],
    DAY,
  );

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
  if (hasMails(service, writer, count, kind)) return;
  const { most: mostOfAll, first: most } = SHARES[kind];
  if (ownsAddress(writer)) throw tooMany(mostOfAll);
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

/** The same for a mail that a stranger asks for, in the name of a host: of whom they learn nothing here. */
export function takeStrangersMail(service: Service, host: Account): void {
  if (hasMails(service, host, 1, 'seats')) return;
  if (!ownsAddress(host)) askForProof(service, host);
  throw new Refusal(429, 'Too many attempts, please try again later.');
}

/** How many mails a day go to an address that somebody may have only typed: its owner never asked for them. */
const TO_ANYBODY = 20;

/** Whether somebody gets one more mail about their own meetings. */
export const getsMail = ({ limits }: Pick<Service, 'limits'>, reader: Account): boolean =>
  ownsAddress(reader) || limits.take(`mails to ${reader.person.email.toLowerCase()}`, 1, TO_ANYBODY, DAY);
