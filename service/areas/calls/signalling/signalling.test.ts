/*
 * Runs the signalling of rooms end to end: one service for all tests, and clients that talk to it
 * over real sockets. `token` issues an identity, `enter` connects and joins with it, `say` sends,
 * `next` takes a message out of `heard`, and what is left in `heard` shows what else arrived.
 * Since the service is shared, each test keeps to a room name of its own. To prove that something
 * is refused, tests often send an accepted message after it, and check what has arrived by then.
 */
import { createHmac, randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { OwnProperties } from '../../../../src/media/conferencing/constants';
import { startTestService, Visitor } from '../../../testing';
import { MediaClient as Client } from '../../../testing/MediaClient';
import {
  captionWishes,
  changeMediaRole,
  endMediaRoom,
  guardMediaRooms,
  hideFromMediaRoom,
  issueMediaToken,
  type MediaIdentity,
  removeFromMediaRoom,
} from '.';

let service: Awaited<ReturnType<typeof startTestService>>;
/** Who leads by now, whatever their token says. */
const promoted = new Set<number | null>();
// The door lets everybody in, so a refusal in these tests comes from the token and not from the
// doorkeeper.
beforeAll(async () => {
  service = await startTestService();
  guardMediaRooms(service, {
    mayEnter: () => true,
    isSeen: () => true,
    roleOf: ({ participantId, role }) => (promoted.has(participantId) ? 'moderator' : role),
    show() {},
  });
});
afterAll(() => service.close());

/**
 * `more` is spread last and so wins over the defaults: a test can make a moderator, a gateway or
 * another name of it.
 */
const token = (room: string, participantId: number | null, more: Partial<MediaIdentity> = {}) =>
  issueMediaToken(service, {
    room,
    participantId,
    name: `Person ${participantId}`,
    role: 'participant',
    gateway: false,
    ...more,
  });

/**
 * `name` and the properties are what the client claims, `more` is what its token says. Everybody
 * claims `features_sip_gateway`, so that the tests can see who is allowed to keep it.
 */
const enter = async (
  room: string,
  id: number | null,
  name = String(id),
  more: Partial<MediaIdentity> = {},
) => {
  const client = await new Client(service.url, room, token(room, id, more)).connect();
  return { client, joined: await client.join(name, { features_sip_gateway: true, colour: 'red' }) };
};

test('people are who their token says, whatever they say themselves', async () => {
  const { client: anna } = await enter('identity', 1);
  const { joined: liar } = await enter('identity', 2, '1');
  const { joined: screen } = await enter('identity', 2, 'c2');
  const { joined: phone } = await enter('identity', null, '1', { name: 'Phone', gateway: true });
  // The liar's "1" becomes the "2" of the token. The name "c2" may stay, and is tied to
  // participant 2 by a property that the service adds. The phone takes its name from the token,
  // and alone keeps the gateway feature, because its token says `gateway`.
  expect([liar.you, screen.you, phone.you].map(({ name, properties }) => [name, properties])).toEqual([
    ['2', { colour: 'red' }],
    ['c2', { colour: 'red', 'source-participant-id': '2' }],
    ['Phone', { colour: 'red', features_sip_gateway: true }],
  ]);
  // Four endpoints enter after Anna: two for participant 2, the phone and Ben. One entry is taken
  // here, which leaves the three that are expected at the end.
  await anna.next('entered');

  const { client: ben } = await enter('identity', 3);
  ben.say({ type: 'property', key: 'source-participant-id', value: '1' });
  ben.say({ type: 'message', to: '', payload: { type: 'transcription-result' } });
  ben.say({ type: 'message', to: '', payload: { type: 'film', data: 'x'.repeat(16_000) } as never });
  ben.say({ type: 'subject', subject: 'MediaBridged' });
  ben.say({ type: 'kick', endpoint: liar.you.id, reason: 'no right to' });
  // Ben's last message, and one that passes: once Anna has it, what he sent before has been dealt
  // with. It claims to come from 1 and must arrive with 3, the number in his token.
  ben.say({ type: 'message', to: '', payload: { type: 'StartMediaBridge', requesterId: 1 } as never });
  await expect.poll(() => messages(anna).at(-1)).toEqual({ type: 'StartMediaBridge', requesterId: 3 });
  expect(messages(anna).some(({ type }) => type === 'film')).toBe(false);
  expect(anna.heard.filter(({ type }) => type !== 'message').map(({ type }) => type)).toEqual([
    'entered',
    'entered',
    'entered',
  ]);
});

/**
 * Payloads only, in the order of arrival. The tests above may use it because their bodies run
 * after the whole file has loaded.
 */
const messages = ({ heard }: Client) =>
  heard.flatMap((message) => (message.type === 'message' ? [message.payload] : []));

test('whoever asks first has captions in their language, and in an encrypted room only those who lead can ask', async () => {
  const wishes: (string | undefined)[] = [];
  // The listener hears the wishes of all rooms of this service, hence the check of the room.
  captionWishes.of(service).add((room, language) => room === 'captions' && wishes.push(language));
  const join = async (id: number | null, more: Partial<MediaIdentity> = {}) => {
    const client = await new Client(service.url, 'captions', token('captions', id, more)).connect();
    const joined = await client.join(String(id), { [OwnProperties.E2EE_SUPPORTED]: true });
    // Sets the language before the wish, so that the wish finds its language already there.
    const ask = (language: string, isOn = true) => {
      client.say({ type: 'property', key: 'transcription_language', value: language });
      client.say({ type: 'property', key: 'requestingTranscription', value: isOn });
    };
    return { client, joined, ask };
  };
  const [anna, ben] = [await join(1, { role: 'moderator' }), await join(2)];
  anna.client.say({ type: 'encryption', on: true });
  await ben.client.next('encryption');
  ben.ask('fr');
  anna.ask('de');
  await expect.poll(() => wishes).toEqual(['de']);
  // The transcriber's arrival ends the encryption. From then on Ben's wish counts too, though he
  // doesn't repeat it: it comes up as soon as Anna withdraws hers.
  await join(null, { name: 'Transcriber' });
  expect((await ben.client.next('encryption')).reason).toBe('transcription');
  anna.client.say({ type: 'encryption', on: true });
  anna.ask('de', false);
  await expect.poll(() => wishes).toEqual(['de', 'fr']);
  ben.client.say({ type: 'leave' });
  await expect.poll(() => wishes).toEqual(['de', 'fr', undefined]);
  // One for switching on and one for the transcriber. Anna's second attempt, made while the
  // transcriber is in the room, must add none.
  expect(anna.client.heard.filter(({ type }) => type === 'encryption')).toHaveLength(2);
});

test('only a screen that is there takes the place of another', async () => {
  const { client: anna } = await enter('floor', 1, 'c1');
  const { client: ben } = await enter('floor', 2);
  // Ben claims the floor for a screen that hasn't joined. Anna must first hear only the message he
  // sent after it; the claim reaches her once "c2" is in the room.
  ben.say({ type: 'message', to: '', payload: { type: 'FloorStatus', participantId: 2 } as never });
  ben.say({ type: 'message', to: '', payload: { type: 'StartMediaBridge' } });
  await expect.poll(() => messages(anna)).toEqual([{ type: 'StartMediaBridge' }]);
  await enter('floor', 2, 'c2');
  await expect.poll(() => messages(anna).at(-1)).toEqual({ type: 'FloorStatus', participantId: 2 });
});

test('a good token for the right room lets in, until its holder is removed', async () => {
  // Gives the reason for which a connection ended, without joining.
  const turnedAway = async (room: string, ticket: string) =>
    (await new Client(service.url, room, ticket).connect()).end;
  const { client: anna } = await enter('door', 1);
  const ticket = anna.token;
  expect(await turnedAway('door', 'made up')).toEqual({ refused: 'token' });
  expect(await turnedAway('door', token('elsewhere', 1))).toEqual({ refused: 'token' });

  removeFromMediaRoom(service, 'door', 1);
  await expect.poll(() => anna.end).toEqual({ ended: 'removed' });
  expect(await turnedAway('door', ticket)).toEqual({ refused: 'token' });

  const { client: ben } = await enter('door', 2);
  // Two separate things: `changeMediaRole` tells those who are in the room now, while `promoted`
  // answers the doorkeeper's question when the same token comes again. The token itself still says
  // participant.
  promoted.add(2);
  changeMediaRole(service, 'door', 2, 'moderator');
  expect((await ben.next('role')).role).toBe('moderator');
  // the role outlives the stay, with the same token
  const again = await new Client(service.url, 'door', ben.token).connect();
  expect((await again.join('2')).you.role).toBe('moderator');
  // The set goes by number alone, whatever the room. If 2 stayed in it, the guest in the
  // encryption test below would come in as a moderator.
  promoted.delete(2);
  endMediaRoom(service, 'door');
  await expect.poll(() => again.end).toEqual({ ended: 'ended' });
});

test('a dropped socket loses nothing, and nobody notices', async () => {
  const { client: anna } = await enter('drop', 1);
  const { client: ben, joined } = await enter('drop', 2);
  const [other] = joined.others;
  const signal = (data: string) => ben.say({ type: 'signal', to: other!.id, data });
  signal('before');
  // Cuts the connection without a closing handshake, as a lost network does. A proper close would
  // count as leaving.
  ben.socket.terminate();
  signal('while');
  anna.say({ type: 'signal', to: joined.you.id, data: 'are you there?' });
  await ben.connect();
  signal('after');
  expect((await ben.next('signal')).data).toBe('are you there?');
  const heard = [await anna.next('signal'), await anna.next('signal'), await anna.next('signal')];
  expect(heard.map(({ data }) => data)).toEqual(['before', 'while', 'after']);
  // Only Ben's first entry is left: his return made neither a `left` nor a second `entered`.
  expect(anna.heard.map(({ type }) => type)).toEqual(['entered']);
});

test('whoever is seen as gone hears nothing more, and meets all others anew when they are back', async () => {
  const { client: anna, joined } = await enter('hidden', 1);
  const { client: ben, joined: bens } = await enter('hidden', 2);
  await anna.next('entered');
  hideFromMediaRoom(service, 'hidden', 2);
  ben.socket.terminate();
  await expect
    .poll(() => {
      // Asked again on each round, as the service may not have noticed the lost socket yet.
      // However often it is asked, Anna must hear of one departure only.
      hideFromMediaRoom(service, 'hidden', 2);
      return anna.heard;
    })
    .toEqual([{ type: 'left', endpoint: bens.you.id }]);
  expect((await enter('hidden', 3)).joined.others.map(({ name }) => name)).toEqual(['1']);
  // Drops the entry of participant 3, so that the next `entered` can only be Ben's return.
  anna.heard.length = 0;
  await ben.connect();
  expect((await anna.next('entered')).endpoint.name).toBe('2');
  await expect
    .poll(() => ben.heard.filter((message) => message.type === 'entered' && message.calls))
    .toMatchObject([{ endpoint: { id: joined.you.id }, calls: 1000 }, { endpoint: { name: '3' } }]);
});

test('who joins again takes their own place, and the old page learns why, even late', async () => {
  const { client: desk } = await enter('again', 1);
  const { client: asleep } = await enter('again', 2);
  const { client: ben } = await enter('again', 3);
  // This page is offline when its place is taken, so it can learn the reason only when it connects
  // again. The desk is still connected and hears it at once.
  asleep.socket.terminate();
  await enter('again', 1);
  await enter('again', 2);
  await expect.poll(() => desk.end).toEqual({ ended: 'stale user' });
  await asleep.connect();
  expect(asleep.end).toEqual({ ended: 'stale user' });
  await ben.next('left');
  await ben.next('left');
});

test('a page that closes is gone at once', async () => {
  const { client: anna } = await enter('close', 1);
  const { client: ben, joined } = await enter('close', 2);
  // 1001 is the WebSocket code for "going away", which browsers send when a page closes. Unlike a
  // cut connection it is not waited for.
  ben.socket.close(1001);
  expect((await anna.next('left')).endpoint).toBe(joined.you.id);
});

test('the room has one encryption, which moderators change and nobody ends in silence', async () => {
  const able = { features_e2ee: true };
  const open = async (id: number, role: MediaIdentity['role']) =>
    new Client(service.url, 'secret', token('secret', id, { role })).connect();
  const [host, guest] = [await open(1, 'moderator'), await open(2, 'participant')];
  await host.join('1', able);
  expect(await guest.join('2', able)).toMatchObject({ encrypted: false });
  host.say({ type: 'encryption', on: true });
  expect(await guest.next('encryption')).toEqual({ type: 'encryption', on: true });
  // what a guest says of themselves, or wants, changes nothing for the others
  guest.say({ type: 'encryption', on: false });
  guest.say({ type: 'property', key: 'e2ee.enabled', value: 'false' });
  const late = await open(3, 'participant');
  expect(await late.join('3', able)).toMatchObject({ encrypted: true });
  // The guest's entry, the host's own switch and the late entry. Neither the guest's attempt to
  // switch off nor their property shows up.
  expect(host.heard.map(({ type }) => type)).toEqual(['entered', 'encryption', 'entered']);
  // whoever can't encrypt still comes in, and everybody is told what that means
  const old = await open(4, 'participant');
  expect(await old.join('4')).toMatchObject({ encrypted: false });
  expect(await late.next('encryption')).toEqual({ type: 'encryption', on: false, reason: 'unsupported' });
  // Refused without a word while somebody is there who can't encrypt. The subject sent after it
  // shows that the service has passed this point, and the only thing left in `heard` is that
  // person's entry.
  host.say({ type: 'encryption', on: true });
  host.say({ type: 'subject', subject: 'said after it' });
  await late.next('subject');
  expect(late.heard.map(({ type }) => type)).toEqual(['entered']);
});

test('a message that nobody knows is passed over, and those after it are heard', async () => {
  const { client: anna } = await enter('odd', 1);
  const { client: ben, joined } = await enter('odd', 2);
  // The frame around it is still valid, so `readFrame` gives it back without a body instead of
  // throwing, and the socket stays open.
  ben.say({ type: 'dance' } as never);
  ben.say({ type: 'signal', to: joined.others[0]!.id, data: 'after' });
  expect((await anna.next('signal')).data).toBe('after');
  expect(ben.socket.readyState).toBe(WebSocket.OPEN);
});

test('relays open by passwords of this service that run out, for those in a room alone', async () => {
  const urls = ['turn:relay.example:3478'];
  vi.stubEnv('MEDIA_ICE_SERVERS', JSON.stringify([{ urls: 'stun:relay.example' }, { urls }]));
  // The settings are read from the environment anew for each list of relays, so this works
  // although the service is already running.
  vi.stubEnv('MEDIA_TURN_SECRET', 'north');
  const visitor = await Visitor.open(service);
  const { body } = await visitor.get(`/config/web_phone?resource=webrtc-test-${randomUUID()}`);
  expect(JSON.stringify(body)).not.toContain('relay.example');
  const { client, joined } = await enter('relay', 7);
  // Taken back before the first check on the relays, so that a failure there can't leave them set
  // for the next test.
  vi.unstubAllEnvs();
  expect(client.relays.map(({ urls: ahead }) => ahead)).toEqual(['stun:relay.example', urls]);
  const [stun, turn] = joined.relays;
  expect(stun).toEqual({ urls: 'stun:relay.example' });
  const [end, who] = turn!.username!.split(':');
  // The name is the end in seconds, a colon and the participant. Joining at 1000.9 gives 1000 +
  // 21600 = 22600, which is 21599.1 seconds ahead and under the limit of 21601.
  expect([Number(end) - Date.now() / 1000 < 6 * 3600 + 1, who]).toEqual([true, '7']);
  expect(turn).toEqual({
    urls,
    username: turn!.username,
    credential: createHmac('sha1', 'north').update(turn!.username!).digest('base64'),
  });
});

test('the connection test gets into its own room, and into no other', async () => {
  const visitor = await Visitor.open(service);
  const room = `webrtc-test-${randomUUID()}`;
  const { body } = await visitor.get(`/config/web_phone?resource=${room}`);
  const client = await new Client(service.url, room, body.video.mediaToken).connect();
  // The client says "1", but the token for a connection test carries an empty name, and that one
  // counts.
  expect((await client.join('1')).you.name).toBe('');
  // a meeting's room opens neither by its name nor with this token
  for (const meeting of ['id-1', `id-1/${room}`, `${room}/id-1`])
    expect((await visitor.get(`/config/web_phone?resource=${meeting}`)).status).toBe(403);
  expect((await new Client(service.url, 'id-1', client.token).connect()).end).toEqual({ refused: 'token' });
});
