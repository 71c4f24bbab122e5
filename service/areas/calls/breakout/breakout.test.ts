/*
 * Plays hosts and guests in browsers against one running service, and checks what breakout rooms
 * let each of them see, hear and do. A Person opens a meeting or room over HTTP, subscribes to two
 * channels with the token it got, and then acts over the socket and reads pushes from it. The
 * checks compare replies and pushes with service.data, which the tests also change directly to set
 * up a state. The service is shared from the first test to the last, so meetings and settings
 * outlive the test that made them. A Person's id and meeting follow the room they opened last, so
 * ids of the main meeting must be saved before they move.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import { featureRules } from '../../people/features';
import { newParticipant, type Participant } from '../meetings/Participant';

const HANNAS_ROOM = '4829153301';
const OSKARS_ROOM = '4890387869';
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/** A person with one room after the other open in their browser. */
class Person {
  /**
   * The fields marked with ! are unset until come() and a successful open() have filled them.
   */
  visitor!: Visitor;
  id = 0;
  meeting = 0;
  code = '';
  channel!: Subscription;
  news!: Subscription;

  static async come(code: string, email?: string) {
    const person = new Person();
    person.code = code;
    person.visitor = await Visitor.open(service, email);
    // The status isn't looked at here: after a refusal the person would keep id 0 and have no
    // channels.
    await person.open(`/conf/fetch/${code}`);
    return person;
  }

  /** A host in their own room. */
  static host(email: string) {
    // Reads the address from the service's own accounts, so an unknown email fails at once with a
    // TypeError on the next line.
    const account = service.data.accounts.find(({ person }) => person.email === email)!;
    return Person.come(account.conference_code!, email);
  }

  async open(address: string) {
    const { status, body } = await this.visitor.get(address);
    // A refusal comes back as a bare number and changes nothing: id, meeting and channels stay
    // those of the place they were in. That is why a test can try a forbidden room and go on with
    // the same person.
    if (status !== 200) return status;
    this.id = body.participant.participant_id;
    this.meeting = body.id;
    const participant_token = body.participant.token;
    // The earlier channels are replaced but not closed. Calling open() twice therefore leaves two
    // pages in two meetings at once, while goTo() moves a single page.
    this.channel = this.visitor.subscribe('ParticipantsChannel', { participant_token });
    this.news = this.visitor.subscribe('UpdateClientsChannel', { participant_token });
    // Both subscriptions must stand before joining, or the pushes that joining sets off could be
    // missed.
    await Promise.all([this.channel.confirmed, this.news.confirmed]);
    await this.say('join_call', { audio: true, muted: false });
    return body;
  }
  goTo = async (room: number) => {
    // Leaving has to go out before the channel closes, as it travels over that channel.
    await this.say('leave_call');
    this.channel.close();
    this.news.close();
    return this.open(`/conf/fetch?conference_call_id=${room}`);
  };
  async say(action: string, data: object = {}) {
    this.channel.perform(action, data);
    // Frames on one socket arrive in order, so the pong shows that the action sent before the ping
    // has been read. Work that the service finishes later isn't covered; tests wait for that with
    // vi.waitFor or a push.
    const answered = new Promise((resolve) => this.channel.socket.once('pong', resolve));
    this.channel.socket.ping();
    await answered;
  }
  /** Their own record, as their page last heard of it. */
  get record(): Participant {
    // Looked up in the service's data at each use, by the current meeting and id. After goTo() it
    // is the record in the new room, with another id but the same person_id.
    return service.data.meetings
      .find(({ id }) => id === this.meeting)!
      .participants.find(({ id }) => id === this.id)!;
  }
  /** Waits for a push of this name that says this. */
  async hear(name: string, said: Record<string, unknown> = {}) {
    // Pushes that don't match are taken off the queue and lost, so calls must follow the order in
    // which the news comes. If none matches, this waits until the test's time limit.
    for (;;) {
      const push = await this.news.next();
      // Compared with ===, so only plain values can be asked for, not objects. With nothing asked
      // for, the first push of the name will do.
      const isMeant = Object.entries(said).every(([field, value]) => push.content[field] === value);
      if (push.name === name && isMeant) return push.content;
    }
  }
  /** Waits until their page is told this of themselves. */
  async learn(field: string, value: unknown): Promise<Record<string, unknown>> {
    for (;;) {
      const push = await this.channel.next();
      // People come either as a bare list or under participants; a push with neither counts as an
      // empty list and is skipped.
      const people = Array.isArray(push) ? push : (push.participants ?? []);
      const told = people.find((one: Record<string, unknown>) => one.id === this.id && one[field] === value);
      if (told) return told;
    }
  }
}

