/*
 * Answers the requests by which people read, change and delete the account they are signed in to,
 * set its picture and pause its notifications. Both routes that take changes as a plain body end
 * in `change`, which parses them, checks who is asking, applies them through `changingRoom` and
 * then asks for proof of a new address. Those checks come before anything is altered, so a refusal
 * there leaves the account as it was. Deletion ends the account first, then tells the areas if its
 * company has nobody left, and ends the sessions last.
 */
import { isEqual } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { AccountRecord } from '../../../../src/session/account/AccountRecord';
import { formParts } from '../../../ground/formParts';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { owesCode } from '../signIn/oneTimeCode';
import type { Account } from './Account';
import { AccountChanges, changeAccount, namesThePerson } from './accountChanges';
import { pushAccount, pushAvatarError } from './accountChannel';
import { accountDocument, guestOf } from './accountDocument';
import { companyLeaves, endAccount } from './accountEnds';
import { askForProof } from './askForProof';
import { checkUsername } from './checkUsername';
import { Moment } from './fields';
import { checkPassword } from './passwords';
import { keepPicture, removePicture } from './pictures';
import { ownsAddress } from './provedAddress';
import { inPerson, isNeeded, ownerOf, signedIn } from './rights';
import { changingRoom } from './roomChanges';
import { shareOf } from './shareOf';
import { streamingTargets } from './streamingTargets';

const DAY = 24 * 3600;
const PICTURE_FIELD = 'person[image_file]';
const Pause = z.object({ minutes: z.number().min(0).optional(), until: Moment.optional() });
const Username = z.object({ public_username: z.string().trim() });

/** The caller's own account: its record, its changes and its end. `changed` answers a change. */
export function serveAccount(service: Service, changed: (account: Account) => AccountRecord): void {
  const { http, data, sessions } = service;

  http.get('/accounts', ({ session }) => {
    if (session.accountId !== undefined)
      return {
        ...accountDocument(service, signedIn(data, session)),
        ...guestOf(session),
      };
    // Having no account is not an error here: the client gets an empty object, or learns that a
    // code is still owed.
    return owesCode(session) ? { otp_required: true } : {};
  });

  async function change({ session }: FastifyRequest, body: unknown) {
    const account = signedIn(data, session);
    const changes = AccountChanges.parse(body);
    // Changes to who the person is need the owner and the current password; other changes pass
    // without either.
    if (namesThePerson(changes)) {
      ownerOf(data, session);
      await checkKnownPassword(service, account, changes.current_password);
    }
    guardFromOthers(session, account, changes);
    // The terms can't be accepted in another person's name.
    if (changes.gdpr_consent_date && session.administrator) ownerOf(data, session);
    // Read before the change, which alters this same account: afterwards the old address could not
    // be compared any more.
    const { email } = account.person;
    changingRoom(service, account, () => changeAccount(service, touch(account), changes));
    // nobody writes to a thousand strangers by calling each address theirs
    const isMailed =
      account.person.email !== email &&
      !ownsAddress(account) &&
      service.limits.take(`new addresses of account ${account.id}`, 1, 10, DAY);
    // The new address is kept even when no mail goes out. The limit stands last in the condition,
    // so that only a changed address that is not yet proved counts against it.
    if (isMailed) askForProof(service, account);
    return changed(account);
  }

  /** What would leave the account open to whoever uses it in its owner's place, after they may no longer. */
  function guardFromOthers(session: Session, account: Account, changes: AccountChanges): void {
    // A field that was not sent takes the value already held, and so never counts as a change.
    const { otp_enabled = account.otp_enabled, conference_call_settings: settings } = changes;
    if (otp_enabled !== account.otp_enabled) ownerOf(data, session);
    const held = streamingTargets(account.conference_call_settings);
    // Both sides are filled up to the same targets in the same order before they are compared. A
    // client that sends back what it was given, or leaves out a target that was never filled in,
    // is not taken to have changed anything.
    if (settings?.recorder_settings && !isEqual(streamingTargets(settings), held)) inPerson(data, session);
  }

  http.put('/accounts', (request) => change(request, request.body));
  http.put<{ Body: { account?: object } }>('/accounts/update', (request) => {
    // Fields may come inside `account` or beside it. Where both name the same one, the inner wins:
    // `{ language: 'de', account: { language: 'en' } }` sets 'en'.
    const { account, ...rest } = request.body ?? {};
    return change(request, { ...rest, ...account });
  });

  http.post('/accounts/update', async (request) => {
    const account = signedIn(data, request.session);
    for await (const part of formParts(request)) {
      if (part.fieldname !== PICTURE_FIELD) continue;
      // Three outcomes: a kept picture, null when the field came without a file, which removes the
      // picture, and undefined for a file that can't be used.
      const picture =
        part.type === 'file' ? await keepPicture(service, shareOf(account.id), await part.toBuffer()) : null;
      if (picture === undefined) {
        setTimeout(() => pushAvatarError(service, account, 'settings.avatar.unsupported_file'), 300);
        break;
      }
      // The account points to the new picture before the old one is removed, so it never names one
      // that is already gone.
      const old = account.picture;
      touch(account).picture = picture;
      await removePicture(service, old);
      // The answer says that the picture has arrived, this push that it can be seen.
      setTimeout(() => pushAccount(service, account), 300);
    }
    return accountDocument(service, account);
  });

  http.put('/accounts/pause_notification', ({ body, session }) => {
    const account = signedIn(data, session);
    const { minutes, until } = Pause.parse(body);
    // `until` wins over `minutes`, except that 0 minutes ends the pause whatever else was sent.
    // With 30 minutes at 12:00 the pause lasts until 12:30; with neither field it ends now.
    const end = until ?? new Date(Date.now() + (minutes ?? 0) * 60_000).toISOString();
    account.notification_paused_until = minutes === 0 ? null : end;
    return changed(account);
  });

  http.put('/account/validate_public_username', ({ body }) => {
    checkUsername(data, Username.parse(body).public_username);
    return {};
  });

  // A GET that destroys: only the page's token shows that the owner asked for it.
  http.get('/beta/opt_out', async (request, reply) => {
    sessions.checkChange(request);
    const account = ownerOf(data, request.session);
    if (isNeeded(data, account))
      throw new Refusal(
        422,
        'You are the only administrator. Make someone else an administrator before you delete your account.',
      );
    await endAccount(service, account);
    // Looked at only after the account has ended, since until then it would itself count as
    // somebody left in the company.
    const { organization_id } = account;
    if (!data.accounts.some((one) => one.organization_id === organization_id && !one.deleted_at))
      for (const end of companyLeaves.of(service)) end(organization_id);
    sessions.endAll(account.id, request.session);
    sessions.signOut(request, reply);
    return {};
  });
}

/**
 * A missing password is checked like a wrong one. Only a 401 is turned into an error of the form's
 * field; any other refusal, or a failure, goes on unchanged.
 */
async function checkKnownPassword(service: Service, account: Account, password: string | null | undefined) {
  try {
    await checkPassword(service, account, password ?? '');
  } catch (error) {
    // 401 would tell the client that its session has ended.
    if (error instanceof Refusal && error.status === 401)
      throw new Refusal(422, { current_password: ['The current password is not correct.'] });
    throw error;
  }
}
