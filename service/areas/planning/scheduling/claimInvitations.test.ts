/*
 * Runs sign-ups, plans and mailed links against one test service and checks whose list an
 * invitation reaches. Most steps go through a visitor, who stands for one browser session; links
 * are read from the service's mailbox and opened in a chosen visitor's session, since who opens a
 * link matters as much as the link. The service starts once and is shared, so accounts, meetings
 * and mails of one test are still there in the next, and the tests use different addresses for the
 * people who sign up.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { DEFAULT_RECURRING_SETTINGS as once } from '../../../../src/scheduling/recurrence/RecurringSettings';
import { startTestService, Visitor } from '../../../testing';
import { sendSummary } from '../../afterwards/callSummary/sendSummary';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const HOUR = 3600_000;
const PASSWORD = 'Velmora-2027';
/** A contact in Hanna's address book, who has no account. */
const ADA = { id: 701, email: 'ada.blom@papermill.example' };

/**
 * Gives the visitor along with the answer, so that a test can go on in the session that signed up.
 * With `guest`, the sign-up happens in a session that exists already and keeps what that session
 * has done before.
 */
const signUp = async (name: string, email: string, guest?: Visitor, password = PASSWORD) => {
  const visitor = guest ?? (await Visitor.open(service));
  const person = { name, email, password, gdpr_consent_date: new Date().toISOString() };
  return { visitor, answer: await visitor.put('/account/alternative_signup', person) };
};
/**
 * Gives the body whether or not the plan was accepted: `id` is there on success, `error` on
 * refusal, and the caller has to look at the right one. Without contacts it is Ada who is invited.
 */
const plan = async (host: Visitor, subject: string, schedule: object = once, ...contacts: number[]) => {
  const participants = contacts.length ? contacts : [ADA.id];
  // The start lies an hour ahead because claiming passes over meetings that have ended.
  const conference = {
    subject,
    start_time: new Date(Date.now() + HOUR).toISOString(),
    end_time: new Date(Date.now() + 2 * HOUR).toISOString(),
    organized_in_timezone: 'UTC',
    participants,
    participantsToBeModerator: participants,
    primary_dialin_number_features: [401],
    additional_security_type: 2,
    conference_call_settings: {},
  };
  return (await host.post('/conf/conference_info', { conference, schedule })).body;
};
const listOf = async (visitor: Visitor) =>
  ((await visitor.get('/conf/upcoming_conferences?month=0')).body as { subject: string }[]).map(
    ({ subject }) => subject,
  );
/**
 * Reads only the latest mail to the address, so a link has to be taken before another mail goes
 * there. It throws when there is no mail or no match, which fails the test at that place. The
 * origin is dropped, as visitors fetch by path.
 */
const linkTo = (email: string, path: RegExp) => {
  const { pathname, search } = new URL(path.exec(service.mailbox.latest(email)!.text)![0]);
  return pathname + search;
};
/** The link by which an address is confirmed. */
const CONFIRM = /http\S+mailed=\S+/;
const click = (visitor: Visitor, link: string) => visitor.fetch(link, { headers: { accept: 'text/html' } });