/**
 * In the meeting this field holds the id of the regular room that somebody is asked to, or null.
 */
const INVITED = 'breakout_invitation_conference_call_id';
/**
 * In a room this field holds the id of another room to go to, -1 for back to the meeting, or null
 * to stay.
 */
const MOVED = 'new_breakout_invitation_conference_call_id';

test('whoever was sent to the waiting room hears no room of the meeting, until they are let in again', async () => {
  const host = await Person.host('hanna@northlight.example');
  const kwame = await Person.come(host.code);
  // Taken before Kwame opens the room: person_id is the same in both places, but the participant
  // id is that of the meeting, and the host acts there.
  const { person_id, id: participant_id } = kwame.record;
  const admin = `/breakout_admin/${host.meeting}`;
  const rooms = [{ name: 'Prices', person_ids: [person_id] }];
  const [{ id }] = (await host.visitor.post(`${admin}/create_or_update`, { rooms })).body;
  // both at once, each on a page of its own
  await kwame.open(`/conf/fetch?conference_call_id=${id}`);
  expect(kwame.record.inside).toBe(1);
  await host.say('send_to_waiting_room', { participant_id });
  await kwame.say('join_call', { audio: true });
  expect(kwame.record.inside).toBe(0);
  await host.say('waiting_room_allow', { participant_id });
  // goTo() doesn't throw on a refusal, so the check of inside is what proves that the room took
  // them in again.
  await kwame.goTo(id);
  expect(kwame.record.inside).toBeGreaterThan(0);
  // The next test has the same host on the same service, so this meeting is ended first.
  await host.say('end_call');
});

