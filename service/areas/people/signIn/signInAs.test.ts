/*
 * Checks how an administrator enters a host's account and leaves it again, against one service
 * that all the tests share. The helpers sign a browser in, ask for the change of account and read
 * back whose account is open and who stands behind it. The tests then look at what is refused
 * during such a visit, what it leaves behind and what ends it. Roles and settings are changed in
 * the shared data, so the order counts: the last test switches the right itself off and would
 * break the others if it ran before them.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Account ids that have to match the data the service starts with.
 */
const [HANNA, MARTA, PRIYA, TOMAS] = [11, 12, 13, 22];
const enter = (username: string) => Visitor.open(service, username);
/**
 * The id is of unknown type so that a malformed one can be sent too. Only the status is returned,
 * and the visitor itself carries the changed session.
 */
const become = async (visitor: Visitor, account_id: unknown) =>
  (await visitor.post('/login/company_admin_login', { account_id })).status;
/**
 * Gives the id of the open account, whether it is a visit, and the administrator's name, which is
 * null outside a visit.
 */
const who = async (visitor: Visitor) => {
  const [account, session] = [await visitor.get('/accounts'), await visitor.get('/current_session')];
  return [account.body.id, account.body.admin_login ?? false, session.body.administrator];
};

test('an administrator looks through a host’s account and goes back to their own', async () => {
  const marta = await enter('marta@northlight.example');
  expect(await who(marta)).toEqual([MARTA, false, null]);
  // An address in somebody's text, or another site, can't do it.
  expect((await marta.get(`/login/company_admin_login?account_id=${HANNA}`)).status).toBe(404);
  const stolen = await Visitor.open(service);
  stolen.cookie = marta.cookie;
  // A request from another site would bring the browser's cookie along but couldn't know the
  // token. The cookie alone must not be enough.
  stolen.token = '';
  expect(await become(stolen, HANNA)).toBe(403);

  expect(await become(marta, HANNA)).toBe(200);
  expect(await who(marta)).toEqual([HANNA, true, 'Marta Lindqvist']);
  // Marta's device says where she is, and nothing of Hanna.
  expect((await marta.get('/conf/timezone?timezone=Asia/Tokyo')).status).toBe(200);
  // The time zone was accepted with 200, yet Hanna's account keeps its own.
  expect((await marta.get('/accounts')).body.person.time_zone).toBe('Europe/Stockholm');
  // From there no further, and what Marta may do isn't done in Hanna's name.
  expect(await become(marta, 14)).toBe(403);
  expect((await marta.get('/hosts_list')).status).toBe(403);
  expect((await marta.post('/login/end_admin_login')).status).toBe(200);
  expect(await who(marta)).toEqual([MARTA, false, null]);
  // There is no visit left to end, so a second try is refused instead of signing anybody out.
  expect((await marta.post('/login/end_admin_login')).status).toBe(403);
});

test('what an administrator reads there stays new to the host', async () => {
  const [marta, hanna, oskar] = [
    await enter('marta@northlight.example'),
    await enter('hanna@northlight.example'),
    await enter('oskar@northlight.example'),
  ];
  // Subscribes with the token of whichever account is open at that moment. The first message is
  // taken off here, so the next one a test reads is a chat message.
  const listen = async (visitor: Visitor) => {
    const { token: account_token } = (await visitor.get('/accounts')).body;
    const chat = visitor.subscribe('TeamChatChannel', { account_token });
    await chat.next();
    return chat;
  };
  const { body: room } = await oskar.post('/chat_rooms', { account_ids: [HANNA] });
  const [hers, his] = [await listen(hanna), await listen(oskar)];
  his.perform('post_message', { content: 'lunch?', room_id: room.id, uuid: randomUUID() });
  const { id: message_id } = (await hers.next()).message;
  await become(marta, HANNA);
  // Has to come after the change of account, or the subscription would be to Marta's own chat.
  const looking = await listen(marta);
  const unread = async () => (await hanna.get('/chat_messages/fetch_unread_message_counts')).body[room.id];
  const read = { room_id: room.id, message_id };
  looking.perform('update_last_chat_message_read', read);
  // what is said after it comes after it
  looking.perform('post_message', { content: 'yes', room_id: room.id, uuid: randomUUID() });
  // Once 'yes' arrives, the read mark sent before it on the same connection has had its turn.
  // Without this wait the count below could be right merely because it was read too early.
  await looking.next();
  // The one unread message is 'lunch?': the administrator's reading didn't count for Hanna.
  expect(await unread()).toBe(1);
  hers.perform('update_last_chat_message_read', read);
  // Marking as read gives no answer to wait for, so the count is asked for until it falls to 0.
  await vi.waitFor(async () => expect(await unread()).toBe(0));
});

