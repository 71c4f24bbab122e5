import { SIGNALLING_PATH } from '../../../../src/media/conferencing/signalling/protocol';
import { defineArea } from '../../../ground/area';
import { Extensions } from '../../../ground/Extensions';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import { type CaptionWish, TEST_ROOM } from './Room';
import { type Doorkeeper, Rooms } from './Rooms';
import type { MediaIdentity } from './Session';

export type { MediaIdentity } from './Session';

type Media = Pick<Service, 'cable' | 'tokens'>;

/** Hear whether somebody in a room wants captions, and in which language. */
export const captionWishes = new Extensions<CaptionWish>();

const roomsOf = perService(
  (service: Media) =>
    new Rooms(service.tokens, (room, language) => {
      for (const follow of captionWishes.of(service)) follow(room, language);
    }),
);

/**
 * The signalling of meetings: who is in a room's media, what they tell each other, who has the floor. Whoever
 * holds a participant's media token is that participant; what a client says about itself counts for nothing.
 */
export default defineArea({
  start(service) {
    const rooms = roomsOf(service);
    service.sockets.add(SIGNALLING_PATH, {
      // who sends more loses the way here, and sends it again over the next: see `description` in messages.ts
      maxPayload: 1024 * 1024,
      admit: ({ query }) => query.get('room') ?? undefined,
      open: (socket, room) => rooms.open(socket, room),
    });
    service.onClose(() => rooms.close());
  },
});

/** The right to be in a room's media as this participant, for a day. */
export const issueMediaToken = (service: Media, identity: MediaIdentity) => roomsOf(service).issue(identity);

/** The media configuration's "video" object. Without an identity it holds no token: nobody was let in yet. */
export function mediaConfiguration(service: Media, identity: MediaIdentity | undefined) {
  return {
    bosh: SIGNALLING_PATH,
    ...(identity && { mediaToken: issueMediaToken(service, identity) }),
    deploymentInfo: {},
  };
}

const isTestRoom = (name: string) => new RegExp(`^${TEST_ROOM}[0-9a-f-]{36}$`).test(name);
const SPEED_TEST = /^webrtcspeedtest\d+$/;

/** The same for the connection test, which talks to itself in a room that only its page knows. */
export function testConfiguration(service: Media, room: unknown) {
  if (typeof room !== 'string') return undefined;
  // Without a host of its own the speed test measures the way to this service.
  if (SPEED_TEST.test(room)) return {};
  if (!isTestRoom(room)) return undefined;
  return mediaConfiguration(service, {
    room,
    participantId: null,
    name: '',
    role: 'participant',
    gateway: false,
  });
}

/** The meeting is over: everybody's media ends, and the tokens given out for it are void. */
export const endMediaRoom = (service: Media, room: string) => roomsOf(service).end(room);

/**
 * Somebody was removed from the meeting: their media ends, and the tokens they hold are void. With `forGood` false
 * they may come back with the same token as soon as they are let in.
 */
export const removeFromMediaRoom = (service: Media, room: string, participantId: number, forGood = true) =>
  roomsOf(service).end(room, participantId, forGood);

/** Takes a participant who has left the meeting out of its media. */
export const leaveMediaRoom = (service: Media, room: string, participantId: number, visit: number) =>
  roomsOf(service).leave(room, participantId, visit);

/** A service of ours ("Transcriber") is in this room no longer. */
export const dismissFromMediaRoom = (service: Media, room: string, name: string) =>
  roomsOf(service).dismiss(room, name);

/** Shows a participant whose connections are lost as gone: they hear nothing more until they are back. */
export const hideFromMediaRoom = (service: Media, room: string, participantId: number) =>
  roomsOf(service).hide(room, participantId);

/** The others see this participant from now on: their media may begin. */
export const announceToMediaRoom = (service: Media, room: string, participantId: number) =>
  roomsOf(service).announce(room, participantId);

/** How long somebody has spoken there since this was asked last, in milliseconds. */
export const takeSpeech = (service: Media, room: string, participantId: number) =>
  roomsOf(service).takeSpeech(room, participantId);

/** Everybody's media go without encryption from end to end from now on. */
export const endEncryption = (service: Media, room: string) => roomsOf(service).endEncryption(room);

/** The meeting goes another way: the screens of those who may not share any more end. */
export const checkScreens = (service: Media, room: string) => roomsOf(service).checkScreens(room);

/** The participants in a room's media. */
export const inMediaRoom = (service: Media, room: string) => roomsOf(service).present(room);

/** Sets who is asked each time that a person with a good token comes: a locked door stays shut for them too. */
export const guardMediaRooms = (service: Media, doorkeeper: Doorkeeper) => {
  roomsOf(service).door = doorkeeper;
};

export const changeMediaRole = (
  service: Media,
  room: string,
  participantId: number,
  role: MediaIdentity['role'],
) => roomsOf(service).setRole(room, participantId, role);