test('what is sent to an address reaches whoever gets its mails, not whoever has only signed up with it', async () => {
  const hanna = await Visitor.open(service, 'hanna@northlight.example');
  // The capitals make this the same address in another spelling: claiming compares addresses in
  // lower case. The stranger now has an account with Ada's address, but hasn't shown that they get
  // its mails.
  const { visitor: stranger } = await signUp('Stranger', ADA.email.toUpperCase(), undefined, 'Stranger-1');
  // A series keeps guests of its own beside those of its meetings, and both have to be claimed, so
  // one of each kind is planned.
  const daily = { ...once, type: 'recurring', period: 'daily', daily: { ...once.daily, every: '1' } };
  const { id } = await plan(hanna, 'For Ada alone');
  await plan(hanna, 'Each day', daily);
  // Taken before Ada signs up, because the mail that confirms her address would then be the latest
  // one.
  const mail = linkTo(ADA.email, /http\S+\/conf\/call\S+/);
  expect(await listOf(stranger)).toEqual([]);
  expect((await stranger.get(`/call_summary/${id}`)).status).toBe(401);
  const noted = async () =>
    (await hanna.get('/address_book/')).body.find((one: { id: number }) => one.id === ADA.id);
  expect(await noted()).toMatchObject({ name: 'Ada Blom', has_account: false });

  const { visitor: ada, answer } = await signUp('Ada', ADA.email);
  expect(answer.status).toBe(200);
  // Whoever signs up again elsewhere, by the same password, hears that they have done so.
  expect((await signUp('Ada', ADA.email)).answer.status).toBe(422);
  // people hand invitations on: whoever has got one doesn't have the address by it
  for (const reader of [stranger, ada]) await click(reader, mail);
  expect([await listOf(stranger), await listOf(ada)]).toEqual([[], []]);
  // Opening this link in Ada's own session is what proves the address, and the invitations sent
  // before are claimed at that moment.
  await click(ada, linkTo(ADA.email, CONFIRM));
  expect(await listOf(ada)).toEqual(expect.arrayContaining(['For Ada alone', 'Each day']));
  expect(await listOf(stranger)).toEqual([]);
  // Claiming fills in the participant who was invited instead of adding another: there are still
  // two, and Ada keeps the name from Hanna's address book, not the one she signed up with.
  const { participants } = service.data.meetings.find((one) => one.id === id)!;
  expect(participants.map(({ name, role }) => [name, role])).toEqual([
    ['Hanna Berg', 'organizer'],
    ['Ada Blom', 'participant'],
  ]);
  await plan(hanna, 'The next one');
  expect(await listOf(ada)).toContain('The next one');
  expect((await signUp('Somebody', ADA.email)).answer.status).toBe(422);

  // An address alone doesn't tell whether it has an account, nor whose: that says who notes the other one too.
  expect(await noted()).toMatchObject({ name: 'Ada Blom', has_account: false });
  await ada.post('/address_book/', { name: 'Hanna', email: 'hanna@northlight.example' });
  expect(await noted()).toMatchObject({ name: 'Ada', has_account: true });

  const { email } = (await ada.get('/accounts')).body.person;
  await ada.put('/accounts', { current_password: PASSWORD, person: { email: 'elias@stern-print.example' } });
  // whose address it is now is asked at once, as at sign-up
  const confirmation = linkTo('elias@stern-print.example', CONFIRM);
  await plan(hanna, 'For Elias', once, ADA.id + 1);
  // The address was Ada's until the change, and the new one, typed but not confirmed, brings her
  // nothing that is sent to it.
  expect([email, (await listOf(ada)).includes('For Elias')]).toEqual([ADA.email, false]);
  // Whoever has opened the link before they sign up needn't open it again.
  const elias = await Visitor.open(service);
  // This visitor has no account yet, so the proof has to wait in the session. That is why the
  // sign-up below is given the same visitor.
  const opened = await click(elias, confirmation);
  expect(opened.headers.get('location')).toBe('/conf');
  await signUp('Elias', 'elias@stern-print.example', elias, 'Elias-2027');
  expect(await listOf(elias)).toEqual(['For Elias']);
});

test('a password chosen by a mailed link ends whatever else opened the account', async () => {
  const email = 'noor@brightwater.example';
  const { visitor: stranger, answer } = await signUp('Stranger', email);
  const { api_tokens } = (await stranger.post('/accounts/api_tokens', { client_id: 'mine' })).body;
  // The key and the account's id are enough to enter, without a password: whoever posts them lands
  // in the stranger's account.
  const token = { login_token_public_key: api_tokens[0].key, host_id: answer.body.id };
  const victim = await Visitor.open(service);
  const enterByToken = async (visitor: Visitor) => (await visitor.post('/auth/ajax', token)).status;
  expect(await enterByToken(victim)).toBe(200);
  const confirmation = linkTo(email, CONFIRM);
  const hanna = await Visitor.open(service, 'hanna@northlight.example');
  await plan(hanna, 'For Noor', once, ADA.id + 3);
  // A stranger's link has led them into this account: their mail doesn't make it theirs.
  await click(victim, confirmation);
  expect(await listOf(victim)).toEqual([]);
  const noor = await Visitor.open(service);
  await noor.put('/account/password_change_zeq', { email });
  // The link's own parameters go back together with the new password; they show that the mail was
  // received.
  const query = new URLSearchParams(linkTo(email, /http\S+reset_password\S+/).split('?')[1]);
  const password = { password: 'Noor-2027!', password_confirmation: 'Noor-2027!' };
  const chosen = await noor.put('/accounts/reset_password', { ...Object.fromEntries(query), ...password });
  expect(chosen.status).toBe(200);
  // The token was made before the password was chosen and must not outlive it, so a fresh visitor
  // is turned away.
  expect(await enterByToken(await Visitor.open(service))).toBe(401);
  // The mailed reset link proves the address as well: Noor gets her invitation without opening the
  // confirming link.
  expect(await listOf(noor)).toEqual(['For Noor']);
});

