/*
 * Plays whole meetings through against a running service: hosts and guests open pages over HTTP,
 * act over the participants channel and connect media clients, and the tests look at who still
 * gets in, hears, speaks or leads. The tests share one service, but each plans a meeting of its
 * own. A `Person` takes its `Participant` straight from the meeting object, so what is expected of
 * `self` is read from the service's state and not from an answer. `open` has to come first on a
 * person, since it sets `self` and `channel`.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import { MediaClient } from '../../../testing/MediaClient';
import { planMeeting } from '../../../testing/planMeeting';
import { inMediaRoom } from '../signalling';
import { mediaRoom, sweepMeetings } from './attendance';
import { joinKey, moderatorKey } from './keys';
import type { Meeting } from './Meeting';
import type { Participant } from './Participant';
import { addTelephone, dial } from './telephone';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * A function, because `service` is set only once `beforeAll` has run.
 */
const plan = (more?: Partial<Meeting>) => planMeeting(service, more);

/** A person with the meeting open in their browser. */
class Person {
  readonly meeting: Meeting;
  readonly visitor: Visitor;
  /**
   * Set by `open` and looked up again at each load, since a new load may lead to another entry in
   * the list.
   */
  self!: Participant;
  channel!: Subscription;

  constructor(meeting: Meeting, visitor: Visitor) {
    this.meeting = meeting;
    this.visitor = visitor;
  }

  /** Opens the meeting, or loads it anew: the page before it is gone. */
  async open(query = '') {
    const { body } = await this.visitor.get(
      `/conf/fetch/${this.meeting.access_code}?access_code=true${query}`,
    );
    // The id stands either at the top of the answer or within `participant`. The `!` hides that
    // `find` may give undefined, and the `??=` below relies on just that.
    this.self = this.meeting.participants.find(({ id }) => id === body.participant_id)!;
    this.self ??= this.meeting.participants.find(({ id }) => id === body.participant.participant_id)!;
    this.channel = this.visitor.subscribe('ParticipantsChannel', {
      participant_token: body.participant.token,
    });
    // Without this wait, an action could be sent before the service has taken up the subscription.
    await this.channel.confirmed;
    return this;
  }

  /** Ends when the service has carried it out. */
  async say(action: string, data: object = {}) {
    // A WebSocket keeps its order, so the pong to a ping sent after the action shows that the
    // action had arrived before it. The listener is set before the ping, so the pong can't be
    // missed.
    this.channel.perform(action, data);
    const answered = new Promise((resolve) => this.channel.socket.once('pong', resolve));
    this.channel.socket.ping();
    await answered;
  }

  /**
   * A refusal doesn't throw here: it shows as false, because nobody is counted as inside.
   */
  async join() {
    await this.say('join_call', { audio: true });
    return this.self.inside > 0;
  }

  /**
   * Undefined when the answer has no `video`, which is how the tests recognise that somebody gets
   * no access to the media.
   */
  async mediaToken(): Promise<string | undefined> {
    const { body } = await this.visitor.get(`/config/web_phone?participant_id=${this.self.id}`);
    return body.video?.mediaToken;
  }

  /** A client for the media alone, as somebody could write one. */
  async media(token?: string) {
    // A token from earlier can be handed in, to see whether it still holds. Without one a new
    // token is fetched, and 'none' stands in where the service gives none, so that the connection
    // is tried all the same.
    const ticket = token ?? (await this.mediaToken()) ?? 'none';
    return new MediaClient(service.url, `id-${this.meeting.id}`, ticket).connect();
  }
}

/**
 * Only opens the page, without an account and without joining; `host` below signs in with the
 * first account and joins as well.
 */
const guest = async (meeting: Meeting, query?: string) =>
  new Person(meeting, await Visitor.open(service)).open(query);
async function host(meeting: Meeting) {
  const visitor = await Visitor.open(service, service.data.accounts[0]!.person.email);
  const person = await new Person(meeting, visitor).open();
  await person.join();
  return person;
}

