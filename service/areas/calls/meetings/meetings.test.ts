/*
 * Drives a running service through requests and push channels, as browsers would, and checks what
 * people in a meeting see, may do and are told. The tests share one service, and nearly all plan
 * meetings of their own in it. Helpers open a visitor's page and read its pushes. Actions on a
 * channel return no result, so a test waits for a later push or polls before it looks into the
 * service's data, which it can read and change directly.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import { planMeeting } from '../../../testing/planMeeting';
import { sweepMeetings } from './attendance';
import { commands } from './commands';
import { joinKey, moderatorKey } from './keys';
import type { Meeting } from './Meeting';
import type { Participant } from './Participant';
import { addTelephone } from './telephone';
import { openVisit } from './visits';

/**
 * Shared by the tests below, so accounts, contacts and mails that one of them changes stay changed
 * for those that follow.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * The account that leads the planned meetings: whoever signs in with it comes in as organizer.
 */
const HOST = 'hanna@northlight.example';

async function signIn(email = HOST) {
  const account = service.data.accounts.find(({ person }) => person.email === email)!;
  return { visitor: await Visitor.open(service, email), account };
}

/**
 * Reads the service when it is called, so it works inside a test but not while the tests are being
 * collected, before beforeAll has run.
 */
const plan = (more?: Partial<Meeting>) => planMeeting(service, more);

/**
 * One open page. Two of them can share a visitor and an id, as two tabs of a browser do. The
 * channel is replaced when a test reconnects; the list is the first push and stays as it was then.
 */
interface Person {
  visitor: Visitor;
  id: number;
  token: string;
  channel: Subscription;
  // biome-ignore lint/suspicious/noExplicitAny: a test looks at whatever came
  list: any[];
}

