/*
 * Tries out the chat of meetings and of teams against a running test service, with visitors who
 * send requests and hold live subscriptions. Each subscription hands out its events in the order
 * they came, so a test has to take the earlier ones before it can check a later one; many checks
 * rest on what comes next. All tests share one service and its accounts. Meeting tests plan
 * meetings of their own, while some team tests end with an account leaving for good, which later
 * tests cannot use again.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { type Subscription, startTestService, Visitor } from '../../../testing';
import { planMeeting } from '../../../testing/planMeeting';
import { endMeeting, sweepMeetings } from '../../calls/meetings/attendance';
import type { Meeting } from '../../calls/meetings/Meeting';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const HOST = 'hanna@northlight.example';

const signIn = (email: string) => Visitor.open(service, email);

const plan = (more?: Partial<Meeting>) => planMeeting(service, more);

interface Person {
  visitor: Visitor;
  id: number;
  personId: number;
  token: string;
  chat: Subscription;
}
/**
 * Fetching the meeting creates the participant, and the token from it opens the chat. The first
 * event, `message_read`, is taken here so that the next one a test sees is about a message.
 */
async function enter(meeting: Meeting, visitor: Visitor): Promise<Person> {
  const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}?access_code=true`);
  const { participant_id: id, person_id: personId, token } = body.participant;
  const chat = visitor.subscribe('ConferenceChatChannel', { participant_token: token });
  expect(await chat.confirmed).toBe(true);
  expect(await chat.next()).toMatchObject({ event: 'message_read' });
  return { visitor, id, personId, token, chat };
}
const enterAsHost = async (meeting: Meeting) => enter(meeting, await signIn(HOST));
const enterAsGuest = async (meeting: Meeting) => enter(meeting, await Visitor.open(service));

/**
 * `more` comes last, so a test can replace the fresh uuid or slip in fields that a client should
 * not decide. Nothing is awaited: the result shows only in the events that follow.
 */
const say = ({ chat }: Person, room_id: number, content: string, more = {}) =>
  chat.perform('post_message', { content, room_id, uuid: randomUUID(), ...more });
/**
 * Gives the contents in the order served, or the bare status when reading is refused, so one
 * comparison covers both outcomes.
 */
const read = async ({ visitor }: Person, room: number, query = '') => {
  const { status, body } = await visitor.get(`/chat_messages?chat_room_id=${room}${query}`);
  return status === 200 ? body.map(({ content }: { content: string }) => content) : status;
};
/**
 * Takes one event off the queue: the words if it is a message, otherwise the event's name, such as
 * `chat_error`.
 */
const heard = async ({ chat }: Person) => {
  const { event, message } = await chat.next();
  return event === 'update_chat' ? message.content : event;
};

describe('chat in a meeting', () => {
  test('brings messages to everybody inside, in the name of whoever wrote them', async () => {
    const meeting = plan();
    const [host, guest] = [await enterAsHost(meeting), await enterAsGuest(meeting)];
    // The spaces are trimmed, and the claimed person and name count for nothing: the message
    // carries those of the participant whose token opened the chat.
    say(guest, meeting.id, ' hello ', { person_id: host.personId, name: 'Hanna Berg' });
    expect((await host.chat.next()).message).toMatchObject({
      content: 'hello',
      chat_room_id: meeting.id,
      person_id: guest.personId,
      participant_id: guest.id,
      name: 'Guest 1',
    });
    // Somebody who enters later reads what was written before.
    expect(await read(await enterAsGuest(meeting), meeting.id)).toEqual(['hello']);
    // Entering one meeting gives no right to write or read in another.
    const stranger = await enterAsGuest(plan());
    say(stranger, meeting.id, 'let me in');
    expect(await heard(stranger)).toBe('chat_error');
    // A zero width space and a word joiner show nothing, so such a message counts as empty. The
    // error being the host's next event also proves that the stranger's words never reached this
    // meeting.
    say(host, meeting.id, '\u200b\u2060');
    expect(await heard(host)).toBe('chat_error');
    expect(await read(stranger, meeting.id)).toBe(403);
  });

  test('nobody reads along unseen', async () => {
    const meeting = plan();
    const host = await enterAsHost(meeting);
    say(host, meeting.id, 'hello');
    await heard(host);
    // the join page is open, and no more
    const visitor = await Visitor.open(service);
    // This creates a participant but opens no chat, and that is not enough to read.
    const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}?access_code=true`);
    const address = `/chat_messages?chat_room_id=${meeting.id}`;
    expect((await visitor.get(address)).status).toBe(403);

    const { participant_id: id, token } = body.participant;
    const isSeen = () => meeting.participants.find((one) => one.id === id)!.viewing_call;
    const chat = visitor.subscribe('ConferenceChatChannel', { participant_token: token });
    expect((await visitor.get(address)).body).toMatchObject([{ content: 'hello' }]);
    // Reading is open as soon as the chat is subscribed, yet a sweep at this moment does not show
    // the participant to the others. One whose clock is five seconds ahead does.
    sweepMeetings(service);
    expect(isSeen()).toBe(false);
    sweepMeetings(service, Date.now() + 5_000);
    expect(isSeen()).toBe(true);
    chat.close();
    // The service learns of the closed chat a little later, so the sweep is repeated until the
    // participant is no longer shown.
    await expect
      .poll(() => {
        sweepMeetings(service);
        return isSeen();
      })
      .toBe(false);
  });

  test('takes a message once, however often it is sent', async () => {
    const meeting = plan();
    const [host, guest] = [await enterAsHost(meeting), await enterAsGuest(meeting)];
    const uuid = randomUUID();
    // Both sendings carry one uuid. The writer gets an answer to each, so a client that repeats
    // itself learns that its message was taken; the host gets it once.
    for (const content of ['once', 'once']) say(guest, meeting.id, content, { uuid });
    say(guest, meeting.id, 'then');
    expect([await heard(guest), await heard(guest), await heard(guest)]).toEqual(['once', 'once', 'then']);
    // "then" marks the end: arriving right after the first "once", it proves that no second copy
    // came to the host.
    expect([await heard(host), await heard(host)]).toEqual(['once', 'then']);
  });

  test('keeps what is for the moderators from all others', async () => {
    const meeting = plan({ chat: 'moderator' });
    const host = await enterAsHost(meeting);
    const [asker, other] = [await enterAsGuest(meeting), await enterAsGuest(meeting)];
    say(asker, meeting.id, 'a question');
    expect([await heard(host), await heard(asker)]).toEqual(['a question', 'a question']);
    // Set on the meeting itself, without a request, so no event about the change has to be taken
    // first.
    meeting.chat = 'open';
    say(host, meeting.id, 'to all');
    // The first message this guest hears. Had the question been sent to them, it would stand
    // before it.
    expect(await heard(other)).toBe('to all');
    // Opening the chat does not open its past: the question stays with the host and whoever asked
    // it.
    expect(await Promise.all([host, asker, other].map((one) => read(one, meeting.id)))).toEqual([
      ['a question', 'to all'],
      ['a question', 'to all'],
      ['to all'],
    ]);
  });

  test('lets those write whom its mode names', async () => {
    // After the mode come the host, a signed-in colleague and a guest, in the order of `people`
    // below.
    const cases = [
      ['open', true, true, true],
      ['user', true, true, false],
      ['closed', true, false, false],
    ] as const;
    for (const [chat, ...allowed] of cases) {
      const meeting = plan({ chat });
      const colleague = await enter(meeting, await signIn('ines@northlight.example'));
      const people = [await enterAsHost(meeting), colleague, await enterAsGuest(meeting)];
      const isTaken = async (who: Person, words: string) => {
        say(who, meeting.id, words);
        // All three write at once, so words of others can come first and are passed over until the
        // writer's own words or an error arrive. In "user" the guest may hear "from 0" and "from
        // 1" before `chat_error`, which gives false.
        for (let came = ''; came !== 'chat_error'; came = await heard(who)) if (came === words) return true;
        return false;
      };
      // The mode stands in the compared list so that a failure names it.
      expect([chat, ...(await Promise.all(people.map((who, at) => isTaken(who, `from ${at}`))))]).toEqual([
        chat,
        ...allowed,
      ]);
    }
  });

  test('brings reactions to everybody, whoever may write, and counts them for nobody', async () => {
    for (const chat of ['moderator', 'closed'] as const) {
      const meeting = plan({ chat });
      const people = [await enterAsHost(meeting), await enterAsGuest(meeting), await enterAsGuest(meeting)];
      // A guest sends it, who in "closed" may not write at all, and whose words in "moderator"
      // would reach only the moderators and themselves.
      say(people[1]!, meeting.id, '+👏');
      expect([chat, ...(await Promise.all(people.map(heard)))]).toEqual([chat, '+👏', '+👏', '+👏']);
      // Asked by the other guest, since a count of 0 for the sender would prove little.
      const counts = await people[2]!.visitor.get(
        `/chat_messages/fetch_unread_message_counts?conference_call_id=${meeting.id}`,
      );
      expect(counts.body).toEqual({ [meeting.id]: 0 });
    }
  });

  test('gives two people a room of their own, which ends with the meeting', async () => {
    const meeting = plan({ chat: 'open_and_private_chat' });
    const [host, one, other] = [
      await enterAsHost(meeting),
      await enterAsGuest(meeting),
      await enterAsGuest(meeting),
    ];
    const rooms = (who: Person) =>
      who.visitor.subscribe('ConferenceChatRoomsChannel', { participant_token: who.token });
    const [ofOne, ofOther, ofHost] = [rooms(one), rooms(other), rooms(host)];
    // Each channel begins with an event of its own. It is taken before the room is made, so that
    // the next one is the new room.
    await Promise.all([ofOne, ofOther, ofHost].map((channel) => channel.next()));
    // Only the other one is named. The service adds whoever asks, and puts them first.
    ofOne.perform('create_room', { room_type: 'private_chat', participant_ids: [other.id] });
    const { record } = await ofOther.next();
    expect(record.participant_ids).toEqual([one.id, other.id]);
    say(one, record.id, 'between us');
    expect((await other.chat.next()).message).toMatchObject({ content: 'between us', private: true });
    // Being the host of the meeting gives no way into a room for two.
    expect([await read(other, record.id), await read(host, record.id)]).toEqual([['between us'], 403]);
    const counts = await other.visitor.get(
      `/chat_messages/fetch_unread_message_counts?conference_call_id=${meeting.id}`,
    );
    expect(counts.body).toEqual({ [meeting.id]: 0, [record.id]: 1 });
    // The block is set on the stored participant and applies at the next request, even to a room
    // that they belong to. It is lifted again for the steps below.
    const blocked = meeting.participants.find(({ id }) => id === other.id)!;
    blocked.blocked = true;
    expect(await read(other, record.id)).toBe(403);
    blocked.blocked = false;

    meeting.chat = 'open';
    say(one, record.id, 'psst');
    // The first event is the writer's own earlier message, still waiting in the queue. The error
    // after it shows that a room for two takes no words once the mode no longer allows such rooms.
    expect([await heard(one), await heard(one)]).toEqual(['between us', 'chat_error']);
    endMeeting(service, meeting);
    expect(service.tables.messages.count({ chat_room_id: record.id })).toBe(0);
  });

  test('reads on from any message, forwards and back', async () => {
    const meeting = plan();
    const host = await enterAsHost(meeting);
    const words = Array.from({ length: 60 }, (_, place) => `m${place}`);
    // Put straight into the table with ids of their own, so that m0 is 10000, m59 is 10059, and
    // the bounds below can be worked out.
    for (const [place, content] of words.entries())
      service.tables.messages.put({
        id: 10_000 + place,
        chat_room_id: meeting.id,
        uuid: randomUUID(),
        content,
        message_type: 'user_message',
        person_id: 1,
        account_id: null,
        participant_id: 1,
        name: 'Somebody',
        timestamp: new Date().toISOString(),
      });
    // A page holds 25 messages. Without a bound it is the newest ones: 60 - 25 = 35, so m35 to
    // m59.
    expect(await read(host, meeting.id)).toEqual(words.slice(35));
    // The bound itself is left out: before 10010 (m10) there are only ten, m0 to m9.
    expect(await read(host, meeting.id, '&fetch_messages_before_id=10010')).toEqual(words.slice(0, 10));
    // Forwards, the page holds the 25 nearest to the bound, not the newest: after 10009 (m9) come
    // m10 to m34.
    expect(await read(host, meeting.id, '&fetch_messages_after_id=10009')).toEqual(words.slice(10, 35));
  });
});

