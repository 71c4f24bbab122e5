/*
 * Checks what becomes of meetings when an account goes, once by a removal from the company and
 * once by the host's own choice. Both tests share one service and its data, and the second deletes
 * account 11, whose code the first needs to open a meeting, so their order matters.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signIn = (username: string) => Visitor.open(service, username);

test('whoever the company has removed leads no meeting of others, also from a page that was open', async () => {
  const [marta, yuki] = [await signIn('marta@northlight.example'), await signIn('yuki@northlight.example')];
  const host = service.data.accounts.find(({ id }) => id === 11)!;
  const { body } = await yuki.get(`/conf/fetch/${host.conference_code}`);
  const meeting = service.data.meetings.find(({ id }) => id === body.id)!;
  // The role is set straight in the data, so that the token handed out below belongs to a
  // moderator.
  meeting.participants.find(({ id }) => id === body.participant.participant_id)!.role = 'moderator';
  const { person } = service.data.accounts.find((one) => one.person.email === 'yuki@northlight.example')!;
  expect((await marta.delete(`/organization_accounts/${person.id}`)).status).toBe(200);
  // The token dates from before the removal. A visitor who isn't signed in presents it, so nothing
  // but the token could let them in, and the subscription has to be refused.
  const { token: participant_token } = body.participant;
  const late = (await Visitor.open(service)).subscribe('ParticipantsChannel', { participant_token });
  expect(await late.confirmed).toBe(false);
});

test('ends the meetings of a host who deletes the account, tells the guests, and forgets who it was', async () => {
  const { data, mailbox, tables } = service;
  const host = await signIn('hanna@northlight.example');
  // A copy, since deleting may change the account itself, and the old values are searched for at
  // the end.
  const { person, conference_code } = structuredClone(data.accounts.find(({ id }) => id === 11)!);
  await host.post('/phone_numbers', { country_code: 'DE', national_number: '1512345678' });
  const planned = data.meetings.find(({ subject }) => subject === 'Weekly studio round')!;
  // somebody has come some minutes early
  const tried = data.meetings.find(({ subject }) => subject.startsWith('How to read a face'))!;
  // Started, yet due only in ten minutes: the guests must get their mail because of the start time
  // alone.
  tried.started_at = new Date().toISOString();
  tried.start_time = new Date(Date.now() + 10 * 60_000).toISOString();
  const guest = await Visitor.open(service);
  const { body } = await guest.get(`/conf/fetch/${conference_code}`);
  expect([body.company.name, 'subdomain' in body.company]).toEqual(['Northlight Studio', false]);
  const page = guest.subscribe('UpdateClientsChannel', { participant_token: body.participant.token });
  expect(await page.next()).toMatchObject({ name: 'update_meeting', content: { is_past: false } });

  expect((await host.get('/beta/opt_out')).status).toBe(200);
  expect(await page.next()).toMatchObject({ name: 'update_meeting', content: { is_past: true } });
  expect(planned.ended_at).not.toBeNull();
  for (const to of ['amara@northlight.example', 'samuel@okonkwo.example'])
    expect(mailbox.latest(to)?.subject).toContain('is cancelled');
  // Nobody owns the code any more, so no new room is made for it, and the ended one isn't found
  // either.
  expect((await guest.get(`/conf/fetch/${conference_code}`)).status).toBe(404);
  // Mails are left out of the search.
  const { mails: _, ...kept } = data;
  // The pin is looked for together with its key, as its bare digits might turn up in some other
  // value. Each secret stands beside its result, so a failure shows which one was left.
  for (const secret of [person.email, `"pin":"${person.pin}"`, '1512345678'])
    expect([
      secret,
      JSON.stringify([kept, tables.contacts.find(), tables.pastMeetings.find()]).includes(secret),
    ]).toEqual([secret, false]);
});