/** Opens the meeting as a page does: fetch, then the participants channel. */
async function open(meeting: Meeting, visitor: Visitor, query = ''): Promise<Person> {
  // The query is appended as it is, so it has to begin with "&", as in "&join_token=...".
  const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}?access_code=true${query}`);
  const { participant_id: id, token } = body.participant;
  const channel = visitor.subscribe('ParticipantsChannel', { participant_token: token });
  // Whoever still has to give a passcode gets no token, and then there is no list to wait for.
  return { visitor, id, token, channel, list: token ? await channel.next() : [] };
}
/**
 * A new visitor at each call, so two calls bring two different guests into the meeting.
 */
const openAsGuest = async (meeting: Meeting, query?: string) =>
  open(meeting, await Visitor.open(service), query);
const openAsHost = async (meeting: Meeting) => open(meeting, (await signIn()).visitor);

/** The next push that says this of the participant. */
async function until(person: Person, id: number, fields: object) {
  // Pushes that don't fit are used up on the way, and a later next() won't see them again. The
  // loop has no limit of its own: if nothing fits, the test runner's timeout ends it.
  for (;;) {
    const message = await person.channel.next();
    // A push is either the bare list of participants or an object that may carry some of them;
    // other news counts as an empty list.
    const records = Array.isArray(message) ? message : (message.participants ?? []);
    const found = records.find((record: { id: number }) => record.id === id);
    // Values are compared with ===, so fields can name numbers, strings, booleans and null, but no
    // nested objects. Empty fields accept the next push that mentions the participant.
    if (found && Object.entries(fields).every(([key, value]) => found[key] === value)) return found;
  }
}

test('whoever was cut off learns how the meeting goes now', async () => {
  const meeting = plan();
  const guest = await openAsGuest(meeting);
  // Changes the service's own object, which pushes nothing. The guest can learn of it only from
  // what the channel says when they subscribe.
  Object.assign(meeting, { conference_mode: 'FOCUS_MODE', locked: true });
  const channel = guest.visitor.subscribe('UpdateClientsChannel', { participant_token: guest.token });
  expect(await channel.next()).toMatchObject({
    name: 'update_meeting',
    content: { conference_mode: 'FOCUS_MODE', locked: true, participant: null },
  });
});

describe('people in a meeting', () => {
  test('see each other come, rename themselves, raise a hand and go', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    expect(guest.list.map(({ name, role }) => [name, role])).toEqual([
      ['Hanna Berg', 'organizer'],
      ['Guest 1', 'participant'],
    ]);
    // The spaces around the name are there to be trimmed: the host is shown "Nora Falk".
    guest.channel.perform('update_name', { name: ' Nora Falk ' });
    await until(host, guest.id, { name: 'Nora Falk' });
    // The guest's channel has not been read since the first list, so the pushes come in order:
    // first news of a change, then the whole list with both people.
    expect(await guest.channel.next()).toMatchObject({ event: 'update_participants' });
    expect(await guest.channel.next()).toHaveLength(2);

    guest.channel.perform('join_call', { audio: true, muted: true });
    await until(host, guest.id, { on_call_status: 'on_call', viewing_call: true });
    guest.channel.perform('raise_hand');
    // No field to wait for, so the next push about the guest must carry the raised hand already,
    // as a number above 0.
    expect((await until(host, guest.id, {})).hand_raised).toBeGreaterThan(0);
    host.channel.perform('lower_hand', { participant_id: guest.id });
    await until(host, guest.id, { hand_raised: null });
    guest.channel.perform('leave_call');
    await until(host, guest.id, { on_call_status: 'left_call', viewing_call: false });
  });

  test('keep their place when the connection drops, and get it back when it took too long', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    guest.channel.perform('join_call', { audio: true, muted: false });
    await until(host, guest.id, { on_call_status: 'on_call' });

    const reconnect = async () => {
      guest.channel = guest.visitor.subscribe('ParticipantsChannel', { participant_token: guest.token });
      return guest.channel.next();
    };
    // Listens before the socket is closed, so that the event cannot be missed.
    const closed = new Promise((resolve) => guest.channel.socket.on('close', resolve));
    guest.channel.close();
    await closed;
    // Muted while they are away: the change has to be there when they come back, which shows that
    // they return to the same participant.
    host.channel.perform('mute_participant', { participant_id: guest.id });
    await until(host, guest.id, { muted: 1 });
    // Swept at the present time, just after the connection was lost. That is too early to count
    // the guest as gone, so they are still "on_call" below.
    sweepMeetings(service);
    expect(await reconnect()).toContainEqual(
      expect.objectContaining({ id: guest.id, on_call_status: 'on_call', muted: 1 }),
    );

    guest.channel.socket.terminate();
    await expect
      .poll(() => {
        // Eleven seconds ahead is long enough for the guest to count as gone. It is swept again at
        // each poll, since the service may notice the broken socket a little later than the first
        // sweep.
        sweepMeetings(service, Date.now() + 11_000);
        return meeting.participants.find(({ id }) => id === guest.id)!.on_call_status;
      })
      .toBe('left_call');
    await until(host, guest.id, { on_call_status: 'left_call' });
    // Subscribing with the same token is enough to be back on the call; no "join_call" is sent.
    await reconnect();
    await until(host, guest.id, { on_call_status: 'on_call', viewing_call: true });
  });

  test('are seen when they hear the others, whatever their client keeps to itself', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    const { body } = await guest.visitor.get(`/config/web_phone?participant_id=${guest.id}`);
    // The media connection is opened by hand, beside the participants channel. Replacing "http" by
    // "ws" also turns "https" into "wss".
    const socket = new WebSocket(`${service.url.replace('http', 'ws')}/signalling?room=id-${meeting.id}`);
    const say = (message: object) => socket.send(JSON.stringify(message));
    socket.on('open', () => say({ hello: { token: body.video.mediaToken, received: 0 } }));
    // Waits for the answer to the greeting before joining, and below for the answer to the join
    // before looking at the meeting.
    await new Promise((resolve) => socket.once('message', resolve));
    say({ n: 1, ack: 0, body: { type: 'join', name: '', properties: {} } });
    await new Promise((resolve) => socket.once('message', resolve));
    // No "join_call" was sent: the join on the media connection alone has started the meeting and
    // put the guest on the call.
    expect(meeting.started_at).not.toBe(null);
    await until(host, guest.id, { on_call_status: 'on_call', viewing_call: true });
    socket.close(1000);
    await until(host, guest.id, { viewing_call: false });
  });

  test('are called only by a number, and again after the service was away', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const wish = { id: meeting.id, dialout_self: true };
    // A wish to be called that names no number is refused, and leaves no telephone behind: the one
    // participant is the host.
    expect((await host.visitor.put('/conf/add_participants', wish)).status).toBe(422);
    expect(meeting.participants).toHaveLength(1);

    // A service of its own, because it is stopped and started again on the same folder, which the
    // shared one could not be in the middle of the tests.
    const before = await startTestService();
    const telephone = addTelephone(before, before.data.meetings[0]!, 'Nils Ek');
    // A call under way when the service stops cannot be taken up again, so it reads "cancelled"
    // after the restart.
    telephone.dialout_status = 'dialed';
    await before.stop();
    const after = await startTestService({ folder: before.folder });
    expect(after.data.meetings[0]!.participants.at(-1)).toMatchObject({
      name: 'Nils Ek',
      dialout_status: 'cancelled',
    });
    await after.close();
  });

  test('are whoever their session says, in each browser and on each page', async () => {
    const meeting = plan();
    const { visitor } = await signIn();
    // Opened one after the other, so that the second page finds the participant whom the first one
    // brought in.
    const [first, second] = [await open(meeting, visitor), await open(meeting, visitor)];
    expect(second.id).toBe(first.id);
    second.channel.perform('join_call', { audio: true, muted: true });
    await until(second, first.id, { on_call_status: 'on_call' });
    // The page that was left behind says goodbye late.
    first.channel.perform('leave_call');
    // Sent on the same channel after the goodbye. When the new name arrives, the goodbye has been
    // dealt with too, and the status can be checked. Other tests use a change of name in the same
    // way.
    first.channel.perform('update_name', { name: 'Hanna B.' });
    await until(second, first.id, { name: 'Hanna B.' });
    expect(meeting.participants[0]).toMatchObject({ on_call_status: 'on_call' });

    const stranger = await Visitor.open(service);
    const id = `conference_call_id=${meeting.id}`;
    // Knowing the ids is not enough: a session that has not opened the meeting gets neither its
    // list, nor the meeting, nor the telephone settings of somebody in it.
    expect((await stranger.get(`/participants?${id}`)).status).toBe(403);
    expect((await stranger.get(`/conf/fetch?${id}`)).status).toBe(404);
    expect((await stranger.get(`/config/web_phone?participant_id=${first.id}`)).status).toBe(403);
    // One character more spoils the token, and the subscription is turned down: "confirmed" then
    // yields false.
    const forged = stranger.subscribe('ParticipantsChannel', { participant_token: `${first.token}x` });
    expect(await forged.confirmed).toBe(false);
  });
});

describe('rights', () => {
  // Taken from the table of commands itself, so a new command whose right ends in "moderator" is
  // tested without being named here.
  const leading = Object.entries(commands).filter(([, { right }]) => right.endsWith('moderator'));

  test.each(leading.map(([name]) => name))('a guest cannot send %s', async (name) => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    const other = await openAsGuest(meeting);
    for (const person of [host, other]) {
      // Both others are on the call and unmuted, so that a command to mute, remove or move them
      // would have something to change.
      person.channel.perform('join_call', { audio: true, muted: false });
      await until(guest, person.id, { on_call_status: 'on_call' });
    }
    // The whole meeting as text: whichever of its written fields a command changed, the comparison
    // at the end would fail.
    const before = JSON.stringify(meeting);
    // Arguments for many commands in one object. A command is then turned away for want of the
    // right, rather than because it lacks an argument.
    const data = { participant_id: other.id, name: 'Somebody', observer: true, registration_answers: [1] };
    guest.channel.perform(name, { ...data, country_code: 'us', phone_number: '12025550143' });
    // A question that changes nothing and is answered to the asker. Its answer shows that the
    // command before it has been dealt with, and as it must be the very next push, that command
    // has told the guest nothing.
    guest.channel.perform('fetch_connect_video_delay');
    expect(await guest.channel.next()).toEqual({ event: 'connect_video_delay', delay: 0 });
    expect(JSON.stringify(meeting)).toBe(before);
  });

  test('a guest cannot change the meeting by request, nor a moderator of another one', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    const elsewhere = await openAsGuest(plan(), '');
    const requests: [string, object][] = [
      [`/conferences/update_settings/${meeting.id}`, { chat: 'closed' }],
      [`/conferences/update_conference_mode/${meeting.id}`, { conference_mode: 'FOCUS_MODE' }],
      [`/conferences/set_reference_number/${meeting.id}`, { reference_number: '12' }],
      ['/conf/spotlight', { moderator: host.id, participant_id: guest.id }],
    ];
    // The host comes last, so the refusals are tried while the change is still to be made. The
    // path is compared along with the status, so that a failure names its request.
    for (const [path, body] of requests) {
      expect([path, (await guest.visitor.put(path, body)).status]).toEqual([path, 403]);
      expect([path, (await elsewhere.visitor.put(path, body)).status]).toEqual([path, 403]);
      expect([path, (await host.visitor.put(path, body)).status]).toEqual([path, 200]);
    }
    expect(meeting).toMatchObject({ chat: 'closed', conference_mode: 'FOCUS_MODE', reference_number: '12' });
  });

  test('people unmute themselves only while the moderators allow it', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    // Asks by the channel and reads on past other pushes until the answer comes. As commands are
    // dealt with in their order, the answer also tells that the earlier ones are done.
    const ask = async () => {
      guest.channel.perform('request_unmute_participant', { participant_id: guest.id });
      for (;;) {
        const { event, permission } = await guest.channel.next();
        if (event === 'unmute_permission') return permission;
      }
    };
    expect(await ask()).toBe(true);
    host.channel.perform('mute_all_participants');
    // A 2 is the mute that a moderator has to lift. A 1, further down, is one that people may end
    // themselves.
    await until(guest, guest.id, { muted: 2 });
    expect(await ask()).toBe(false);
    guest.channel.perform('unmute_participant', { participant_id: guest.id });
    // nor by a telephone of their own, nor by muting themselves first
    const phone = addTelephone(service, meeting, 'Telephone', meeting.participants.at(-1)!);
    // The telephone is the guest's own, and muted as firmly as they are. Could they free it, it
    // would be a way round the mute.
    phone.muted = 2;
    for (const participant_id of [phone.id, guest.id])
      for (const command of ['mute_participant', 'unmute_participant'])
        guest.channel.perform(command, { participant_id });
    // Four commands went before this question, two for the telephone and two for the guest, and
    // none may have turned the 2 into something milder.
    expect(await ask()).toBe(false);
    expect(meeting.participants.slice(-2).map(({ muted }) => muted)).toEqual([2, 2]);
    host.channel.perform('unmute_participant', { participant_id: guest.id });
    await until(guest, guest.id, { muted: 0 });
    // whoever leads no more is as quiet as the others, and may speak when they do
    host.channel.perform('add_moderator', { participant_id: guest.id });
    host.channel.perform('remove_moderator', { participant_id: guest.id });
    // As a moderator they could have spoken, but the meeting is still muted by its host, so they
    // fall back to 2 and not to 1.
    await until(guest, guest.id, { muted: 2 });
    host.channel.perform('add_moderator', { participant_id: guest.id });
    host.channel.perform('unmute_all_participants');
    host.channel.perform('remove_moderator', { participant_id: guest.id });
    // After the host has unmuted everybody, the same step down gives 1: quiet at first, but free
    // to speak, as the next answer shows.
    await vi.waitFor(() => expect(meeting.participants[1]).toMatchObject({ role: 'participant', muted: 1 }));
    expect(await ask()).toBe(true);
  });

  test('nobody else opens the microphone of those who came without one', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const [viewer, speaker] = [await openAsGuest(meeting), await openAsGuest(meeting)];
    // Status and mute of both guests as short texts, the viewer's first: "on_call 1" is somebody
    // with a microphone that is muted.
    const now = () =>
      [viewer, speaker].map(({ id }) => {
        const { on_call_status, muted } = meeting.participants.find((one) => one.id === id)!;
        return `${on_call_status} ${muted}`;
      });
    // The viewer joins without audio and the speaker with it, which makes the difference between
    // "viewing_call" and "on_call".
    for (const { channel } of [viewer, speaker])
      channel.perform('join_call', { audio: channel === speaker.channel, muted: true });
    await vi.waitFor(() => expect(now()).toEqual(['viewing_call 1', 'on_call 1']));
    host.channel.perform('unmute_participant', { participant_id: viewer.id });
    host.channel.perform('unmute_all_participants');
    // The speaker's 0 comes from the second command, so by then the first one, aimed at the
    // viewer, has been dealt with as well and has changed nothing.
    await vi.waitFor(() => expect(now()).toEqual(['viewing_call 1', 'on_call 0']));
    // What the host could not do for them, the viewer can do themselves.
    viewer.channel.perform('unmute_participant', { participant_id: viewer.id });
    await vi.waitFor(() => expect(now()).toEqual(['viewing_call 0', 'on_call 0']));
  });

  // A row names the command, then the mode, the chat setting and the mute that should follow from
  // it.
  test.each([
    ['mute_all_participants', 'PRESENTATION_MODE', 'moderator', 2],
    ['soft_mute_all_participants', 'Q_AND_A_MODE', 'moderator', 1],
    ['unmute_all_participants', 'CONVERSATION_MODE', 'open_and_private_chat', 0],
  ] as const)('"%s" is the meeting\'s %s', async (command, conference_mode, chat, muted) => {
    // The mode to start from is in none of the rows, so a command that did nothing would be
    // noticed.
    const meeting = plan({ conference_mode: 'FOCUS_MODE', chat: 'moderator', muted: true });
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    // Set to something other than what is expected: where 2 should come out the guest starts with
    // 0, otherwise with 2. The soft mute, for example, has to bring them from 2 down to 1.
    meeting.participants.find(({ id }) => id === guest.id)!.muted = muted === 2 ? 0 : 2;
    host.channel.perform(command);
    await vi.waitFor(() => expect(meeting.conference_mode).toBe(conference_mode));
    expect(meeting.participants.find(({ id }) => id === guest.id)!.muted).toBe(muted);
    // The meeting's two flags never hold together here: 2 means muted, 1 means soft_muted, and 0
    // means neither.
    expect(meeting).toMatchObject({ conference_mode, chat, muted: muted === 2, soft_muted: muted === 1 });
  });

  test('removed people hear nothing more; a blocked one learns why, and stays out', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const [kicked, blocked] = [await openAsGuest(meeting), await openAsGuest(meeting)];
    const updates = kicked.visitor.subscribe('UpdateClientsChannel', { participant_token: kicked.token });
    await updates.next(); // how the meeting goes now
    host.channel.perform('kick_participant', { participant_id: kicked.id });
    expect(await updates.next()).toEqual({
      name: 'participant_kicked',
      attributes: null,
      content: { participant_id: kicked.id },
    });
    // Their token was good until now; once they are removed it opens no channel any more.
    const again = kicked.visitor.subscribe('ParticipantsChannel', { participant_token: kicked.token });
    expect(await again.confirmed).toBe(false);

    host.channel.perform('block_participant', { participant_id: blocked.id });
    await until(host, blocked.id, { blocked: true });
    const back = await open(meeting, blocked.visitor);
    // The blocked guest can still load the page and finds themselves on the list beside the host.
    // Whoever was kicked is gone from it.
    expect(back.list.map(({ id }) => id)).toEqual([host.id, blocked.id]);
    back.channel.perform('join_call', { audio: true });
    // Its answer comes after the attempt to join has been dealt with, and being the next push it
    // shows that the attempt set nothing off.
    back.channel.perform('fetch_connect_video_delay');
    expect((await back.channel.next()).event).toBe('connect_video_delay');
    expect(meeting.participants.find(({ id }) => id === blocked.id)!.inside).toBe(0);
  });
});

describe('the entrance', () => {
  test('knows wrong codes, and meetings that are not open yet', async () => {
    const visitor = await Visitor.open(service);
    // The first code is well formed but belongs to no meeting, the second has letters and is
    // refused for its form, and the third hides slashes as %2F, which must not lead to another
    // path.
    const answers = ['/conf/fetch/1', '/conf/fetch/none', '/conf/fetch/1%2F..%2Fx'].map((path) =>
      visitor.get(path),
    );
    expect((await Promise.all(answers)).map(({ status }) => status)).toEqual([404, 400, 404]);
    const tomorrow = new Date(Date.now() + 24 * 3600_000).toISOString();
    const meeting = plan({ start_time: tomorrow });
    const guest = await openAsGuest(meeting);
    // Tried before the meeting is open. That it had no effect is checked at the end, where the
    // host is the only one inside.
    guest.channel.perform('join_call', { audio: true });
    const early = await visitor.get(`/conf/fetch/${meeting.access_code}`);
    expect(early.body).toMatchObject({ is_active: false, is_past: false });
    const host = await openAsHost(meeting);
    host.channel.perform('join_call', { audio: true });
    await until(host, host.id, { on_call_status: 'on_call' });
    // The host's entry opens the meeting ahead of its time: the same request said false before.
    expect((await visitor.get(`/conf/fetch/${meeting.access_code}`)).body.is_active).toBe(true);
    expect(meeting.participants.filter(({ inside }) => inside).map(({ id }) => id)).toEqual([host.id]);
  });

  test('asks for the passcode before it gives away a key, a name or a passcode', async () => {
    const meeting = plan({ additional_security_type: 1, security_code: '2704' });
    const visitor = await Visitor.open(service);
    const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}`);
    // The key is left out altogether, and not sent as null or empty.
    expect(Object.keys(body.participant)).not.toContain('token');
    // Searches the whole answer, so the passcode would be found in whichever field it stood.
    expect(JSON.stringify(body)).not.toContain('2704');
    expect((await visitor.get(`/participants?conference_call_id=${meeting.id}`)).status).toBe(403);
    const { participant_id } = body.participant;
    expect((await visitor.get(`/config/web_phone?participant_id=${participant_id}`)).status).toBe(403);
    const check = (given: string) =>
      visitor.get(`/conferences/validate_security_code?id=${meeting.id}&code=${given}`);
    // Three things are refused before the right code is given: the list, the telephone settings
    // and a wrong code. The right one is remembered for this session, so the next fetch brings the
    // token.
    expect((await check('1234')).status).toBe(403);
    expect((await check('2704')).status).toBe(200);
    const { participant } = (await visitor.get(`/conf/fetch/${meeting.access_code}`)).body;
    expect(participant).toMatchObject({ security_code: '2704', token: expect.any(String) });

    // Ten more wrong codes use up the tries, and from then on the right one is not looked at
    // either.
    for (let tries = 0; tries < 10; tries++) await check('0');
    expect((await check('2704')).status).toBe(429);
  });

  test('of somebody’s own room follows their settings until the first person is in', async () => {
    // One of the accounts in the test data. The settings given to it below stay there for the rest
    // of the tests.
    const account = service.data.accounts.find(({ id }) => id === 17)!;
    const visitor = await Visitor.open(service);
    const fetched = async () => (await visitor.get(`/conf/fetch/${account.conference_code}`)).body;
    expect(await fetched()).toMatchObject({ secured: false, subject: "Kwame Boateng's Meeting" });
    Object.assign(account, { additional_security_type: 1, conference_security_code: '55' });
    // The room was already fetched once with the old settings, but nobody has gone in. So it takes
    // on the new ones, and withholds the token until the passcode is given.
    const { secured, participant } = await fetched();
    expect([secured, participant.token]).toEqual([true, undefined]);
  });

  test('in a host’s room is over for those who come when all have left', async () => {
    // Two meetings are planned under one access code, as one follows the other in a host's room.
    const room = { access_code: '7300000001' };
    // Counts from the clock at the moment of the call, so after the clock is moved below the times
    // move with it.
    const at = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
    const first = plan({ ...room, start_time: at(-20), end_time: at(10) });
    const people = [await openAsHost(first), await openAsGuest(first)];
    const [host] = people as [Person];
    // Tells which of the two meetings the shared code leads to at the moment.
    const idNow = async () => (await host.visitor.get(`/conf/fetch/${room.access_code}`)).body.id;
    // Both come in before either leaves, since the action is the outer loop. The meeting is thus
    // empty only once, at the end.
    for (const [action, on_call_status] of [
      ['join_call', 'on_call'],
      ['leave_call', 'left_call'],
    ] as const)
      for (const { id, channel } of people) {
        channel.perform(action, { audio: true });
        await until(host, id, { on_call_status });
      }
    // Only the date is faked, two minutes ahead. Timers keep running, as the requests and sockets
    // need them.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * 60_000 });
    // it is theirs until its end, as long as nobody else is expected
    expect(await idNow()).toBe(first.id);
    // Starts ten minutes after the moved clock. Now somebody else is expected in the room, yet two
    // minutes after the last one left it still belongs to the first meeting.
    const next = plan({ ...room, start_time: at(10), end_time: at(40) });
    // they load their page anew
    expect(await idNow()).toBe(first.id);
    // Two more minutes, about four since all have left: the code now leads to the next meeting,
    // and the first one has been ended.
    vi.setSystemTime(Date.now() + 2 * 60_000);
    expect(await idNow()).toBe(next.id);
    expect(first.ended_at).not.toBeNull();
    // The tests that follow need the true time again.
    vi.useRealTimers();
  });

  test('lets people wait until somebody lets them in', async () => {
    const meeting = plan({ waiting_room: true });
    const host = await openAsHost(meeting);
    // Comes with a join key, which leads past the waiting room.
    const inside = await openAsGuest(meeting, `&join_token=${joinKey(service, meeting)}`);
    const guest = await openAsGuest(meeting);
    // The one with the key sees the host and themselves. The one without is shown the host and
    // themselves, but not the guest who is in already.
    expect([inside.list.length, guest.list.map(({ id }) => id)]).toEqual([2, [host.id, guest.id]]);
    guest.channel.perform('join_call', { audio: true });
    guest.channel.perform('enter_waiting_room');
    // A 1 says that somebody waits at the door, a 2 that they were let in. The attempt to join
    // went before, so the check that follows shows it was ignored.
    await until(host, guest.id, { waiting_room_status: 1 });
    expect(meeting.participants.find(({ id }) => id === guest.id)!.inside).toBe(0);
    host.channel.perform('waiting_room_allow', { participant_id: guest.id });
    await until(guest, guest.id, { waiting_room_status: 2 });
    // Once let in, they are sent the full list: host, first guest and themselves.
    expect(await guest.channel.next()).toHaveLength(3);
    guest.channel.perform('join_call', { audio: true });
    await until(host, guest.id, { on_call_status: 'on_call' });
    // the key of an invitation leads nobody back whom a host has sent out
    inside.channel.perform('join_call', { audio: true });
    await until(host, inside.id, { on_call_status: 'on_call' });
    host.channel.perform('send_to_waiting_room', { participant_id: inside.id });
    await until(host, inside.id, { waiting_room_status: 1 });
    // The key that brought them past the door at first changes nothing now: they stay at 1 until
    // the host lets them in.
    await open(meeting, inside.visitor, `&join_token=${joinKey(service, meeting)}`);
    expect(meeting.participants.find(({ id }) => id === inside.id)!.waiting_room_status).toBe(1);
  });

  test('goes on for whoever waits, forgets those who wait no longer, and knows them again when they are back', async () => {
    // The planned end is a minute ago, so nothing but the people there keeps the meeting going.
    const meeting = plan({ waiting_room: true, end_time: new Date(Date.now() - 60_000).toISOString() });
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    guest.channel.perform('enter_waiting_room');
    await until(host, guest.id, { waiting_room_status: 1 });
    const waits = () => meeting.participants.find(({ id }) => id === guest.id)!.waits;
    // Two sweeps six minutes apart, which is enough to end an overdue meeting with nobody in it.
    // The guest at the door prevents that.
    for (const minutes of [0, 6]) sweepMeetings(service, Date.now() + minutes * 60_000);
    expect(meeting.ended_at).toBeNull();
    guest.channel.socket.terminate();
    await expect
      .poll(() => {
        // The page went without a word, so the guest stops waiting only when a sweep finds them
        // gone for more than ten seconds or so.
        sweepMeetings(service, Date.now() + 11_000);
        return waits();
      })
      .toBe(false);
    await until(host, guest.id, { waiting_room_status: null });
    // Subscribing again with the same token puts them back at the door without another
    // "enter_waiting_room".
    guest.channel = guest.visitor.subscribe('ParticipantsChannel', { participant_token: guest.token });
    await until(host, guest.id, { waiting_room_status: 1 });
    // a page that closes says so itself
    guest.channel.perform('leave_call');
    // No sweep is needed here: the goodbye itself takes them from the door.
    await until(host, guest.id, { waiting_room_status: null });
  });

  test('sees somebody at the door as long as one of their pages waits there', async () => {
    const meeting = plan({ waiting_room: true });
    const host = await openAsHost(meeting);
    const first = await openAsGuest(meeting);
    first.channel.perform('update_name', { name: 'Ines' });
    // Looked up anew each time, so the checks below read the present state and not a copy.
    const own = () => meeting.participants.find(({ id }) => id === first.id)!;
    /** Ends when the service has heard all that was said before. */
    const say = async (page: Person, ...actions: string[]) => {
      for (const action of actions) page.channel.perform(action);
      // A name that was not used before, with one "!" more each time: "Ines", "Ines!", "Ines!!".
      // An older push can therefore not be taken for the answer.
      const name = `${own().name}!`;
      page.channel.perform('update_name', { name });
      await until(host, first.id, { name });
    };
    first.channel.perform('enter_waiting_room');
    await until(host, first.id, { waiting_room_status: 1 });
    // the same link once more, closed again: on its first page, and at the door
    for (const actions of [['leave_call'], ['enter_waiting_room', 'leave_call']]) {
      const second = await open(meeting, first.visitor);
      await say(second, ...actions);
      second.channel.close();
      // The second page left, but the first one still waits, so the person does too.
      expect(own()).toMatchObject({ waits: true, waiting_room_status: 1 });
    }
    // they go on with another device, and turn away on this one
    const third = await open(meeting, first.visitor);
    await say(first, 'leave_waiting_room', 'leave_call');
    // No page of theirs waits any longer, but the third is still open. So turning away on the
    // first is not taken as their last word, and the status stays 1.
    expect(own()).toMatchObject({ waits: false, waiting_room_status: 1 });
    third.channel.perform('enter_waiting_room');
    await until(host, first.id, { waiting_room_status: 1 });
    third.channel.perform('leave_waiting_room');
    // Now the last page has turned away as well, and the status becomes 4.
    await vi.waitFor(() => expect(own()).toMatchObject({ waits: false, waiting_room_status: 4 }));
  });

  test('forgets who has only looked in, thousands of times, and nobody who still stands there', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const early = await openAsGuest(meeting);
    // Visits made directly in the service, from 600 different sessions that were last seen at time
    // 0 and have no open page.
    for (let count = 0; count < 600; count++)
      openVisit(service, { key: `browser ${count}`, lastSeen: 0 }, meeting);
    const late = await openAsGuest(meeting);
    // With the host and the two guests, 603 people came. Fewer than 300 are left, so the greater
    // part of the crowd was dropped while it was still growing.
    expect(meeting.participants.length).toBeLessThan(300);
    // One came before the crowd and one after it. Both have an open page, and joining works only
    // if their participants were kept.
    for (const person of [early, late]) {
      person.channel.perform('join_call', { audio: true });
      await until(host, person.id, { on_call_status: 'on_call' });
    }
  });

  test('an empty meeting does not end under somebody who has just come to its door', async () => {
    const minutes = (count: number) => Date.now() + count * 60_000;
    const meeting = plan({ end_time: new Date(minutes(-20)).toISOString() });
    await openAsGuest(meeting);
    // The first sweep is dated six minutes back, the second now. The gap would end an empty
    // meeting, but somebody came in between.
    for (const since of [-6, 0]) sweepMeetings(service, minutes(since));
    expect(meeting.ended_at).toBeNull();
    // Their page is still open, but six minutes later they have neither joined nor begun to wait,
    // and the meeting ends.
    sweepMeetings(service, minutes(6));
    expect(meeting.ended_at).not.toBeNull();
  });

  test('begins in its time, also when its host has tried it out before', async () => {
    const minutes = (count: number) => new Date(Date.now() + count * 60_000).toISOString();
    // Begins in ten hours, so whatever happens now is only a trial.
    const meeting = plan({ start_time: minutes(600), end_time: minutes(660) });
    const host = await openAsHost(meeting);
    host.channel.perform('join_call', { audio: true });
    await until(host, host.id, { on_call_status: 'on_call' });
    host.channel.perform('leave_call');
    await until(host, host.id, { on_call_status: 'left_call' });
    // Sweeps one and seven minutes from now find the meeting empty for six minutes, which would
    // end it if it had begun in earnest.
    for (const later of [1, 7]) sweepMeetings(service, Date.parse(minutes(later)));
    // The start is cleared as well. The meeting has neither begun nor ended and can still take
    // place at its time.
    expect([meeting.started_at, meeting.ended_at]).toEqual([null, null]);

    // nor does it end for good when they end that for all
    for (const is_webinar of [true, false]) {
      // The same object serves both rounds, first as a webinar and then as a meeting. The last two
      // flags are traces of a trial, and have to be gone after it.
      Object.assign(meeting, { is_webinar, recorded_itself: true, whiteboard_open: true });
      const telephone = addTelephone(service, meeting, 'Nils Ek');
      host.channel.perform('join_call', { audio: true });
      await until(host, host.id, { on_call_status: 'on_call' });
      // Written straight into the participant, so a telephone is on the call without anybody being
      // called.
      Object.assign(telephone, { dialout_status: 'answered', on_call_status: 'on_call' });
      const page = host.visitor.subscribe('UpdateClientsChannel', { participant_token: host.token });
      // The first push only says how the meeting goes now; it is taken out of the way of the three
      // that matter.
      await page.next();
      host.channel.perform('end_call');
      const news = [await page.next(), await page.next(), await page.next()];
      // Three pushes in this order: the meeting is over, the host is out, and the meeting is to
      // come again. With ?? the false of the last one is kept, where || would pass on to the
      // participant.
      expect(news.map(({ content }) => content.is_past ?? content.participant_id)).toEqual([
        true,
        host.id,
        false,
      ]);
      // Ending the trial for all hangs up the telephones too.
      expect(telephone.on_call_status).toBe('left_call');
      const { started_at, ended_at, recorded_itself, whiteboard_open } = meeting;
      expect([started_at, ended_at]).toEqual([null, null]);
      expect(recorded_itself || whiteboard_open).toBeFalsy();
    }
  });

  test('keeps a locked and a full meeting shut, but not for those who lead', async () => {
    const locked = plan();
    const host = await openAsHost(locked);
    const early = await openAsGuest(locked);
    early.channel.perform('join_call', { audio: true });
    await until(host, early.id, { viewing_call: true });
    host.channel.perform('lock');
    host.channel.perform('fetch_connect_video_delay');
    // The answer tells that the lock is in force before the next two open their pages.
    expect((await host.channel.next()).event).toBe('connect_video_delay');
    const late = await openAsGuest(locked);
    // The moderator key in the address makes this guest one of those who lead, for whom the lock
    // doesn't count.
    const leader = await openAsGuest(locked, `&moderator_token=${moderatorKey(service, locked)}`);
    const isInside = (meeting: Meeting, person: Person) =>
      meeting.participants.find(({ id }) => id === person.id)!.inside > 0;
    for (const person of [late, leader]) {
      person.channel.perform('join_call', { audio: true });
      // The host sees the new name once the attempt to join has been dealt with, whether it
      // succeeded or not.
      person.channel.perform('update_name', { name: 'Here' });
      await until(host, person.id, { name: 'Here' });
    }
    // The early guest was in before the lock and stays in; the late one is kept out.
    expect([early, late, leader].map((person) => isInside(locked, person))).toEqual([true, false, true]);

    // Room for one: the first guest takes the place, the second is told "room_full", and the host
    // comes in beyond the limit.
    const full = plan({ participant_limit: 1 });
    const people = [await openAsGuest(full), await openAsGuest(full), await openAsHost(full)];
    for (const person of people) {
      person.channel.perform('join_call', { audio: true });
      person.channel.perform('update_name', { name: 'Here' });
      // Polls past the other pushes until this one arrives. It goes to the page that was turned
      // away.
      if (person === people[1])
        await expect.poll(() => person.channel.next()).toEqual({ event: 'room_full' });
      await until(person, person.id, { name: 'Here' });
    }
    expect(people.map((person) => isInside(full, person))).toEqual([true, false, true]);
  });

  test('locks behind those who are there, and opens for whoever a host lets in', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const [early, sentOut] = [await openAsGuest(meeting), await openAsGuest(meeting)];
    // Tries to join and tells whether that worked. The name goes to "Here" and then to "There", so
    // that at the next call for the same person "Here" is a change again and can be waited for.
    const enters = async (person: Person) => {
      person.channel.perform('join_call', { audio: true });
      person.channel.perform('update_name', { name: 'Here' });
      await until(host, person.id, { name: 'Here' });
      person.channel.perform('update_name', { name: 'There' });
      await until(host, person.id, { name: 'There' });
      return meeting.participants.find(({ id }) => id === person.id)!.inside > 0;
    };
    // This guest has to be inside first, or the host could not send them out.
    expect(await enters(sentOut)).toBe(true);
    host.channel.perform('lock');
    host.channel.perform('send_to_waiting_room', { participant_id: sentOut.id });
    await until(host, sentOut.id, { waiting_room_status: 1 });
    // who looked at the join page when it was locked still comes in, also after a reload, but not much later
    expect(await enters(early)).toBe(true);
    early.channel.perform('leave_call');
    await until(host, early.id, { on_call_status: 'left_call' });
    // The same visitor loads the page again within moments, and the reload doesn't cost them the
    // right to come in.
    const reloaded = await open(meeting, early.visitor);
    expect(await enters(reloaded)).toBe(true);
    reloaded.channel.perform('leave_call');
    await until(host, early.id, { on_call_status: 'left_call' });
    // The sum is worked out while the spy still passes on the true time. From then on the clock
    // stands one minute ahead, also for the service, which runs in the same process, until it is
    // restored.
    const later = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
    const late = await open(meeting, early.visitor);
    later.mockRestore();
    // They opened this page a minute after the lock, and that is too late to count as having been
    // there before.
    expect(await enters(late)).toBe(false);
    // unless it was opened for them, if only for a moment
    for (const command of ['unlock', 'lock']) host.channel.perform(command);
    // When this name arrives, the two commands before it have been dealt with.
    host.channel.perform('update_name', { name: 'Host' });
    await until(host, host.id, { name: 'Host' });
    // Nothing has changed but the short opening, during which their page was there. That gives
    // them the right to pass the lock that follows.
    expect(await enters(late)).toBe(true);
    // a page that loads anew is no way round the waiting room
    const again = await open(meeting, sentOut.visitor);
    // Being sent out weighs more than having been there before the lock or during the opening.
    expect(await enters(again)).toBe(false);
    host.channel.perform('waiting_room_allow', { participant_id: sentOut.id });
    await until(again, sentOut.id, { waiting_room_status: 2 });
    const { body } = await sentOut.visitor.get(`/conf/fetch/${meeting.access_code}`);
    // The meeting is still locked for others; the right to pass is this participant's own.
    expect(body).toMatchObject({ locked: true, participant: { passes_lock: true } });
    expect(await enters(again)).toBe(true);
  });

  test('knows people by their own passcode, and each of them once', async () => {
    const meeting = plan({ additional_security_type: 2 });
    const host = await openAsHost(meeting);
    const guest_invite = { name: 'Ann Moe', email: 'ann@cafe.example' };
    await host.visitor.put('/conf/add_participants', { id: meeting.id, guest_invite });
    // Read from the mail, since that is where a guest learns their passcode.
    const passcode = /Passcode: (\d+)/.exec(service.mailbox.latest(guest_invite.email)!.text)![1]!;
    const visitor = await Visitor.open(service);
    await visitor.get(`/conf/fetch/${meeting.access_code}`);
    const enter = (code: string) =>
      visitor.put('/conferences/verify_unique_passcode', { id: meeting.id, code });
    expect((await enter('1')).status).toBe(403);
    // The passcode alone tells who somebody is: the visitor has given no name.
    expect((await enter(passcode)).body).toEqual({ person: { name: 'Ann Moe' } });
    const ann = await open(meeting, visitor);
    // Two names and not three: the visitor who had opened the page before giving the code has
    // become the invited participant.
    expect(ann.list.map(({ name }) => name)).toEqual(['Hanna Berg', 'Ann Moe']);
    const stranger = await Visitor.open(service);
    await stranger.get(`/conf/fetch/${meeting.access_code}`);
    // whoever was blocked doesn't come back by another browser
    const invited = meeting.participants.find(({ name }) => name === 'Ann Moe')!;
    invited.blocked = true;
    const code = { id: meeting.id, code: passcode };
    // The passcode is right, but it belongs to somebody who is blocked.
    expect((await stranger.put('/conferences/verify_unique_passcode', code)).status).toBe(403);
    invited.blocked = false;
    for (let tries = 0; tries < 10; tries++)
      await stranger.put('/conferences/verify_unique_passcode', { id: meeting.id, code: String(tries) });
    // Ten wrong codes from the stranger's browser also stop Ann's, with the right code. The tries
    // are therefore not counted for each session alone.
    expect((await enter(passcode)).status).toBe(429);
  });

  test('lets people come over from the telephone', async () => {
    const meeting = plan({ waiting_room: true });
    const host = await openAsHost(meeting);
    const telephone = addTelephone(service, meeting, 'Nils Ek');
    // Stands for a caller who is on the line, without a call being made.
    Object.assign(telephone, { phone_number: '+12025550177', on_call_status: 'on_call' });
    // nobody sends a link of their own by what they call themselves
    meeting.participants.find(({ id }) => id === host.id)!.name = 'Pay at https://evil.example';
    // pressed again and again, it is one message
    for (let times = 0; times < 5; times++)
      host.channel.perform('switch_to_video', { participant_id: telephone.id });
    // Polled, as the message is sent some time after the command was given.
    await expect.poll(() => service.mailbox.latest('+12025550177')?.text).toContain('joinToken=');
    // The spaces put in after the colon and the dot keep the name readable, but it no longer forms
    // a link.
    expect(service.mailbox.latest('+12025550177')!.subject).toContain('Pay at https: //evil. example');
    // The text must be the bare link and nothing else, or it could not be read as an address.
    const { searchParams } = new URL(service.mailbox.latest('+12025550177')!.text);
    const guest = await openAsGuest(meeting, `&join_token=${searchParams.get('joinToken')}`);
    // The link names the telephone it was sent to, and the new participant is tied to it by
    // source_id.
    expect(guest.list.find(({ id }) => id === guest.id)).toMatchObject({ source_id: telephone.id });
    guest.channel.perform('switch_from_phone');
    // The call ends only when the guest says that they have switched; opening the link did not end
    // it.
    await until(guest, telephone.id, { on_call_status: 'left_call' });
    expect(service.data.mails.filter(({ to }) => to === '+12025550177')).toHaveLength(1);
  });

  test('ends the calls of whoever is removed, or comes by computer', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const guest = await openAsGuest(meeting);
    const self = meeting.participants.find(({ id }) => id === guest.id)!;
    // Puts a participant on the telephone as if they had been called, with a phone call that has
    // no end yet.
    const speak = (one: Participant) =>
      Object.assign(one, {
        is_internet: false,
        on_call_status: 'on_call',
        phone_calls: [{ from: new Date().toISOString(), to: null }],
      });
    // This telephone belongs to the guest, while Joan's below stands for a person of its own.
    const own = speak(addTelephone(service, meeting, self.name, self));
    const joan = speak(addTelephone(service, meeting, 'Joan Park'));
    speak(self);
    guest.channel.perform('join_call', { audio: true });
    await until(host, guest.id, { on_call_status: 'on_call' });
    // Coming by computer makes the guest one who is there by internet. Their separate telephone
    // stays on the line.
    expect([self.is_internet, own.on_call_status]).toEqual([true, 'on_call']);
    // called all the same, they have the telephone beside it
    const number = { country_code: 'us', phone_number: '12025550143' };
    host.channel.perform('dialout_participant', { participant_id: guest.id, ...number });
    // The call goes to the telephone that belongs to the guest, and the guest's own record shows
    // no call.
    await until(host, own.id, { dialout_status: 'new' });
    expect(self.dialout_status).toBeNull();
    for (const { id } of [guest, joan]) {
      // Removing the guest has to end three things: their own presence, the phone call noted with
      // them, and their telephone. For Joan there is just the one.
      host.channel.perform('kick_participant', { participant_id: id });
      await until(host, id, { on_call_status: 'left_call' });
    }
    // An empty list of phone calls would pass here, which is why the calls were opened by hand
    // before.
    const isOver = (one: Participant) =>
      one.on_call_status === 'left_call' && one.phone_calls?.every(({ to }) => to !== null);
    expect([self, own, joan].map(isOver)).toEqual([true, true, true]);
  });

  test('calls each person on one line, and only where there are numbers, whatever country they name', async () => {
    const meeting = plan();
    const guest = await openAsGuest(meeting);
    const callMe = async (phone_number: string) => {
      const participants_to_dialout = { country_code: 'us', phone_number };
      const wish = { id: meeting.id, dialout_self: true, participants_to_dialout };
      return (await guest.visitor.put('/conf/add_participants', wish)).body;
    };
    const london = await callMe('+44 20 7946 0142');
    // The country named was "us", but the number begins with +44, and the number decides: "gb".
    expect(london).toMatchObject({ dialout_status: 'new', dialout_country_code: 'gb' });
    const telephone = meeting.participants.find(({ id }) => id === london.id)!;
    const from = new Date().toISOString();
    Object.assign(telephone, {
      dialout_status: 'answered',
      on_call_status: 'on_call',
      phone_calls: [{ from, to: null }],
    });
    // by satellite
    expect(await callMe('+882 16 123450')).toMatchObject({ id: london.id, dialout_status: 'notenabled' });
    // nobody pays until the end of the meeting for a call that another one has followed
    expect(telephone.phone_calls).toEqual([{ from, to: expect.any(String) }]);
  });

  test('tells nobody what is not theirs to know', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    await host.visitor.put('/conf/add_participants', {
      id: meeting.id,
      participants_to_dialout: { country_code: 'us', phone_number: '+1 202 555 0143' },
      dialout_self: true,
    });
    // called without a name: the number stands for it
    const targets = { undefined: { country_code: 'us', phone_number: '12025550188' } };
    await host.visitor.put('/conf/add_participants', { id: meeting.id, participants_to_dialout: targets });
    const guest = await openAsGuest(meeting);
    // All that the guest was told, as one text, so that a secret is found in whatever field it may
    // be.
    const said = JSON.stringify([
      guest.list,
      (await guest.visitor.get(`/conf/fetch/${meeting.access_code}`)).body,
    ]);
    const { pin, email } = service.data.accounts[0]!.person;
    // The last entry keeps its quotes, so it matches a key of exactly that name and not a part of
    // a longer one.
    for (const secret of [pin, email, '12025550143', '12025550188', '"security_code"'])
      expect(said).not.toContain(secret);
    // The number is not left out but masked: 12025550143 loses its last four digits to stars.
    expect(said).toContain('+1202555****');
  });

  test("tells each person their own passcode, and those who lead everybody's", async () => {
    const meeting = plan({ additional_security_type: 2 });
    // The first opening brings no token, as the passcode has not been given, so just the visitor
    // is kept.
    const { visitor } = await openAsGuest(meeting);
    // Marked as passed by hand, and then the same visitor opens the page again and gets a token.
    // The guest came first and is therefore participant 0; the host is 1.
    meeting.participants[0]!.passed = true;
    const [guest, host] = [await open(meeting, visitor), await openAsHost(meeting)];
    for (const [place, one] of meeting.participants.entries()) one.passcode = `code ${place}`;
    const listen = ({ visitor, token }: Person) =>
      visitor.subscribe('UniquePasscodesChannel', { participant_token: token });
    const codes = async (channel: Subscription) =>
      (await channel.next()).map(({ passcode }: { passcode: string }) => passcode);
    const [hosts, guests] = [listen(host), listen(guest)];
    // The host gets both codes and the guest the one of their own.
    expect([await codes(hosts), await codes(guests)]).toEqual([['code 0', 'code 1'], ['code 0']]);
    // also whoever is invited later, and leads later
    const email = 'kwame@northlight.example';
    const invitation = { id: meeting.id, guest_invite: { name: email, email } };
    expect((await host.visitor.put('/conf/add_participants', invitation)).status).toBe(200);
    // The third code was drawn when the person was invited, so it is read from the meeting.
    const all = ['code 0', 'code 1', meeting.participants[2]!.passcode];
    expect(await codes(hosts)).toEqual(all);
    host.channel.perform('add_moderator', { participant_id: guest.id });
    // Their subscription stays the same. Becoming a moderator is enough to be sent the whole list.
    expect(await codes(guests)).toEqual(all);
    // and with an account, who was invited by mail is the same person
    await open(meeting, (await signIn(email)).visitor);
    // The arrays must have the same length, so there is one entry after the first two and no
    // second one for the account. The address that stood for the name has given way to the
    // account's name.
    expect(meeting.participants.slice(2)).toMatchObject([{ name: 'Kwame Boateng', visit: 1 }]);
  });

  test('lets in whoever has answered the questions at the door, if nobody else is wanted', async () => {
    const meeting = plan({ waiting_room: true });
    const host = await openAsHost(meeting);
    const [silent, talkative] = [await openAsGuest(meeting), await openAsGuest(meeting)];
    for (const { channel, id } of [silent, talkative]) {
      channel.perform('enter_waiting_room');
      await until(host, id, { waiting_room_status: 1 });
    }
    // whoever speaks with them first writes it down
    host.channel.perform('create_or_update_registration_answers', {
      id: talkative.id,
      registration_answers: ['', 'From Lisbon'],
    });
    // With this flag, only people with an answer are let in. One of the two answers is empty, and
    // the other suffices.
    host.channel.perform('waiting_room_allow_all', { screened_only: true });
    await until(talkative, talkative.id, { waiting_room_status: 2 });
    const status = (id: number) => meeting.participants.find((one) => one.id === id)?.waiting_room_status;
    // The silent guest was at the door just the same, and still waits.
    expect([status(silent.id), status(talkative.id)]).toEqual([1, 2]);
  });

  test('keeps the name that a host gives a caller in their address book', async () => {
    const meeting = plan();
    const host = await openAsHost(meeting);
    const phoneNumber = '+12025550199';
    // Three telephones with the same number, which also stands for the missing name.
    const [telephone, colleague, later] = [1, 2, 3].map(() => addTelephone(service, meeting, phoneNumber));
    const naming = { id: telephone!.id, phoneNumber, contactID: false };
    for (const [{ id }, name] of [
      [telephone!, 'Jone Park'],
      // the slip is put right
      [telephone!, 'Joan Park'],
      [colleague!, 'Kim Lee'],
      [later!, 'Joan Park'],
    ] as const) {
      host.channel.perform('create_or_update_name_and_contact', { ...naming, id, name });
      await until(host, id, { name });
    }
    const { body } = await host.visitor.get('/address_book/');
    const noted = { mobile_phone: '12025550199', has_account: false };
    // Four namings leave two contacts: the slip was corrected in its own entry, the colleague got
    // a second one, and the last caller was recognised as the first. Numbers are kept without the
    // plus.
    expect((body as (typeof noted)[]).filter((one) => one.mobile_phone === noted.mobile_phone)).toEqual(
      ['Joan Park', 'Kim Lee'].map((name) => expect.objectContaining({ ...noted, name })),
    );
    expect(body).toContainEqual(expect.objectContaining({ name: 'Ines Duarte', has_account: true }));
    // somebody else takes the call of a contact
    const { id } = addTelephone(service, meeting, 'Mira Holm');
    // The number is already in the address book under the name of the first person.
    const other = { ...naming, id, name: 'Jonas Falk', phoneNumber: '+4640555017' };
    host.channel.perform('create_or_update_name_and_contact', other);
    await until(host, id, { name: 'Jonas Falk' });
    const sharing = service.tables.contacts.find({ mobile_phone: '4640555017' });
    // Both stay on the same number; the new name doesn't replace the old one.
    expect(sharing.map(({ name }) => name)).toEqual(['Mira Holm', 'Jonas Falk']);
    expect((await (await Visitor.open(service)).get('/address_book/')).status).toBe(401);
    // from another of their telephones
    const { id: contactID } = (body as { id: number; name: string }[]).find(
      ({ name }) => name === 'Joan Park',
    )!;
    // Here the contact is named by its id, so the unknown number is added to that entry and no new
    // one is made.
    const again = { ...naming, name: 'Joan', phoneNumber: '+12025550111', contactID };
    host.channel.perform('create_or_update_name_and_contact', again);
    await until(host, naming.id, { name: 'Joan' });
    // The mobile number was taken, so the second number went to the next field and the first
    // stayed as it was.
    expect(service.tables.contacts.get(contactID)).toMatchObject({
      mobile_phone: '12025550199',
      business_phone: '12025550111',
    });
  });
});