test('splits a meeting, and has everybody back a minute after the rooms were closed', async () => {
  const host = await Person.come(HANNAS_ROOM, 'hanna@northlight.example');
  const [ines, kwame] = [await Person.come(HANNAS_ROOM), await Person.come(HANNAS_ROOM)];
  const main = host.meeting;
  const admin = `/breakout_admin/${main}`;
  const plan = (rooms: object[], who = host) => who.visitor.post(`${admin}/create_or_update`, { rooms });

  // only who leads sees and changes the rooms, and only people of this meeting have a place in them
  const forbidden = [
    await ines.visitor.get(admin),
    await plan([], ines),
    await ines.visitor.post(`${admin}/close_all`, {}),
    await ines.visitor.post(`${admin}/message`, { content: 'Hello' }),
    await ines.visitor.post(`${admin}/one_on_one`, { person_id: kwame.record.person_id }),
    await (await Visitor.open(service)).get(admin),
  ];
  // Five tries by a guest of the meeting and one by a visitor who isn't in it at all.
  expect(forbidden.map(({ status }) => status)).toEqual(Array(6).fill(403));
  const [inesId, kwameId] = [ines.record.person_id, kwame.record.person_id];
  // The 1 is nobody of this meeting and is dropped. Ines is asked for twice and stays in the first
  // room that names her. A blank name becomes the room's position, here "Room 2".
  const { body: rooms } = await plan([
    { name: 'Prices', person_ids: [inesId, 1] },
    { name: ' ', person_ids: [kwameId, inesId] },
  ]);
  expect(rooms).toMatchObject([
    { name: 'Prices', person_ids: [inesId], closing: false },
    { name: 'Room 2', person_ids: [kwameId], locked_person_ids: [] },
  ]);
  const [first, second] = rooms.map(({ id }: { id: number }) => id);
  await ines.learn(INVITED, first);

  // a room opens for those who belong there
  expect(await kwame.open(`/conf/fetch?conference_call_id=${first}`)).toBe(404);
  // Kwame's 404 above left him in the meeting. Ines belongs here, so admitToRoom puts her on the
  // room's list with the role she has in the meeting, which is not that of a moderator.
  expect(await ines.goTo(first)).toMatchObject({
    subject: 'Prices',
    is_breakout: true,
    primary_conference_call_id: main,
    primary_path: `/conf/call/${HANNAS_ROOM}`,
    participant: { moderator: false },
  });
  expect(ines.record).toMatchObject({ person_id: inesId, muted: 0, inside: 1 });
  await kwame.goTo(second);

  await host.visitor.post(`${admin}/message`, { content: 'Ten minutes left' });
  // A chat room has the id of its meeting, so one message to all is stored three times: in the
  // meeting and in both rooms.
  const said = service.tables.messages.find({ chat_room_id: [main, first, second] });
  expect(said.map(({ content, name }) => [content, name])).toEqual(
    Array(3).fill(['Ten minutes left', 'Hanna Berg']),
  );

  // a call for help ends when somebody comes
  const help = (room: number) =>
    ines.visitor.post(`${admin}/request_help`, { breakout_conference_call_id: room, person_id: kwameId });
  // Ines is in the first room only, so asking for the second is refused. The body names Kwame, yet
  // the push below names Ines: who asks is taken from the session, not from what was sent.
  expect([(await help(second)).status, (await help(first)).status]).toEqual([403, 200]);
  expect(await host.hear('breakout_help_request')).toEqual({
    breakout: { id: first, subject: 'Prices' },
    person: { name: ines.record.name },
  });
  expect((await host.visitor.get(admin)).body[0].help_requested).toBe(true);
  await host.goTo(first);
  await ines.hear('breakout_cancel_help_request');
  const { body: now } = await host.visitor.get(admin);
  // The host was never put on the room's list but went in, and so is shown there as locked.
  expect(now[0]).toMatchObject({ help_requested: false, locked_person_ids: [host.record.person_id] });

  // whoever is put elsewhere is sent there
  await plan([{ id: second, name: 'Room 2', person_ids: [inesId, kwameId, host.record.person_id] }]);
  // Ines still sits in the first room. Her regular room is now the second, so the field gives its
  // id rather than -1.
  await ines.learn(MOVED, second);
  await ines.goTo(second);

  // the lock of the meeting doesn't hold those who come back
  service.data.meetings.find(({ id }) => id === main)!.locked = true;
  await host.visitor.post(`${admin}/close_all`, {});
  // Seconds are rounded up, so a push a few milliseconds after closing still says 60: 59.995
  // becomes 60.
  await host.hear('update_meeting', { breakout_closing: true, breakout_closes_in: 60 });
  // Once the rooms are closing, the plan can't be changed any more.
  expect((await plan([])).status).toBe(409);
  const { now: clock } = Date;
  // The service runs in this process, so it sees the moved clock too: 61 seconds is just past the
  // 60 that were announced. Timers still run in real time.
  const late = vi.spyOn(Date, 'now').mockImplementation(() => clock() + 61_000);
  await Promise.all([ines.learn(MOVED, -1), kwame.hear('close_breakout'), host.hear('close_breakout')]);
  late.mockRestore();
  // The meeting is locked by now. admitToRoom set last_open_visit one past the visit Kwame had
  // when he entered the room, so a visit of 1 gives 2, and coming back counts as being before the
  // lock.
  expect(await kwame.goTo(main)).toMatchObject({ is_breakout: false, participant: { passes_lock: true } });
  await host.goTo(main);

  // a page that slept through it all learns it when it is loaded again
  service.data.meetings.find(({ id }) => id === second)!.breakout!.closes_at = 0;
  await host.hear('breakout_closed');
  // A plain request instead of open(), since Ines only loads the page of the closed room and
  // doesn't join it. breakout_closed is true because the room is over while its meeting isn't.
  const { body: closed } = await ines.visitor.get(`/conf/fetch?conference_call_id=${second}`);
  expect(closed).toMatchObject({
    breakout_closed: true,
    is_active: false,
    primary_path: `/conf/call/${HANNAS_ROOM}`,
  });
  expect((await host.visitor.get(admin)).body).toEqual([]);
}, 30_000);