describe('team chat', () => {
  test('brings messages to members, and counts what they have not read', async () => {
    // Like `enter`, but for the team chat: an account's token opens it, and `id` is the account's,
    // not a participant's. The first event is taken here, too.
    const channelOf = async (email: string) => {
      const visitor = await signIn(email);
      const { body } = await visitor.get('/accounts');
      const chat = visitor.subscribe('TeamChatChannel', { account_token: body.token });
      expect(await chat.confirmed).toBe(true);
      expect(await chat.next()).toMatchObject({ event: 'message_read', account_id: body.id });
      return { visitor, chat, id: body.id, personId: body.person.id, token: body.token } as Person;
    };
    const [hanna, oskar, yuki] = [
      await channelOf(HOST),
      await channelOf('oskar@northlight.example'),
      await channelOf('yuki@northlight.example'),
    ];
    const { body: room } = await hanna.visitor.post('/chat_rooms', { account_ids: [oskar.id] });
    // Whoever of them begins, it is one conversation.
    expect((await oskar.visitor.post('/chat_rooms', { account_ids: [hanna.id] })).body.id).toBe(room.id);
    say(hanna, room.id, 'lunch?');
    // Yuki is of the same team but not in the conversation, so she may not read it.
    expect([await heard(oskar), await read(yuki, room.id)]).toEqual(['lunch?', 403]);
    const unread = async () =>
      (await oskar.visitor.get('/chat_messages/fetch_unread_message_counts')).body[room.id];
    expect(await unread()).toBe(1);
    const [{ id }] = (await oskar.visitor.get(`/chat_messages?chat_room_id=${room.id}`)).body;
    oskar.chat.perform('update_last_chat_message_read', { room_id: room.id, message_id: id });
    // The answer maps the room to what is left unread there, here 0 after the only message was
    // seen.
    expect(await oskar.chat.next()).toMatchObject({ event: 'message_read', message: { [room.id]: 0 } });
    expect(await unread()).toBe(0);
    // Written in capitals to show that the search does not mind case.
    const search = '/chat_messages/search?query=LUNCH';
    const found = await oskar.visitor.get(search);
    expect(found.body).toMatchObject({ total_count: 1, results: [{ search_result: true }] });
    // the next page goes on after the last one held, whatever was written meanwhile
    say(hanna, room.id, 'lunch!');
    // Waits until the second message has reached Oskar, so that the search below surely counts it.
    await heard(oskar);
    // By page number alone, the new message would push the old one along. The bound `id + 1` makes
    // the first message the newest that can be found, while the total counts both.
    const next = await oskar.visitor.get(`${search}&page=2&fetch_messages_before_id=${id + 1}`);
    expect(next.body).toMatchObject({ total_count: 2, results: [{ id }] });
  });

  test('lets members change a channel, and tells everybody who is there', async () => {
    const [hanna, yuki] = [await signIn(HOST), await signIn('yuki@northlight.example')];
    const tokenOf = async (visitor: Visitor) => (await visitor.get('/accounts')).body.token;
    const named = (slug: string) => hanna.post('/chat_rooms', { slug, account_ids: [] });
    expect([(await named('42')).status, (await named('General')).status]).toEqual([422, 422]);

    const rooms = yuki.subscribe('ChatRoomsChannel', { account_token: await tokenOf(yuki) });
    await rooms.confirmed;
    // A channel can be made for others.
    const { body: channel } = await named('night-shift');
    // Whoever makes a channel is not in it unless they name themselves: `accounts` is empty
    // although Hanna made it.
    expect(await rooms.next()).toMatchObject({
      event: 'CREATE',
      record: { slug: 'night-shift', accounts: [] },
    });
    // Only members may change a channel. Yuki has not joined yet, and is answered as if it did not
    // exist.
    expect((await yuki.put(`/chat_rooms/${channel.id}`, { description: 'mine' })).status).toBe(404);
    const chat = yuki.subscribe('TeamChatChannel', { account_token: await tokenOf(yuki) });
    await chat.confirmed;
    chat.perform('join_room', { id: channel.id, channel: true });
    expect(await rooms.next()).toMatchObject({
      event: 'UPDATE',
      record: { accounts: [{ name: 'Yuki Tanabe' }] },
    });
    // what was written before they came is no news, and nothing is when they have left
    const hers = hanna.subscribe('TeamChatChannel', { account_token: await tokenOf(hanna) });
    // Both chats begin with a `message_read`. It is taken now, so that it is not mistaken for the
    // one that follows leaving.
    await Promise.all([hers.confirmed, hers.next(), chat.next()]);
    chat.perform('post_message', { content: 'tired', room_id: channel.id, uuid: randomUUID() });
    await chat.next();
    const unread = async () =>
      (await hanna.get('/chat_messages/fetch_unread_message_counts')).body[channel.id];
    hers.perform('join_room', { id: channel.id, channel: true });
    // Yuki's channel tells of the change once Hanna has joined; asking for the count before that
    // could be too early.
    await rooms.next();
    // "tired" was written before Hanna came, so it is not unread for her.
    expect(await unread()).toBe(0);
    hers.perform('leave_room', { id: channel.id, channel: true });
    // Leaving sends a count of 0, so that a page can drop the mark that it shows for the channel.
    expect(await hers.next()).toMatchObject({ event: 'message_read', message: { [channel.id]: 0 } });
    await rooms.next();

    const change = { description: 'after eight' };
    expect((await yuki.put(`/chat_rooms/${channel.id}`, change)).body).toMatchObject({
      ...change,
      accounts: [{ name: 'Yuki Tanabe' }],
    });

    // two edit the members at once: nobody loses whom the other one added, or gets back whom they removed
    const ids = Object.fromEntries(
      service.data.accounts.map(({ id, person }) => [person.name.split(' ')[0]!, id]),
    ) as Record<string, number>;
    // `known` is who stood in the form when it was opened, `wanted` who stands there when it is
    // sent. The service works out the difference from the two.
    const editMembers = (known: string[], wanted: string[]) =>
      yuki.put(`/chat_rooms/${channel.id}`, {
        account_ids: wanted.map((name) => ids[name]),
        known_account_ids: known.map((name) => ids[name]),
      });
    await editMembers(['Yuki'], ['Yuki', 'Hanna', 'Oskar']);
    await editMembers(['Yuki', 'Hanna', 'Oskar'], ['Yuki', 'Hanna']);
    // Sent from a form that never saw Hanna and still shows Oskar. Only Marta is new in it, so the
    // stored Yuki and Hanna become Yuki, Hanna and Marta: Hanna stays, and Oskar, removed a step
    // before, does not return.
    const { body: edited } = await editMembers(['Yuki', 'Oskar'], ['Yuki', 'Oskar', 'Marta']);
    expect(edited.accounts.map(({ id }: { id: number }) => id)).toEqual([ids.Yuki, ids.Hanna, ids.Marta]);

    const colleagues = hanna.subscribe('ChatParticipantsChannel', { account_token: await tokenOf(hanna) });
    await colleagues.confirmed;
    const yukisToken = await tokenOf(yuki);
    // Two subscriptions with one token stand for two open pages of the same person.
    const [page, other] = [1, 2].map(() =>
      yuki.subscribe('UserPresenceChannel', { account_token: yukisToken }),
    ) as [Subscription, Subscription];
    await Promise.all([page.confirmed, other.confirmed]);
    const isTold = (details: number) => ({
      event: 'UPDATE',
      record: { name: 'Yuki Tanabe', user_presence: { details } },
    });
    expect(await colleagues.next()).toMatchObject(isTold(1));
    // one page lies idle, then both, then somebody is back
    page.perform('away');
    await new Promise((resolve) => setTimeout(resolve, 1_200));
    other.perform('away');
    expect(await colleagues.next()).toMatchObject(isTold(2));
    // A sign from one page is enough, though the other is still away.
    page.perform('ping');
    expect(await colleagues.next()).toMatchObject(isTold(1));
    // Pausing notifications changes what colleagues see even while a page is active.
    await yuki.put('/accounts/pause_notification', { minutes: 30 });
    expect(await colleagues.next()).toMatchObject(isTold(3));
  });

  test('a colleague who is gone says no last word, and keeps their name in old conversations', async () => {
    const [hanna, rafael] = [await signIn(HOST), await signIn('rafael@northlight.example')];
    const { body: me } = await rafael.get('/accounts');
    const { body: room } = await hanna.post('/chat_rooms', { account_ids: [me.id] });
    const chat = rafael.subscribe('TeamChatChannel', { account_token: me.token });
    // The listeners below are set up before the account leaves, since the socket may close before
    // a later line could wait for it.
    await chat.confirmed;
    // a client that goes on after it was told that its session has ended
    const isOver = new Promise((resolve) => chat.socket.on('close', resolve));
    // The last message goes out between the notice and the closing of the socket, the moment when
    // a connection still works but its session no longer counts.
    chat.socket.on('message', (text) => {
      if (JSON.parse(String(text)).type !== 'disconnect') return;
      chat.perform('post_message', { content: 'one more thing', uuid: randomUUID(), room_id: room.id });
    });
    await rafael.get('/beta/opt_out');
    // Only after the socket has closed can nothing more arrive from it, so the empty list below
    // means something.
    await isOver;
    expect((await hanna.get(`/chat_messages?chat_room_id=${room.id}`)).body).toEqual([]);
    const { body: rooms } = await hanna.get('/chat_rooms');
    // The conversation still names both, although one of the accounts is gone.
    expect(rooms.find(({ id }: { id: number }) => id === room.id).accounts).toMatchObject([
      { name: 'Hanna Berg' },
      { name: 'Rafael Quispe' },
    ]);
  });

  test('a room hears that its meeting is over, also when whoever began it is gone', async () => {
    const [hanna, leila] = [await signIn(HOST), await signIn('leila@northlight.example')];
    const { body: me } = await leila.get('/accounts');
    const { body: room } = await hanna.post('/chat_rooms', { account_ids: [me.id] });
    // Naming the room ties the meeting to it, which is why its start and end are written there.
    const begun = await leila.post('/conf/conference_info/', {
      chat_room_id: room.id,
      conference: { subject: 'Now', conference_call_settings: { reservationless: 'true' } },
    });
    expect(begun.status).toBe(200);
    // Nobody ends the meeting by hand: it ends because the account that began it leaves.
    await leila.get('/beta/opt_out');
    const { body: messages } = await hanna.get(`/chat_messages?chat_room_id=${room.id}`);
    // An array must match in length, too, so there is one message for the start and one for the
    // end. The latter bears the name of somebody whose account no longer exists.
    expect(messages).toMatchObject([
      { message_type: 'conference_started' },
      { message_type: 'conference_ended', name: me.person.name },
    ]);
  });
});