test('whoever could be anybody writes to few people, and to many once a mail has reached them', async () => {
  const email = 'bank@elsewhere.example';
  const { visitor, answer } = await signUp('Your Bank', email);
  // Written straight into the table, which spares 400 requests to the address book.
  const contacts = Array.from({ length: 400 }, (_, place) =>
    service.tables.contacts.put({
      id: service.newId(),
      account_id: answer.body.id,
      name: `Guest ${place}`,
      email: `guest${place}@people.example`,
      mobile_phone: null,
    }),
  ).map(({ id }) => id);
  const invite = (count: number) => plan(visitor, 'Your card is blocked', once, ...contacts.slice(0, count));
  expect((await invite(15)).id).toBeTypeOf('number');
  // 15 people were let through, but 30 in all are too many for an address that isn't confirmed.
  expect((await invite(15)).error).toContain(`sent a link to ${email}`);
  expect(await listOf(visitor)).toHaveLength(1);
  await click(visitor, linkTo(email, /http\S+/));
  // Sent one after another, since each counts on top of those before: with the first 15 they make
  // 415, then 815, and the third would make 1215, over 1000. An accepted plan has no `error` and
  // shows as an empty string.
  const answers = [await invite(400), await invite(400), await invite(400)];
  expect(answers.map(({ error = '' }) => error)).toEqual(['', '', 'You can invite up to 1000 people a day.']);
});

test('nor do they write more by changing what they have planned, or to whose address they have typed', async () => {
  const email = 'victim@elsewhere.example';
  const { visitor, answer } = await signUp('Your Bank', email);
  const account = service.data.accounts.find(({ id }) => id === answer.body.id)!;
  const contacts = Array.from({ length: 10 }, (_, place) =>
    service.tables.contacts.put({
      id: service.newId(),
      account_id: account.id,
      name: `Guest ${place}`,
      email: `told${place}@people.example`,
      mobile_phone: null,
    }),
  ).map(({ id }) => id);
  const { id } = await plan(visitor, 'Your card is blocked', once, ...contacts);
  const planned = service.data.meetings.find((one) => one.id === id)!;
  const lock = async (conference_security_code: string) =>
    (await visitor.put('/accounts', { additional_security_type: 1, conference_security_code })).status;
  const answers = [];
  // Each code is awaited before the next, so it is certain which ones are refused: 1000 to 1009
  // pass, 1010 and 1011 don't.
  for (let count = 0; count < 12; count++) answers.push(await lock(String(1000 + count)));
  expect(answers).toEqual([...Array(10).fill(200), 403, 403]);
  // what was refused hasn't happened
  expect(account.conference_security_code).toBe('1009');

  // Counts from here on, so the mails of the steps above stay out of the sum. The spy still lets
  // mails through.
  const send = vi.spyOn(service.mailbox, 'send');
  const came = planned.participants.map((one) => ({ ...one, last_viewed_call: 1 }));
  // The summary is sent 30 times for copies in which everybody has come; the planner's own
  // address, never confirmed, gets 20 of them.
  for (let count = 0; count < 30; count++) sendSummary(service, { ...planned, participants: came });
  expect(send.mock.calls.filter(([{ to }]) => to === email)).toHaveLength(20);
});