test('takes one person aside, and whoever is blocked out of every room', async () => {
  const host = await Person.come(OSKARS_ROOM, 'oskar@northlight.example');
  const [ines, kwame] = [await Person.come(OSKARS_ROOM), await Person.come(OSKARS_ROOM)];
  const main = host.meeting;
  const admin = `/breakout_admin/${main}`;
  const guest = { person_id: ines.record.person_id };
  expect((await host.visitor.post(`${admin}/one_on_one`, guest)).status).toBe(200);
  await host.hear('update_meeting', { instant_breakout_open: true });
  // The room was made last, so it is at the end of the list; this holds only while nothing else
  // opens a meeting in between.
  const room = service.data.meetings.at(-1)!.id;
  await ines.learn('instant_breakout_invitation', room);
  expect(await kwame.open(`/conf/fetch?conference_call_id=${room}`)).toBe(404);
  await ines.goTo(room);
  // Ines wasn't waiting at the door, so the room is instant without being a waiting room one.
  expect(await host.goTo(room)).toMatchObject({ is_instant_breakout: true, is_waiting_room_breakout: false });
  const end = { breakout_conference_call_id: room, instant_breakout: true };
  expect((await ines.visitor.post(`${admin}/close_all`, end)).status).toBe(403);
  await host.visitor.post(`${admin}/close_all`, end);
  // The clock isn't moved here and the test has 30 seconds, so this room closes without the minute
  // that regular rooms get.
  await ines.hear('close_breakout');
  await ines.goTo(main);
  await host.goTo(main);
  await host.hear('update_meeting', { instant_breakout_open: false });

  const { body } = await host.visitor.post(`${admin}/create_or_update`, {
    rooms: [{ name: 'Prices', person_ids: [guest.person_id] }],
  });
  // Saved before goTo(), which replaces ines.id with her id in the room. The host stays in the
  // meeting and must name her by the id there.
  const participant_id = ines.id;
  await ines.goTo(body[0].id);
  await host.say('block_participant', { participant_id });
  expect(await ines.hear('participant_blocked')).toMatchObject({ blocked: true });
  expect(ines.record.inside).toBe(0);
  // Blocked people get 403 from admitToRoom before it asks whether they belong, unlike the 404 for
  // somebody who has no place in the room.
  expect(await ines.open(`/conf/fetch?conference_call_id=${body[0].id}`)).toBe(403);

  // taken back, it doesn't return with the next news of the room
  await host.say('unblock_participant', { participant_id });
  await host.visitor.post(`${admin}/create_or_update`, { rooms: [{ id: body[0].id, person_ids: [] }] });
  // The mark is kept on two records, the one in the meeting and the one in the room, and must be
  // gone from both.
  const both = service.data.meetings.filter(({ id }) => id === main || id === body[0].id);
  expect(both.map(({ participants }) => participants.some(({ blocked }) => blocked))).toEqual([false, false]);
}, 30_000);