// The table is read before `beforeAll` has run and before there is a meeting, so each `key` is a
// function that the test calls later. `by` only completes the title.
test.each([
  { by: 'the waiting room', more: { waiting_room: true }, locks: false, key: () => '' },
  { by: 'a lock', more: {}, locks: true, key: () => '' },
  { by: 'both', more: { waiting_room: true }, locks: true, key: () => '' },
  {
    by: 'the waiting room, with an invitation',
    more: { waiting_room: true },
    locks: false,
    key: (meeting: Meeting) => `&join_token=${joinKey(service, meeting)}`,
  },
  {
    by: 'a lock, with the key of those who lead',
    more: {},
    locks: true,
    key: (meeting: Meeting) => `&moderator_token=${moderatorKey(service, meeting)}`,
  },
])('whoever was removed and loads the page anew is stopped by $by', async ({ more, locks, key }) => {
  const meeting = plan(more);
  const hanna = await host(meeting);
  const removed = await guest(meeting, key(meeting));
  const participant_id = removed.self.id;
  // The guest has to get in once, so that the later refusal can be put down to the removal. The
  // lock too is set only after that, and the page is then loaded with the same key as the first
  // time.
  await hanna.say('waiting_room_allow', { participant_id });
  expect(await removed.join()).toBe(true);
  if (locks) await hanna.say('lock');
  await hanna.say('kick_participant', { participant_id });
  await removed.open(key(meeting));
  expect(await removed.join()).toBe(false);
  expect(await removed.mediaToken()).toBe(undefined);
  // a host can still let them in
  await hanna.say('waiting_room_allow', { participant_id });
  expect(await removed.join()).toBe(true);
});

test('whoever was removed from the stage of a webinar stays off it, also by the page of its stream', async () => {
  const meeting = plan({ is_webinar: true });
  const hanna = await host(meeting);
  const removed = await guest(meeting);
  const participant_id = removed.self.id;
  await hanna.say('waiting_room_allow', { participant_id });
  expect(await removed.join()).toBe(true);
  await hanna.say('kick_participant', { participant_id });
  const { participant } = (await removed.visitor.get(`/livestream/${meeting.access_code}/fetch`)).body;
  // Subscribes with the token from the stream's page instead of calling `open`, so `self` stays
  // the entry that was removed, and `join` looks at that one.
  removed.channel = removed.visitor.subscribe('ParticipantsChannel', {
    participant_token: participant.token,
  });
  await removed.channel.confirmed;
  expect(await removed.join()).toBe(false);
  expect(await removed.mediaToken()).toBe(undefined);
});

test('whoever was put out on the telephone doesn’t come back by the link that was sent to it', async () => {
  const meeting = plan({ waiting_room: true });
  const hanna = await host(meeting);
  // The first of the three is neither removed nor blocked: it shows that such a link does get
  // people past the waiting room, so that the other two refusals mean something.
  const [staying, removed, blocked] = ['Nils', 'Ines', 'Oskar'].map((name) =>
    addTelephone(service, meeting, name),
  );
  await hanna.say('kick_participant', { participant_id: removed!.id });
  await hanna.say('block_participant', { participant_id: blocked!.id });
  // Each link is opened in a new browser, so nothing but the key ties the visitor to the
  // telephone's entry.
  const comesIn = async ({ id }: Participant) =>
    (await guest(meeting, `&join_token=${joinKey(service, meeting, id)}`)).join();
  expect([await comesIn(staying!), await comesIn(removed!), await comesIn(blocked!)]).toEqual([
    true,
    false,
    false,
  ]);
});

test('who leads too and was sent to the waiting room stays there', async () => {
  const meeting = plan();
  const hanna = await host(meeting);
  const key = `&moderator_token=${moderatorKey(service, meeting)}`;
  const marta = await Visitor.open(service, 'marta@northlight.example');
  const second = await new Person(meeting, marta).open(key);
  await second.join();
  await hanna.say('send_to_waiting_room', { participant_id: second.self.id });
  // nor do they call themselves in
  const call = { contact_id: second.self.person_id, conference_call_id: meeting.id };
  // A one-to-one call would be another way inside, so it has to be refused as well.
  expect((await marta.post('/conferences/one_on_one_video_meeting', call)).status).toBe(403);
  await second.say('leave_call');
  await second.open(key);
  expect(await second.join()).toBe(false);
});

test('whoever had the lead taken from them doesn’t get it back by the key that brought it', async () => {
  const meeting = plan();
  const hanna = await host(meeting);
  const key = `&moderator_token=${moderatorKey(service, meeting)}`;
  const second = await guest(meeting, key);
  expect(second.self.role).toBe('moderator');
  const participant_id = second.self.id;
  await hanna.say('remove_moderator', { participant_id });
  await second.open(key);
  expect(second.self.role).toBe('participant');
  await hanna.say('add_moderator', { participant_id });
  // Opened without the key this time: the role comes from the participant's entry, where the host
  // has just restored it.
  await second.open();
  expect(second.self.role).toBe('moderator');
});

