/*
 * Drives push notices through the routes of a running test service and checks what would be sent,
 * or which subscriptions and tokens are kept. The tests share one service and its data, and the
 * one about the expired session stops it and starts another on the same folder, which the test
 * after it then uses.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { pushService } from './pushSender';

/**
 * Not a constant, because the restart below assigns a new service; afterAll closes whichever is
 * current.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signIn = (name: string) => Visitor.open(service, `${name}@northlight.example`);
/** Yuki's number in everybody's address book. */
const YUKI = 521;
const subscription = (endpoint: string) => ({ endpoint, keys: { p256dh: 'BPxyz', auth: 'abc' } });

test('reaches the browser of whoever signed in there last, unless they want quiet or have left', async () => {
  // Stands in for the real sending and answers 201, so nothing leaves the process and the calls
  // can be read.
  const send = vi.spyOn(pushService, 'send').mockResolvedValue({ statusCode: 201, body: '', headers: {} });
  // Takes the calls out as it reads them, so each use sees only what was sent since the last one.
  // The second argument of a call is the notice as JSON.
  const notices = () => send.mock.calls.splice(0).map(([, text]) => JSON.parse(String(text)));
  const [hanna, marta, yuki] = [await signIn('hanna'), await signIn('marta'), await signIn('yuki')];
  const browser = subscription('https://updates.push.services.mozilla.com/wpush/v2/1');
  // An address of the machine itself, one without TLS, and a host that merely begins like a known
  // one: each is refused with 422.
  for (const endpoint of [
    'https://127.0.0.1/',
    'http://fcm.googleapis.com/a',
    'https://googleapis.com.evil.example/',
  ])
    expect((await hanna.post('/webpush_subscriptions', subscription(endpoint))).status).toBe(422);
  // The same browser is registered twice, first by Hanna and then by Yuki. From here on its
  // notices must be Yuki's, and the single notice expected below shows that it isn't served twice.
  await hanna.post('/webpush_subscriptions', browser);
  await yuki.post('/webpush_subscriptions', browser);

  const { body: me } = await marta.get('/accounts');
  const chat = marta.subscribe('TeamChatChannel', { account_token: me.token });
  await chat.next();
  const { body: room } = await marta.post('/chat_rooms', { slug: 'night', account_ids: [11, 12, 21] });
  // The message is awaited on the writer's own subscription. The short pause after it gives the
  // pushes time to go out, since a notice that must not come can't be waited for.
  const write = async (content: string) => {
    chat.perform('post_message', { content, uuid: crypto.randomUUID(), room_id: room.id });
    await chat.next();
    await new Promise((resolve) => setTimeout(resolve, 50));
  };
  await write('anybody up?');
  expect(notices()).toMatchObject([
    {
      title: 'Marta Lindqvist, # night',
      body: 'anybody up?',
      data: { type: 'user_message', chat_room: { id: room.id }, on_click_path: `/conf/chat/room/${room.id}` },
    },
  ]);
  // Notices are read only after both messages, so the one written during the pause would show up
  // here if it had been sent late. Zero minutes end the pause.
  await yuki.put('/accounts/pause_notification', { minutes: 30 });
  await write('quiet');
  await yuki.put('/accounts/pause_notification', { minutes: 0 });
  await write('and now?');
  expect(notices().map(({ body }) => body)).toEqual(['and now?']);
  await marta.post('/conferences/one_on_one_video_meeting', { contact_id: YUKI });
  const [call] = notices();
  expect(call).toMatchObject({ title: 'Marta Lindqvist', data: { on_click_path: '/conf' } });
  // A function, because each call makes a new meeting and the latest is wanted every time.
  const ofMarta = () => service.data.meetings.findLast(({ unplanned }) => unplanned === 'call')!;
  // The caller gives up: the missed call has to carry the tag of the ringing notice to replace it.
  await marta.put(`/conf/end_conference/${ofMarta().id}`, {});
  expect(notices()).toMatchObject([{ tag: call.tag, body: expect.stringMatching(/^Missed call: /) }]);
  await marta.post('/conferences/one_on_one_video_meeting', { contact_id: YUKI });
  const { tag } = notices()[0];
  // This time the person called ends it, so all that comes is the bare tag, which takes the notice
  // away.
  await yuki.put(`/conf/end_conference/${ofMarta().id}`, {});
  expect(notices()).toEqual([{ tag }]);
  // A call from within a conversation is told by messages in the room, not as a direct call. The
  // notice of its end must again have the tag of its beginning, though the two are different
  // messages.
  const { body: alone } = await marta.post('/chat_rooms', { account_ids: [21] });
  const conference = { subject: 'Lunch', conference_call_settings: { reservationless: 'true' } };
  await marta.post('/conf/conference_info/', { chat_room_id: alone.id, conference });
  // These notices may go out after the answer to the request, so the test waits for one before it
  // reads.
  await vi.waitUntil(() => send.mock.calls.length > 0);
  const [ring] = notices();
  await marta.put(`/conf/end_conference/${ofMarta().id}`, {});
  await vi.waitUntil(() => send.mock.calls.length > 0);
  expect([ring, ...notices()].map(({ tag: name, body }) => [name, body])).toEqual([
    [ring.tag, 'Incoming call: Lunch'],
    [ring.tag, 'Missed call: Lunch'],
  ]);
  // of both she has read in the chat
  await Promise.all([chat.next(), chat.next()]);
  await yuki.get('/login/logout');
  // The two events of the lunch call were taken off the subscription above; otherwise write would
  // stop waiting at one of them instead of at its own message.
  await write('gone');
  expect(notices()).toEqual([]);
});

test('reaches no administrator with what comes for the host through whose account they look', async () => {
  const marta = await signIn('marta');
  expect((await marta.post('/login/company_admin_login', { account_id: 11 })).status).toBe(200);
  // Marta is inside the account of host 11 here. Her browser must not be stored under that
  // account, or the host's notices would come to her.
  await marta.post('/webpush_subscriptions', subscription('https://web.push.apple.com/marta'));
  expect(service.tables.pushSubscriptions.find({ account_id: 11 })).toEqual([]);
});

test('forgets the browser of somebody whose session ran out while the service stood still', async () => {
  const ines = await signIn('ines');
  await ines.post('/webpush_subscriptions', subscription('https://web.push.apple.com/ines'));
  const session = Object.values(service.data.sessions).find(({ accountId }) => accountId === 15)!;
  // Sets the session back by 31 days without any request, so its age can first be noticed when the
  // service starts again on the same folder.
  session.lastSeen -= 31 * 24 * 3600 * 1000;
  await service.stop();
  service = await startTestService({ folder: service.folder });
  expect(service.tables.pushSubscriptions.find({ account_id: 15 })).toEqual([]);
});

test('keeps the last twenty phones of somebody, however many are named', async () => {
  const ines = await signIn('ines');
  // Names phone 0 to phone 24, five more than are kept. The last one named has to be among the
  // twenty that remain.
  for (let phone = 0; phone < 25; phone++) await ines.post('/fcm_tokens', { token: `phone ${phone}` });
  const tokens = service.tables.phoneTokens.find({ account_id: 15 }).map(({ token }) => token);
  expect([tokens.length, tokens.includes('phone 24')]).toEqual([20, true]);
});