test('keeps whoever was removed or has moved on out of the room that they were in', async () => {
  const host = await Person.host('marta@northlight.example');
  const [ines, kwame] = [await Person.come(host.code), await Person.come(host.code)];
  const main = host.meeting;
  const admin = `/breakout_admin/${main}`;
  const people = [ines.record.person_id, kwame.record.person_id];
  const plan = async (rooms: object[]) =>
    (await host.visitor.post(`${admin}/create_or_update`, { rooms })).body;
  const [prices, dates] = await plan([
    { name: 'Prices', person_ids: [people[0]] },
    { name: 'Dates', person_ids: [people[1]] },
  ]);
  const participant_id = ines.id;
  await ines.goTo(prices.id);
  // The reply carries the token for this room, which the chat subscription needs.
  const { participant } = await kwame.goTo(dates.id);
  const chat = kwame.visitor.subscribe('ConferenceChatChannel', { participant_token: participant.token });
  await chat.confirmed;
  const read = async () => (await kwame.visitor.get(`/chat_messages?chat_room_id=${dates.id}`)).status;
  expect(await read()).toBe(200);

  // a request for help ends when whoever asked has left
  await kwame.visitor.post(`${admin}/request_help`, {});
  await host.hear('breakout_help_request');
  // The returned rooms are spread so that their ids stay and they are changed, not made anew.
  // Kwame loses his place in Dates while he is still in it.
  await plan([
    { ...prices, person_ids: people },
    { ...dates, person_ids: [] },
  ]);
  await kwame.goTo(prices.id);
  await host.hear('breakout_cancel_help_request', { breakout_conference_call_id: dates.id });
  // read() asks for the chat of Dates even after Kwame has moved. The right to it ends a little
  // later than the move, so this tries again for up to four seconds.
  await vi.waitFor(async () => expect(await read()).toBe(403), 4_000);

  // the address of a room is no way past the lock
  service.data.meetings.find(({ id }) => id === main)!.locked = true;
  await host.say('kick_participant', { participant_id });
  // Ines was removed by her id in the meeting, yet the news reaches her in the room.
  await ines.hear('participant_kicked');
  expect(await ines.open(`/conf/fetch?conference_call_id=${prices.id}`)).toBe(403);
  // nor read on there
  const summary = async ({ visitor }: Person) => (await visitor.get(`/call_summary/${prices.id}`)).status;
  // Kwame, who is still in the room, may read its summary; Ines has lost it along with her place.
  expect([await summary(ines), await summary(kwame)]).toEqual([401, 200]);

  // whoever was in a room when the meeting ended has nowhere to go back to
  await host.say('end_call');
  await vi.waitFor(() => expect(kwame.record.inside).toBe(0));
  const { body } = await kwame.visitor.get(`/conf/show_conference?id=${prices.id}`);
  // breakout_closed would invite them back to the meeting. It stays false here because the meeting
  // is over as well.
  expect(body).toMatchObject({ is_past: true, breakout_closed: false });
  // The field may be missing or null; both mean that they are sent nowhere.
  expect((await kwame.learn('on_call_status', 'left_call'))[MOVED] ?? null).toBeNull();
}, 30_000);

test('keeps whoever was removed in a room out of the locked meeting', async () => {
  const host = await Person.host('yuki@northlight.example');
  const ines = await Person.come(host.code);
  const { body: rooms } = await host.visitor.post(`/breakout_admin/${host.meeting}/create_or_update`, {
    rooms: [{ name: 'Prices', person_ids: [ines.record.person_id] }],
  });
  service.data.meetings.find(({ id }) => id === host.meeting)!.locked = true;
  await ines.goTo(rooms[0].id);
  await host.goTo(rooms[0].id);
  // Loads the meeting's page without joining, so Ines stays in the room. She passes although the
  // lock was closed before she left, since going into the room let her back.
  const { body: before } = await ines.visitor.get(`/conf/fetch/${host.code}`);
  expect(before.participant.passes_lock).toBe(true);
  // Both are in the room now, so ines.id is her id there. The removal must reach her record in the
  // meeting as well, or she could return past the lock.
  await host.say('kick_participant', { participant_id: ines.id });
  await ines.hear('participant_kicked');
  const { body } = await ines.visitor.get(`/conf/fetch/${host.code}`);
  expect(body.participant.passes_lock).toBe(false);
}, 30_000);

test('takes nobody out of a room that was opened while another host was planning', async () => {
  const host = await Person.host('leila@northlight.example');
  const [ines, kwame] = [await Person.come(host.code), await Person.come(host.code)];
  const [inesId, kwameId] = [ines.record.person_id, kwame.record.person_id];
  const plan = async (rooms: object[]) =>
    (await host.visitor.post(`/breakout_admin/${host.meeting}/create_or_update`, { rooms })).body;
  await plan([{ name: 'Room 1', person_ids: [inesId], new: true }]);
  // The second host's plan repeats Room 1 as new and also wants Ines elsewhere. She stays where
  // the first plan put her.
  const rooms = await plan([
    { name: 'Room 1', person_ids: [inesId], new: true },
    { name: `${'x'.repeat(99)}👋`, person_ids: [kwameId, inesId], new: true },
    { name: '\u200b\u202e', person_ids: [], new: true },
  ]);
  // The lists must be equally long, so there is one Room 1 and not two. The long name has 101
  // UTF-16 units, as the emoji takes two; it is dropped whole instead of being cut in half. A name
  // of invisible characters counts as blank and becomes "Room 3".
  expect(rooms).toMatchObject([
    { name: 'Room 1', person_ids: [inesId] },
    { name: 'x'.repeat(99), person_ids: [kwameId] },
    { name: 'Room 3', person_ids: [] },
  ]);
}, 30_000);

