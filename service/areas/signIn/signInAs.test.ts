/*
 * Signs visitors in to one running test service and checks who may enter another person's account,
 * what they can do inside and how they get back. Both tests share that service, and the second
 * changes its data without restoring all of it, so it must run last.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const [HANNA, MARTA, PRIYA, TOMAS] = [11, 12, 13, 22];
const enter = async (username: string) => {
  const visitor = await Visitor.open(service);
  await visitor.put('/login/login_page', { username, password: 'Velmora-2027' });
  return visitor;
};
const become = async (visitor: Visitor, account_id: unknown) =>
  (await visitor.post('/login/company_admin_login', { account_id })).status;
const who = async (visitor: Visitor) => {
  // The first answer tells whose account is shown, the second who stands behind it: null while
  // people are in their own.
  const [account, session] = [await visitor.get('/accounts'), await visitor.get('/current_session')];
  return [account.body.id, account.body.admin_login ?? false, session.body.administrator];
};

test('an administrator looks through a host’s account and goes back to their own', async () => {
  const marta = await enter('marta@northlight.example');
  expect(await who(marta)).toEqual([MARTA, false, null]);
  // An address in somebody's text, or another site, can't do it.
  expect((await marta.get(`/login/company_admin_login?account_id=${HANNA}`)).status).toBe(404);
  // Carries Marta's cookie without her token, so the 403 shows that the cookie alone isn't enough.
  const stolen = await Visitor.open(service);
  stolen.cookie = marta.cookie;
  stolen.token = '';
  expect(await become(stolen, HANNA)).toBe(403);

  expect(await become(marta, HANNA)).toBe(200);
  expect(await who(marta)).toEqual([HANNA, true, 'Marta Lindqvist']);
  // From there no further, and what Marta may do isn't done in Hanna's name.
  expect(await become(marta, 14)).toBe(403);
  expect((await marta.get('/hosts_list')).status).toBe(403);
  expect((await marta.post('/login/end_admin_login')).status).toBe(200);
  expect(await who(marta)).toEqual([MARTA, false, null]);
  expect((await marta.post('/login/end_admin_login')).status).toBe(403);
});

test('it is a right of its own, and gives nobody more than they have', async () => {
  const { data } = service;
  // This is the service's own object, so the new role is in place before anybody below signs in.
  const colleague = data.accounts.find(({ id }) => id === 14)!;
  Object.assign(colleague, { organization_id: 3, role: 'organization_admin' });
  const [hanna, marta, amara, priya] = [
    await enter('hanna@northlight.example'),
    await enter('marta@northlight.example'),
    await enter('amara@northlight.example'),
    await enter('priya@velmora.example'),
  ];
  expect([await become(hanna, MARTA), await become(marta, TOMAS), await become(marta, 'x')]).toEqual([
    404, 404, 422,
  ]);
  // Amara administers the company in which Priya, who looks after all of them, has her account.
  expect(await become(amara, PRIYA)).toBe(403);
  data.site.reseller_admin_login_as_user = false;
  expect(await become(priya, HANNA)).toBe(403);
  // Set back, or Priya's 200 below would be a 403 too.
  data.site.reseller_admin_login_as_user = true;
  // Marta could enter Hanna's account in the first test. Without this feature she gets 403, while
  // Priya still gets in.
  data.features = data.features.filter(({ type }) => type !== 88);
  expect([await become(marta, HANNA), await become(priya, HANNA)]).toEqual([403, 200]);
  // Who changes their password closes this way too.
  service.sessions.endAll(PRIYA);
  // Priya is inside Hanna's account by now, yet ending the sessions under her own id closes this
  // one: it counts as hers, not Hanna's.
  expect((await priya.get('/accounts')).body).toEqual({});
});