test('what belongs to the host alone stays with them, and nothing of it outlasts the visit', async () => {
  const { data } = service;
  const [marta, priya] = [await enter('marta@northlight.example'), await enter('priya@velmora.example')];
  // Invited, and without a password of their own so far: there is none to ask for.
  const { body: newcomer } = await marta.post('/organization_accounts', {
    name: 'Noor Aziz',
    email: 'noor@northlight.example',
    country_code: 'SE',
    locale: 'en-US',
    time_zone: 'Europe/Stockholm',
  });
  expect(await become(marta, newcomer.id)).toBe(200);
  const passwords = { password: 'Taken-Over-1', password_confirmation: 'Taken-Over-1' };
  const answers = [
    await marta.put('/accounts/change_password', { ...passwords, current_password: '' }),
    await marta.put('/accounts', { current_password: '', person: { email: 'thief@a.example' } }),
    await marta.put('/accounts', { gdpr_consent_date: new Date().toISOString() }),
    await marta.put('/accounts', { otp_enabled: true }),
    await marta.post('/accounts/api_tokens', { client_id: 'for later' }),
    await marta.get('/accounts/api_tokens'),
    await marta.get('/beta/opt_out'),
  ];
  // One status for each of the seven requests above. Adding a request means raising this number.
  expect(answers.map(({ status }) => status)).toEqual(Array(7).fill(403));
  // All else is what the visit is for.
  expect((await marta.put('/accounts', { waiting_room_allowed: false })).status).toBe(200);

  // The way to the company's own address forgets nothing of it.
  expect(await become(priya, TOMAS)).toBe(200);
  const { headers } = await priya.fetch('/landing/redirect');
  expect(headers.get('location')).toBe('/conf/conferences/create?intro=true');
  // Priya has to be back in her own account, because the role changes below are made in her name.
  await priya.post('/login/end_admin_login');

  // A host who may do more by now, or an administrator who may do less.
  const host = data.accounts.find(({ id }) => id === newcomer.id)!;
  // Changes a person's role as Priya and returns the status. It takes the id of the person, not of
  // the account.
  const role = async (person: number, role_type: string, admin_login = false) =>
    (
      await priya.put(`/organization_accounts/${person}`, {
        organization_id: 1,
        admin_login,
        account: { billing_role: { role_type } },
      })
    ).status;
  expect(await role(host.person.id, 'MEMBER', true)).toBe(200);
  // During a visit this page was refused with 403 in the first test. The 401 here shows that the
  // session itself is gone, now that the host has more rights.
  expect((await marta.get('/hosts_list')).status).toBe(401);
  expect(await role(host.person.id, 'MEMBER')).toBe(200);
  // The earlier session has ended, so Marta needs a new sign-in.
  const again = await enter('marta@northlight.example');
  expect(await become(again, HANNA)).toBe(200);
  const channel = again.subscribe('AccountChannel', {
    account_token: (await again.get('/accounts')).body.token,
  });
  expect(await channel.confirmed).toBe(true);
  // Has to listen before the role is changed, or the close could happen unnoticed and the test
  // would wait in vain.
  const closed = new Promise((resolve) => channel.socket.once('close', resolve));
  // For Marta the person's id is 512, her account id plus 500.
  expect(await role(500 + MARTA, 'MEMBER')).toBe(200);
  await closed;
  expect((await again.get('/accounts')).body).toEqual({});
  // Marta gets her role back because the next test needs her as an administrator.
  expect(await role(500 + MARTA, 'ADMIN')).toBe(200);
});

test('it is a right of its own, and gives nobody more than they have', async () => {
  const { data } = service;
  const colleague = data.accounts.find(({ id }) => id === 14)!;
  Object.assign(colleague, { organization_id: 3, role: 'organization_admin' });
  const [hanna, marta, amara, priya] = [
    await enter('hanna@northlight.example'),
    await enter('marta@northlight.example'),
    await enter('amara@northlight.example'),
    await enter('priya@velmora.example'),
  ];
  // A host who administers nobody and an administrator of another company both get 404, as if the
  // account didn't exist. An id that isn't a number is refused as malformed.
  expect([await become(hanna, MARTA), await become(marta, TOMAS), await become(marta, 'x')]).toEqual([
    404, 404, 422,
  ]);
  // Amara administers the company in which Priya, who looks after all of them, has her account.
  expect(await become(amara, PRIYA)).toBe(403);
  // This setting governs Priya's visits and is set back at once, so that the check after the next
  // change isn't affected by it.
  data.site.reseller_admin_login_as_user = false;
  expect(await become(priya, HANNA)).toBe(403);
  data.site.reseller_admin_login_as_user = true;
  data.features = data.features.filter(({ type }) => type !== FeatureType.COMPANY_ADMIN_LOGIN_AS_USER);
  // Without the feature Marta is refused while Priya still gets in: the two rights are switched
  // separately.
  expect([await become(marta, HANNA), await become(priya, HANNA)]).toEqual([403, 200]);
  // Who changes their password closes this way too.
  service.sessions.endAll(PRIYA);
  // Priya was inside Hanna's account when her sessions were ended, so a visit has to end with the
  // administrator's sessions and not only with the host's.
  expect((await priya.get('/accounts')).body).toEqual({});
});