test('shows the people of an event to whoever leads it from one of its rooms', async () => {
  // This rule is not taken away again, so the feature stays on for the tests that follow.
  featureRules.of(service).add((features) => features.set(FeatureType.EVENT_CONFERENCES, undefined));
  const host = await Person.host('amara@northlight.example');
  const main = service.data.meetings.find(({ id }) => id === host.meeting)!;
  main.waiting_room = true;
  const [ines, kwame] = [await Person.come(host.code), await Person.come(host.code)];
  await ines.say('enter_waiting_room');
  const { person_id } = ines.record;
  // Ines is still waiting, and admitToRoom lets waiting people into no other kind of room than
  // "waiting". Her goTo() below depends on that.
  expect((await host.visitor.post(`/breakout_admin/${main.id}/one_on_one`, { person_id })).status).toBe(200);
  const room = service.data.meetings.at(-1)!.id;
  await Promise.all([ines.goTo(room), host.goTo(room)]);

  await kwame.say('enter_waiting_room');
  const waiting = { id: kwame.id, meeting_id: main.id, waiting_room_status: 1 };
  // The host listens on the room's channel, yet is told of somebody waiting in the meeting. Each
  // try takes one push off the queue until the right one comes.
  await vi.waitFor(
    async () => expect((await host.channel.next()).participants).toMatchObject([waiting]),
    5_000,
  );
  const seen = async (who: Person) =>
    (await who.visitor.get(`/participants?conference_call_id=${room}`)).body.map(
      (one: { id: number }) => one.id,
    );
  expect(await seen(host)).toContain(kwame.id);
  // Ines is no leader: she sees the two who are in the room and nobody from the meeting. Sets are
  // compared because the order doesn't matter.
  expect(new Set(await seen(ines))).toEqual(new Set([ines.id, host.id]));

  // Without the rights of a moderator this does nothing, so Kwame's status stays at 1 until the
  // host allows him and it becomes 2.
  await ines.say('waiting_room_allow', { participant_id: kwame.id });
  expect(kwame.record.waiting_room_status).toBe(1);
  await host.say('waiting_room_allow', { participant_id: kwame.id });
  expect(kwame.record.waiting_room_status).toBe(2);
}, 30_000);

test('has in its rooms the rights of the meeting, a chat for all, and a recorder that stays', async () => {
  const host = await Person.host('jonas@northlight.example');
  const ines = await Person.come(host.code);
  const main = service.data.meetings.find(({ id }) => id === host.meeting)!;
  Object.assign(main, { conference_mode: 'PRESENTATION_MODE', chat: 'moderator', muted: true });
  const { person_id } = ines.record;
  const { body: rooms } = await host.visitor.post(`/breakout_admin/${main.id}/create_or_update`, {
    rooms: [{ name: 'Prices', person_ids: [person_id] }],
  });
  const room = service.data.meetings.find(({ id }) => id === rooms[0].id)!;
  // The meeting's limits on chat and sound are not taken over by its rooms.
  expect(room).toMatchObject({ chat: 'open_and_private_chat', muted: false });
  await ines.goTo(room.id);
  await host.goTo(room.id);
  await host.say('add_moderator', { participant_id: ines.id });
  // Searched by person_id, since the id that the host named is the one in the room. The new role
  // has to hold in the meeting too.
  expect(main.participants.find((one) => one.person_id === person_id)!.role).toBe('moderator');

  // Put on the list directly, with a person_id that no room was given. By the rule for guests it
  // could be sent back with -1; recorders are exempt, so the field is null.
  const recorder = newParticipant({ id: service.newId(), person_id: 0, name: 'Recorder', recorder: true });
  room.participants.push(recorder);
  const { body: people } = await host.visitor.get(`/participants?conference_call_id=${room.id}`);
  expect(people.find(({ id }: { id: number }) => id === recorder.id)[MOVED]).toBeNull();
}, 30_000);

