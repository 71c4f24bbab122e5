/*
 * Drives a running test service through signed-in visitors, with requests over HTTP and live
 * messages over channels, and checks what the list of upcoming meetings shows as meetings ring,
 * run and end. One service is started for the whole run, and changes such as an ended or cancelled
 * meeting stay for the tests that follow. Expectations about what a channel action brings about
 * are mostly polled, because performing one returns no answer to wait for. The last test needs no
 * service: it calls monthsAhead directly with a fixed clock.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { sweepMeetings } from '../../calls/meetings/attendance';
import { monthsAhead } from './monthOf';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const person = (username: string) => Visitor.open(service, username);
const PATH = '/conf/upcoming_conferences';
const LIVE = 'Portfolio weekly';

test("lists a person's meetings, and tells when one has ended", async () => {
  const [hanna, amara] = [await person('hanna@northlight.example'), await person('amara@northlight.example')];
  const list = async () => (await hanna.get(`${PATH}?month=0`)).body as { id: number; subject: string }[];
  const live = (await list()).find(({ subject }) => subject === LIVE)!;
  expect(live).toMatchObject({
    is_active: true,
    access_code: expect.stringMatching(/^\d+$/),
    participant: { call_organizer: false },
  });

  const { token } = (await hanna.get('/accounts')).body;
  // Subscribed and confirmed before the meeting is ended below, so that the notice can't go out
  // before anybody listens.
  const channel = hanna.subscribe('UpcomingConferencesChannel', { account_token: token });
  expect(await channel.confirmed).toBe(true);
  const path = `/conf/end_conference/${live.id}`;
  // Hanna only takes part here, so she is refused and the meeting stays up for Amara to end.
  expect((await hanna.put(path)).status).toBe(404);
  expect((await amara.put(path)).status).toBe(200);
  // The notice carries just a month offset and the ids, so the list is fetched again to see the
  // effect.
  expect(await channel.next()).toEqual({ month: 0, conference_call_ids: [live.id] });
  expect((await list()).map(({ subject }) => subject)).not.toContain(LIVE);
  channel.close();
});

test('a call rings until it is answered or declined, and is over once both have left', async () => {
  const [hanna, marta] = [await person('hanna@northlight.example'), await person('marta@northlight.example')];
  const { body: martasAccount } = await marta.get('/accounts');
  // Hanna calls Marta. The record comes out of the service's own data, which lets later lines read
  // ended_at from it without another request.
  const call = async () => {
    const contact_id = martasAccount.person.id;
    const { body } = await hanna.post('/conferences/one_on_one_video_meeting', { contact_id });
    return service.data.meetings.find(({ access_code }) => access_code === body.access_code)!;
  };
  // The fetch hands out the participant token that the channel needs, and joining waits for the
  // confirmation. It returns without knowing whether the join has been handled yet.
  const enter = async (visitor: Visitor, { access_code }: { access_code: string }) => {
    const { body } = await visitor.get(`/conf/fetch/${access_code}?access_code=true`);
    const channel = visitor.subscribe('ParticipantsChannel', { participant_token: body.participant.token });
    await channel.confirmed;
    channel.perform('join_call', { audio: true });
    return channel;
  };
  const entryOf = async (visitor: Visitor, { id }: { id: number }) => {
    const list = (await visitor.get(`${PATH}?month=0`)).body as { id: number }[];
    return list.find((entry) => entry.id === id);
  };

  const refused = await call();
  // Nobody has entered yet, and an unplanned meeting is listed only while somebody is in it.
  expect(await entryOf(marta, refused)).toBeUndefined();
  const waiting = await enter(hanna, refused);
  await expect
    .poll(() => entryOf(marta, refused))
    .toMatchObject({ personal_call: true, outbound_call: false });
  expect(await entryOf(hanna, refused)).toMatchObject({ personal_call: true, outbound_call: true });
  const stranger = await person('amara@northlight.example');
  // Somebody who was not called gets 404. The one who was called declines with the very same
  // request, and that ends the call.
  expect((await stranger.put(`/conf/end_conference/${refused.id}`)).status).toBe(404);
  expect((await marta.put(`/conf/end_conference/${refused.id}`)).status).toBe(200);
  expect(refused.ended_at).not.toBeNull();
  // whoever waits is told why it is over
  await expect.poll(async () => JSON.stringify(await waiting.next())).toContain('"rsvp":"not_attending"');
  waiting.close();

  const answered = await call();
  const channels = [await enter(hanna, answered), await enter(marta, answered)];
  // Once Marta has come in, last_viewed_call is set for somebody other than the organizer, so the
  // ringing stops while the meeting stays active.
  await expect.poll(() => entryOf(marta, answered)).toMatchObject({ personal_call: false, is_active: true });
  // whoever has answered leaves, and ends nothing for the other one
  expect((await marta.put(`/conf/end_conference/${answered.id}`)).status).toBe(404);
  for (const channel of channels) channel.perform('leave_call');
  // An empty call drops off the list before it has an ended_at; that takes the sweeps below.
  await expect.poll(() => entryOf(hanna, answered)).toBeUndefined();
  sweepMeetings(service);
  // The second sweep gets a clock 6 * 60_000 ms ahead, so six minutes pass without the test
  // waiting for them.
  sweepMeetings(service, Date.now() + 6 * 60_000);
  expect(answered.ended_at).not.toBeNull();
  for (const channel of channels) channel.close();
});

test('a colleague who is called into a running meeting hears it ring, and may say no without ending it', async () => {
  const [hanna, yuki] = [await person('hanna@northlight.example'), await person('yuki@northlight.example')];
  const { body: own } = await hanna.get('/conf/fetch/4829153301?access_code=true');
  // Hanna's meeting is found by id and kept as a live record, as its participants, lock and end
  // are read from it below.
  const meeting = service.data.meetings.find(({ id }) => id === own.id)!;
  const channel = hanna.subscribe('ParticipantsChannel', { participant_token: own.participant.token });
  await channel.confirmed;
  channel.perform('join_call', { audio: true });
  // The meeting must have somebody in it before Yuki is called, otherwise it would not be a
  // running one.
  await expect.poll(() => meeting.participants.some(({ viewing_call }) => viewing_call)).toBe(true);

  const contact_id = (await yuki.get('/accounts')).body.person.id;
  const callIn = () =>
    hanna.post('/conferences/one_on_one_video_meeting', { contact_id, conference_call_id: own.id });
  const entry = async () =>
    ((await yuki.get(`${PATH}?month=0`)).body as { id: number }[]).find(({ id }) => id === own.id);
  // Two rounds show that declining once doesn't keep a second call from ringing.
  for (const _ of ['first', 'again']) {
    expect((await callIn()).status).toBe(200);
    expect(await entry()).toMatchObject({
      personal_call: true,
      outbound_call: false,
      organizer: 'Hanna Berg',
    });
    expect((await yuki.put(`/conf/end_conference/${own.id}`)).status).toBe(200);
    // The entry is still there after the refusal; only its ringing is gone.
    expect(await entry()).toMatchObject({ personal_call: false });
  }
  expect(meeting.ended_at).toBeNull();
  // With no call left to decline, the request that just gave 200 gives 404.
  expect((await yuki.put(`/conf/end_conference/${own.id}`)).status).toBe(404);

  // no lock stops whom a host calls in
  channel.perform('lock');
  await expect.poll(() => meeting.locked).toBe(true);
  await callIn();
  const { body: her } = await yuki.get(`/conf/fetch/${meeting.access_code}?access_code=true`);
  const answered = yuki.subscribe('ParticipantsChannel', { participant_token: her.participant.token });
  await answered.confirmed;
  answered.perform('join_call', { audio: true });
  await expect.poll(entry).toMatchObject({ personal_call: false });
  expect(meeting.participants.find(({ id }) => id === her.participant.id)?.viewing_call).toBe(true);
  // Takes the lock off again, since the meeting lives on in the shared service.
  channel.perform('unlock');
  for (const one of [channel, answered]) one.close();
});

test('lets only its organizer cancel a meeting, and nobody one that has begun', async () => {
  const [hanna, marta] = [await person('hanna@northlight.example'), await person('marta@northlight.example')];
  const planned = service.data.meetings.find(({ subject }) => subject === 'Weekly studio round')!;
  // The organizer sees who is invited before anybody has come.
  expect((await hanna.get(`/participants?conference_call_id=${planned.id}`)).body).toHaveLength(10);
  expect((await marta.delete(`${PATH}/${planned.id}`)).status).toBe(404);
  // Setting started_at and viewing_call on the record itself makes the meeting look begun and
  // attended, with no channel needed. The host is the first participant.
  const [host] = planned.participants;
  planned.started_at = new Date().toISOString();
  host!.viewing_call = true;
  expect((await hanna.delete(`${PATH}/${planned.id}`)).status).toBe(409);
  // started_at stays set, so the refusal above hung on somebody being in the meeting, not on its
  // having started once.
  host!.viewing_call = false;
  expect((await hanna.delete(`${PATH}/${planned.id}`)).status).toBe(200);
  // Cancelling takes the record out of the data, unlike ending, which leaves it there with an
  // ended_at.
  expect(service.data.meetings).not.toContain(planned);
  // A visitor opened without a username is not signed in.
  expect((await (await Visitor.open(service)).get(PATH)).status).toBe(401);
});

test('counts months as the person sees them', () => {
  // In New York it is 18:30 on 31 January, and the first instant is 21:00 that same day: 0. In UTC
  // that instant is already in February: 24325 - 24324 = 1. In Tokyo now is 1 February, 08:30, and
  // the last instant falls on 1 March: again 1, not 2.
  const now = Date.parse('2027-01-31T23:30:00Z');
  expect([
    monthsAhead('2027-02-01T02:00:00Z', 'America/New_York', now),
    monthsAhead('2027-02-01T02:00:00Z', 'UTC', now),
    monthsAhead('2027-03-01T02:00:00Z', 'Asia/Tokyo', now),
  ]).toEqual([0, 1, 1]);
});