test('whoever was turned away and knocks again isn’t let in with all others who wait', async () => {
  const meeting = plan({ waiting_room: true });
  const hanna = await host(meeting);
  const [denied, other] = [await guest(meeting), await guest(meeting)];
  await denied.say('enter_waiting_room');
  await hanna.say('waiting_room_deny', { participant_id: denied.self.id });
  // The one who was denied knocks a second time, together with somebody who wasn't. Letting in all
  // passes over the first, who needs to be allowed by name.
  for (const one of [denied, other]) await one.say('enter_waiting_room');
  await hanna.say('waiting_room_allow_all');
  expect([await denied.join(), await other.join()]).toEqual([false, true]);
  await hanna.say('waiting_room_allow', { participant_id: denied.self.id });
  expect(await denied.join()).toBe(true);
});

test('whoever reads the chat is seen, also with a page that says it shows a stream where there is none', async () => {
  const meeting = plan();
  await host(meeting);
  const reader = await guest(meeting);
  const { token } = (await reader.visitor.get(`/conf/fetch/${meeting.access_code}`)).body.participant;
  for (const name of ['LivestreamChannel', 'ConferenceChatChannel'])
    await reader.visitor.subscribe(name, { participant_token: token }).confirmed;
  // The time is handed in, so two sweeps five seconds apart need no waiting. The page stays
  // counted as viewing although it is subscribed to the stream's channel too.
  sweepMeetings(service, Date.now());
  sweepMeetings(service, Date.now() + 5_000);
  expect(reader.self.viewing_call).toBe(true);
});

test('hosts see whom they have turned away as long as these are there', async () => {
  const meeting = plan({ waiting_room: true });
  const hanna = await host(meeting);
  const knocking = await guest(meeting);
  const participant_id = knocking.self.id;
  const seen = async () => {
    const { body } = await hanna.visitor.get(`/participants?conference_call_id=${meeting.id}`);
    return body.find(({ id }: { id: number }) => id === participant_id).waiting_room_status;
  };
  await knocking.say('enter_waiting_room');
  await hanna.say('waiting_room_deny', { participant_id });
  expect(await seen()).toBe(WaitingRoomStatus.DENIED);
  // With the last page gone, `pagesOf` finds nothing and `participantDocument` gives the host
  // null, while the entry itself stays denied. That is why the status is back after `open` without
  // a second denial. The closing takes a moment to arrive, hence the poll.
  knocking.channel.close();
  await expect.poll(seen).toBeNull();
  await knocking.open();
  expect(await seen()).toBe(WaitingRoomStatus.DENIED);
});

test('whoever was removed hears nothing more, by no connection that they kept or open anew', async () => {
  const meeting = plan();
  const hanna = await host(meeting);
  const removed = await guest(meeting);
  await removed.join();
  const token = await removed.mediaToken();
  // Both are connected before the removal but join only after it, so the service has to judge them
  // when they join, not just when they connect.
  const [spare, hasty] = [await removed.media(), await removed.media()];
  await hanna.say('kick_participant', { participant_id: removed.self.id });
  for (const client of [spare, hasty]) client.say({ type: 'join', name: '', properties: {} });
  await expect.poll(() => [spare.end, hasty.end]).toEqual([{ ended: 'removed' }, { ended: 'removed' }]);
  expect([spare.heard, hasty.heard]).toEqual([[], []]);
  expect(await removed.mediaToken()).toBe(undefined);
  const people = await removed.visitor.get(`/participants?conference_call_id=${meeting.id}`);
  expect(people.status).toBe(403);
  // The token was given out before the removal and is refused now, already on connecting.
  expect((await removed.media(token)).end).toEqual({ refused: 'token' });
});

test('whoever hears the others is seen by them from the same moment, and only as long as they take part', async () => {
  const meeting = plan();
  await host(meeting);
  const listener = await guest(meeting);
  const client = await listener.media();
  // No `join_call` was sent: joining the media alone is enough to be shown as viewing, and muted.
  await client.join('');
  expect(listener.self).toMatchObject({ viewing_call: true, muted: 1 });
  // who says goodbye to the meeting is out of its media too
  await listener.say('leave_call');
  await expect.poll(() => client.end).toEqual({ ended: 'left' });
  await listener.say('raise_hand');
  expect(listener.self.hand_raised).toBe(null);

  const silent = await guest(meeting);
  await silent.join();
  const kept = await silent.media();
  await kept.join('');
  // The page is cut off without a goodbye. A sweep 11 seconds ahead still leaves them viewing,
  // because their media connection lasts; only when that is closed too do they count as gone.
  silent.channel.socket.terminate();
  await new Promise((resolve) => setTimeout(resolve, 100));
  sweepMeetings(service, Date.now() + 11_000);
  expect(silent.self.viewing_call).toBe(true);
  kept.socket.close(1000);
  await expect
    .poll(() => {
      // Swept anew at each poll, since one sweep could run before the service has noticed the
      // closed socket.
      sweepMeetings(service, Date.now() + 11_000);
      return silent.self.viewing_call;
    })
    .toBe(false);
});