test('tells each room its own news, though all have the access code of the meeting', async () => {
  const host = await Person.host('rafael@northlight.example');
  const main = host.meeting;
  const { body: rooms } = await host.visitor.post(`/breakout_admin/${main}/create_or_update`, {
    rooms: [{ name: 'Prices', person_ids: [] }],
  });
  // No one was assigned to this room, yet the host can enter it as the one who leads.
  const { participant } = await host.goTo(rooms[0].id);
  // The code is the same for the meeting and its rooms, so the token has to tell which of them is
  // meant.
  const news = host.visitor.subscribe('ConferenceCallChannel', {
    pin: host.code,
    participant_token: participant.token,
  });
  await news.confirmed;
  const endEncryption = (id: number) =>
    host.visitor.put(`/conf/disable_e2ee/${id}`, { reason: 'unsupported' });
  expect((await endEncryption(main)).status).toBe(200);
  const heard = news.next();
  // A request for a meeting that doesn't exist serves as a measure of time: news of the meeting,
  // sent before it, would have come by the time it is answered.
  const nothing = endEncryption(0).then(() => 'nothing');
  expect(await Promise.race([heard, nothing])).toBe('nothing');
  await endEncryption(rooms[0].id);
  // The same promise as in the race, so this is the first news of all, and it came from the room.
  expect(await heard).toEqual({ event: 'DISABLE_E2EE' });
}, 30_000);

test('has only the guest wait while a moderator talks with them at the door, and fetches whoever is left alone', async () => {
  const host = await Person.host('marta@northlight.example');
  const main = service.data.meetings.find(({ id }) => id === host.meeting)!;
  const helper = await Person.come(host.code);
  await host.say('add_moderator', { participant_id: helper.id });
  // Set after the helper came in and before the guest does, so that only the guest has to wait.
  Object.assign(main, { waiting_room: true, is_encrypted: true });
  const guest = await Person.come(host.code);
  await guest.say('enter_waiting_room');
  const { person_id } = guest.record;
  await helper.visitor.post(`/breakout_admin/${main.id}/one_on_one`, { person_id });
  const room = service.data.meetings.at(-1)!;
  expect(room.is_encrypted).toBe(true);
  // Both get other ids in the room, while the list and the host's actions below use those of the
  // meeting.
  const atMain = { helper: helper.id, guest: guest.id };
  await Promise.all([helper.goTo(room.id), guest.goTo(room.id)]);

  const seen = async () => {
    const { body } = await host.visitor.get(`/participants?conference_call_id=${main.id}`);
    const of = (id: number) => body.find((one: { id: number }) => one.id === id);
    return [of(atMain.helper), of(atMain.guest)].map((one) => one.twin_in_waiting_room_breakout);
  };
  // Both have a twin in the room, but only the guest's status is that of waiting.
  expect(await seen()).toEqual([false, true]);
  // The helper isn't waiting, so there is nothing to deny and the status stays null.
  await host.say('waiting_room_deny', { participant_id: atMain.helper });
  expect(main.participants.find(({ id }) => id === atMain.helper)!.waiting_room_status).toBeNull();
  await host.say('waiting_room_allow', { participant_id: atMain.guest });
  // The guest is still in the room; the mark goes because they no longer wait.
  expect(await seen()).toEqual([false, false]);

  // they don't come back, or only to the meeting
  await helper.say('leave_call');
  const { now: clock } = Date;
  await vi.waitFor(() => expect(helper.record.viewing_call).toBe(false));
  // once it is seen that nobody leads there any more
  await new Promise((resolve) => setTimeout(resolve, 1_100));
  const late = vi.spyOn(Date, 'now').mockImplementation(() => clock() + 25_000);
  await guest.hear('close_breakout');
  late.mockRestore();

  await guest.goTo(main.id);
  await helper.goTo(main.id);
  const again = { person_id: guest.record.person_id };
  // The room that closed doesn't stand in the way of another talk with the same guest.
  expect((await helper.visitor.post(`/breakout_admin/${main.id}/one_on_one`, again)).status).toBe(200);
  const next = service.data.meetings.at(-1)!.id;
  await Promise.all([helper.goTo(next), guest.goTo(next)]);
  await helper.goTo(main.id);
  // The clock isn't moved this time: the helper is back in the meeting and not merely gone, and
  // the guest is told within the test's limit.
  await guest.hear('close_breakout');
}, 30_000);
