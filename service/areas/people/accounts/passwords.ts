import { z } from 'zod';
import { validatePassword } from '../../../../src/core/validation';
import { touch } from '../../../ground/Memory';
import { hashPassword, passwordMatches } from '../../../ground/passwords';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import { languageAsked, refusalIn } from '../../../refusals';
import { openAccount } from '../signIn/openAccount';
import { companyAt, linkTo } from '../site/addresses';
import type { Account } from './Account';
import { accountDocument } from './accountDocument';
import { Moment } from './fields';
import { findByEmail, likelyOwners } from './findByEmail';
import { ownsAddress, proveAddress } from './provedAddress';
import { findAccount, ownerOf } from './rights';

type LinkPurpose = 'invitation' | 'reset';
const HOUR = 3600;

export const Password = z
  .string()
  .max(200, 'The password can have up to 200 characters.')
  .refine(
    (value) => !validatePassword(value),
    'The password must have at least 8 characters, with lowercase and uppercase letters, a number and a symbol.',
  );
const NewPassword = z
  .object({ password: Password, password_confirmation: z.string() })
  .refine((body) => body.password === body.password_confirmation, {
    error: 'The passwords do not match.',
    path: ['password_confirmation'],
  });
const LinkBody = z.object({
  id: z.union([z.string(), z.number()]),
  token: z.string(),
  gdpr_consent_date: Moment.nullish(),
});
const OwnPassword = z.object({ current_password: z.string() });
const Email = z.object({ email: z.string() });

/**
 * The link is good until it runs out, or until the password or the address is another one: a mistyped address belongs to
 * somebody else.
 */
const linkContent = ({ tokens }: Service, { id, password_hash = '', person }: Account) =>
  tokens.mac('password', `${id}:${password_hash}:${person.email.toLowerCase()}`);

function passwordLink(service: Service, account: Account, purpose: LinkPurpose, hours: number): string {
  const token = service.tokens.sign(purpose, linkContent(service, account), hours * HOUR);
  const path =
    purpose === 'invitation'
      ? `/login/create/${account.id}?token=${token}`
      : `/reset_password?token=${token}&id=${account.id}`;
  return linkTo(service, path);
}

/** Whose password a link sets: nobody's once it has run out, or was used. */
function ownerOfLink(service: Service, purpose: LinkPurpose, id: unknown, token: unknown) {
  const account = findAccount(service.data, id);
  return account && service.tokens.read(purpose, token) === linkContent(service, account)
    ? account
    : undefined;
}

/** Many keep the welcome mail as their way in. They come to the sign-in form then, not to a form that can't work. */
function leadOnFromUsedLinks(service: Service): void {
  service.http.addHook('onRequest', async ({ method, url, query }, reply) => {
    const [, invited, reset] = /^\/(?:login\/create\/(\d+)|(reset_password))\/?\?/.exec(url) ?? [];
    const { token, id } = query as Record<string, unknown>;
    if (method !== 'GET' || !(invited ?? reset) || !token) return undefined;
    const isGood = invited
      ? ownerOfLink(service, 'invitation', invited, token)
      : ownerOfLink(service, 'reset', id, token);
    return isGood ? undefined : reply.redirect('/login/login?passwordLinkExpired=1', 303);
  });
}

/** Mails a new account's owner the link to a first password. */
export function sendInvitation(service: Service, account: Account): void {
  const words = wordsFor(service, account);
  const link = passwordLink(service, account, 'invitation', 7 * 24);
  service.mailbox.send({
    to: account.person.email,
    subject: words.welcome(service.data.site.display_name),
    text: `${words.hello(account.person.name)}\n\n${words.choosePassword(link)}`,
  });
}

/** Refuses a wrong current password. Somebody who has none yet came in through an identity provider. */
export async function checkPassword({ limits }: Service, account: Account, password: string): Promise<void> {
  if (!account.password_hash) return;
  const tries = `password of account ${account.id}`;
  limits.count(tries, 10, 900);
  if (!(await passwordMatches(password, account.password_hash)))
    throw new Refusal(401, 'The current password is not correct.');
  limits.clear(tries);
}

/** `check` looks whether it may still be set: hashing takes a while, and a link is good once. */
async function setPassword(account: Account, password: string, check = () => {}): Promise<void> {
  const password_hash = await hashPassword(password);
  check();
  // Whatever was written meanwhile, this has to be.
  touch(account).password_hash = password_hash;
  delete account.has_demo_password;
}

export function servePasswords(service: Service): void {
  const { http, data, sessions, mailbox, limits } = service;
  leadOnFromUsedLinks(service);

  for (const [path, purpose] of [
    ['/accounts/create_password', 'invitation'],
    ['/accounts/reset_password', 'reset'],
  ] as const)
    http.put(path, async (request, reply) => {
      const { id, token, gdpr_consent_date } = LinkBody.parse(request.body);
      const findOwner = () => {
        const owner = ownerOfLink(service, purpose, id, token);
        if (owner) return owner;
        throw new Refusal(403, 'This link has expired or was already used. Request a new one.');
      };
      const account = findOwner();
      const { password } = NewPassword.parse(request.body);
      await setPassword(account, password, findOwner);
      // Somebody else may have signed up with this address, and have kept a way in.
      if (!ownsAddress(account, account.organization_id))
        for (const token of account.api_tokens) token.expired_at ??= new Date().toISOString();
      proveAddress(service, account, account.person.email);
      account.gdpr_consent_date = gdpr_consent_date ?? account.gdpr_consent_date;
      sessions.endAll(account.id);
      openAccount(service, request, reply, account);
      return accountDocument(service, account);
    });

  http.put('/accounts/change_password', async ({ body, session }) => {
    const account = ownerOf(data, session);
    await checkPassword(service, account, OwnPassword.parse(body).current_password);
    await setPassword(account, NewPassword.parse(body).password);
    sessions.endAll(account.id, session);
    return accountDocument(service, account);
  });

  http.put('/account/password_change_zeq', (request) => {
    const { body, host, ip } = request;
    const { email } = Email.parse(body);
    limits.count(`reset mails from ${ip}`, 20, HOUR);
    limits.count(`reset mails to ${email.trim().toLowerCase()}`, 5, HOUR);
    const accounts = likelyOwners(findByEmail(data, email));
    // At a company's own address people mean their account there: of two like mails nobody knows whose is whose.
    const company = companyAt(data, host);
    const own = accounts.filter(({ organization_id }) => organization_id === company?.id);
    for (const account of own.length ? own : accounts) {
      const words = wordsFor(service, account);
      const link = passwordLink(service, account, 'reset', 1);
      mailbox.send({
        to: account.person.email,
        subject: words.newPassword,
        text: `${words.hello(account.person.name)}\n\n${words.chooseNewPassword(link)}`,
      });
    }
    // The same words for everybody: they don't tell who has an account.
    const message = 'If an account uses this address, we have sent a link to it.';
    return { message: refusalIn(data, languageAsked(data, request), message) };
  });
}