test('whoever has to be silent can’t speak through the sound of a screen either', async () => {
  const meeting = plan();
  const hanna = await host(meeting);
  const guest1 = await guest(meeting);
  await guest1.join();
  const screen = await guest1.media();
  await screen.join(`c${guest1.self.id}`);
  await hanna.say('mute_all_participants');
  await expect.poll(() => screen.end).toEqual({ ended: 'not allowed' });
  const again = await guest1.media();
  again.say({ type: 'join', name: `c${guest1.self.id}`, properties: {} });
  await expect.poll(() => again.end).toEqual({ ended: 'not allowed' });
  // Leading lifts the silence. The last line needs no `expect`: the test fails if this join is
  // rejected.
  await hanna.say('add_moderator', { participant_id: guest1.self.id });
  await (await guest1.media()).join(`c${guest1.self.id}`);
});

test('whoever has to be silent can’t speak by their own telephone either', async () => {
  const meeting = plan();
  const hanna = await host(meeting);
  const [silent, speaker] = [await guest(meeting), await guest(meeting)];
  for (const one of [silent, speaker]) await one.join();
  await hanna.say('mute_all_participants');
  await hanna.say('unmute_participant', { participant_id: speaker.self.id });
  // Only these two timers are faked, and only once the pages have done their work over the
  // network; what `dial` sets going then runs its ten seconds at once.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const target = { country_code: 'US', phone_number: '+1 202 555 0141' };
  for (const { self } of [silent, speaker]) dial(service, meeting, self, target, self);
  dial(service, meeting, addTelephone(service, meeting, 'Nils'), target, hanna.self);
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  const telephones = meeting.participants.filter(({ is_internet }) => !is_internet);
  // Sorted as text, so the order tells nothing of who was dialled first. The two zeros belong to
  // the speaker and to the telephone that the host called, the 2 to the one who has to be silent.
  expect(telephones.map(({ on_call_status, muted }) => [on_call_status, muted]).sort()).toEqual([
    ['on_call', 0],
    ['on_call', 0],
    ['on_call', 2],
  ]);
});

test('strangers can’t have the host pay for calls without end, under whatever names they come', () => {
  const meeting = plan({ participant_limit: 2 });
  const call = (number: number) => {
    // Each caller is a new entry that dials for itself, so a count for each person would never get
    // beyond one. Numbers 0 to 99 make a hundred calls that go through; the next one throws.
    const stranger = addTelephone(service, meeting, `Guest ${number}`);
    dial(service, meeting, stranger, { country_code: 'US', phone_number: '+1 202 555 0148' }, stranger);
  };
  for (let number = 0; number < 100; number++) call(number);
  expect(() => call(100)).toThrow('Too many attempts');
});

test('whoever leads no more doesn’t lead in the media either, by a connection that they had ready', async () => {
  const meeting = plan();
  const hanna = await host(meeting);
  const former = await guest(meeting, `&moderator_token=${moderatorKey(service, meeting)}`);
  await former.join();
  const ready = await former.media();
  await hanna.say('remove_moderator', { participant_id: former.self.id });
  // Connected while still leading, joined afterwards: the role has to be the one held at the
  // moment of joining.
  expect((await ready.join('')).you.role).toBe('participant');
});

test('everybody has a name that others can read, and shows who they are with it', async () => {
  const meeting = plan();
  const one = await guest(meeting);
  const named = async (name: string) => {
    await one.say('update_name', { name });
    return one.self.name;
  };
  // A name of invisible characters alone is not taken, nor one that looks like another guest's
  // behind such a character, so 'Guest 1' stays both times. The thumb takes two UTF-16 units,
  // which makes 101 with the 99 letters; it is dropped whole, not cut in half. Spaces at the ends
  // and the mark that turns the writing direction go too.
  expect(await named('\u200b\u3164')).toBe('Guest 1');
  expect(await named('\u200bGuest 7')).toBe('Guest 1');
  expect(await named(`${'x'.repeat(99)}👍`)).toBe('x'.repeat(99));
  expect(await named(' Zoë \u202e')).toBe('Zoë');
});

test('a meeting that is encrypted from end to end is so still when all were cut off and come back', async () => {
  const meeting = plan();
  const leader = await host(meeting);
  const able = { features_e2ee: true };
  const before = await leader.media();
  await before.join('host', able);
  before.say({ type: 'encryption', on: true });
  await before.next('encryption');
  before.socket.close(1000);
  // The room has to be empty first, or the next join would merely find the encryption of those
  // still in it.
  await expect.poll(() => inMediaRoom(service, mediaRoom(meeting)).size).toBe(0);
  expect(await (await leader.media()).join('host', able)).toMatchObject({ encrypted: true });
});
