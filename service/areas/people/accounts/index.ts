import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import demo from '../../../demo/seed.json';
import { seedAccounts } from '../../../demo/seedAccounts';
import { defineArea } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import { hashPasswordNow } from '../../../ground/passwords';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { owesCode } from '../signIn/oneTimeCode';
import type { Account } from './Account';
import { newAccessCode, newModeratorPin } from './accessCodes';
import { AccountChanges, changeAccount, namesThePerson } from './accountChanges';
import { openAccountChannel, pushAccount, pushAvatarError } from './accountChannel';
import { accountDocument } from './accountDocument';
import { companyLeaves, endAccount } from './accountEnds';
import { checkUsername } from './checkUsername';
import { isPersonal } from './DialInNumber';
import { checkPassword, servePasswords } from './passwords';
import { keepPicture, removePicture } from './pictures';
import { isNeeded, ownerOf, signedIn } from './rights';
import { changingRoom } from './roomChanges';

const PICTURE_FIELD = 'person[image_file]';
const DialIns = z.object({ dial_in_ids: z.array(z.coerce.number()).min(1).max(50) });
const CallMe = z.object({ number_id: z.coerce.number().nullable() });
const Pause = z.object({ minutes: z.number().min(0).optional(), until: z.iso.datetime().optional() });
const NewToken = z.object({ client_id: z.string().trim().min(1).max(100) });
const Username = z.object({ public_username: z.string().trim() });

/** Whether an administrator or a program uses the account in its owner's place. */
const guestOf = ({ administrator, token }: Session) => (administrator || token) && { admin_login: true };

export default defineArea({
  name: 'accounts',
  byRecord: true,
  seed: (_, { demoPassword }) => seedAccounts(demo.people, demoPassword),
  // Whoever starts the service with another password for the demo wants the one before to be good no more.
  upgrade: (old, _, { demoPassword }) => {
    const accounts = old as Account[];
    const demoAccounts = accounts.filter(({ has_demo_password }) => has_demo_password);
    const before = demoAccounts[0]?.password_hash ?? '';
    const password_hash = hashPasswordNow(demoPassword, Buffer.from(before.slice(0, 32), 'hex'));
    for (const account of demoAccounts) account.password_hash = password_hash;
    return accounts;
  },

  start(service) {
    const { http, data, sessions, newId, tokens } = service;
    openAccountChannel(service);
    servePasswords(service);

    /** What a change answers and what the owner's other pages hear. */
    const changed = (account: Account) => {
      pushAccount(service, account);
      return accountDocument(service, account);
    };

    http.get('/accounts', ({ session }) => {
      if (session.accountId !== undefined)
        return {
          ...accountDocument(service, signedIn(data, session)),
          ...guestOf(session),
        };
      return owesCode(session) ? { otp_required: true } : {};
    });

    async function change({ session }: FastifyRequest, body: unknown) {
      const account = signedIn(data, session);
      const changes = AccountChanges.parse(body);
      if (namesThePerson(changes)) {
        ownerOf(data, session);
        await checkKnownPassword(service, account, changes.current_password);
      }
      // Nobody accepts the terms in somebody else's name.
      if (changes.gdpr_consent_date && session.administrator) ownerOf(data, session);
      changingRoom(service, account, () => changeAccount(service, touch(account), changes));
      return changed(account);
    }
    http.put('/accounts', (request) => change(request, request.body));
    http.put<{ Body: { account?: object } }>('/accounts/update', (request) => {
      const { account, ...rest } = request.body ?? {};
      return change(request, { ...rest, ...account });
    });

    http.post('/accounts/update', async (request) => {
      const account = signedIn(data, request.session);
      for await (const part of request.parts()) {
        if (part.fieldname !== PICTURE_FIELD) continue;
        const picture = part.type === 'file' ? await keepPicture(service, await part.toBuffer()) : null;
        if (picture === undefined) {
          setTimeout(() => pushAvatarError(service, account, 'settings.avatar.unsupported_file'), 300);
          break;
        }
        const old = account.picture;
        touch(account).picture = picture;
        await removePicture(service, old);
        // The answer says that the picture has arrived, this push that it can be seen.
        setTimeout(() => pushAccount(service, account), 300);
      }
      return accountDocument(service, account);
    });

    http.put('/accounts/change_dial_ins', ({ body, session }) => {
      const account = signedIn(data, session);
      const ids = DialIns.parse(body).dial_in_ids;
      const isMeetings = (id: number) =>
        data.dialInNumbers.some((number) => number.feature_id === id && !isPersonal(number));
      if (!ids.every(isMeetings))
        throw new Refusal(422, {
          dial_in_ids: ['One of these numbers can’t be used for meetings. Choose another one.'],
        });
      account.dial_in_ids = [...new Set(ids)];
      // the client puts this answer in the place of all that it held
      return { ...changed(account), ...guestOf(session) };
    });
    http.put('/accounts/set_callme_number', ({ body, session }) => {
      const account = signedIn(data, session);
      const { number_id } = CallMe.parse(body);
      if (number_id !== null && !data.dialInNumbers.some((one) => one.id === number_id && isPersonal(one)))
        throw new Refusal(422, {
          number_id: ['This number can’t be used to call a person. Choose another one.'],
        });
      account.call_me_number = number_id;
      return changed(account);
    });

    http.put('/accounts/regenerate_access', ({ session }) => {
      const account = signedIn(data, session);
      changingRoom(service, account, () => {
        account.conference_code = newAccessCode(data);
      });
      return changed(account);
    });
    http.put('/accounts/regenerate_moderator', ({ session }) => {
      const account = signedIn(data, session);
      account.person.pin = newModeratorPin();
      return changed(account);
    });

    http.put('/accounts/pause_notification', ({ body, session }) => {
      const account = signedIn(data, session);
      const { minutes, until } = Pause.parse(body);
      const end = until ?? new Date(Date.now() + (minutes ?? 0) * 60_000).toISOString();
      account.notification_paused_until = minutes === 0 ? null : end;
      return changed(account);
    });

    const withTokens = (account: Account) => ({
      ...accountDocument(service, account),
      api_tokens: account.api_tokens.map((token) => ({
        ...token,
        key: tokens.mac('api token', String(token.id)),
      })),
    });
    http.get('/accounts/api_tokens', ({ session }) => withTokens(ownerOf(data, session)));
    http.post('/accounts/api_tokens', ({ body, session }) => {
      const account = ownerOf(data, session);
      account.api_tokens.push({
        id: newId(),
        client_id: NewToken.parse(body).client_id,
        created_at: new Date().toISOString(),
        expired_at: null,
        latest_session_at: null,
      });
      return withTokens(account);
    });
    http.delete<{ Params: { id: string } }>('/accounts/api_tokens/:id', ({ params, session }) => {
      const account = ownerOf(data, session);
      const token = account.api_tokens.find(({ id }) => String(id) === params.id);
      if (!token) throw new Refusal(404, 'There is no such token.');
      token.expired_at ??= new Date().toISOString();
      sessions.endWhere((one) => one.token?.id === token.id);
      return withTokens(account);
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
      const { organization_id } = account;
      if (!data.accounts.some((one) => one.organization_id === organization_id && !one.deleted_at))
        for (const end of companyLeaves.of(service)) end(organization_id);
      sessions.endAll(account.id, request.session);
      sessions.signOut(request, reply);
      return {};
    });
  },
});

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
