import { z } from 'zod';
import type {
  ClientFrame,
  ClientMessage,
  Numbered,
} from '../../../../src/media/conferencing/signalling/protocol';
import { readJson } from '../../../ground/readJson';

const key = z.string().min(1).max(64);
const property = z.union([z.string().max(1024), z.boolean()]).optional();
const endpoint = z.string().max(64);

/** The description of a connection that brings the sound and pictures of a few hundred people. */
const description = z.string().max(600_000);
const source = z.object({ id: z.int().nonnegative(), muted: z.boolean() });
const upDown = z.object({ upload: z.number(), download: z.number() });
const figures = z.object({
  rtt: z.number().optional(),
  serverRegion: z.string().max(64).optional(),
  quality: z.number().optional(),
  bitrate: upDown.extend({ audio: upDown, video: upDown }).optional(),
  packetLoss: upDown.optional(),
  bandwidth: upDown.partial().optional(),
});

const message = z.discriminatedUnion('type', [
  z.object({ type: z.literal('join'), name: z.string().max(64), properties: z.record(key, property) }),
  z.object({ type: z.literal('leave') }),
  z.object({ type: z.literal('signal'), to: endpoint, data: z.unknown() }),
  z.object({
    type: z.literal('message'),
    to: endpoint,
    payload: z.looseObject({ type: z.string().max(64) }),
  }),
  z.object({ type: z.literal('property'), key, value: property }),
  z.object({ type: z.literal('level'), level: z.number().min(0).max(1) }),
  z.object({ type: z.literal('subject'), subject: z.string().max(1024) }),
  z.object({ type: z.literal('encryption'), on: z.boolean() }),
  z.object({
    type: z.literal('forward'),
    connection: z.int().positive(),
    data: z.union([
      z.object({ way: z.int().positive(), offer: description }),
      z.object({ answer: description }),
      z.object({ arrived: z.literal(true) }),
    ]),
  }),
  z.object({
    type: z.literal('sources'),
    sources: z.object({
      audio: source.optional(),
      video: source.extend({ videoType: z.enum(['camera', 'desktop']).optional() }).optional(),
    }),
  }),
  z.object({
    type: z.literal('layers'),
    layers: z.record(key, z.union([z.literal(0), z.literal(1), z.literal(2), z.literal(3)])),
  }),
  z.object({ type: z.literal('figures'), figures }),
  z.object({ type: z.literal('kick'), endpoint, reason: z.string().max(1024) }),
]);

const frame = z.union([
  // a message that we don't know is refused alone: closed sockets come back, and bring it again
  z.object({ n: z.int().positive(), ack: z.int().nonnegative(), body: message.optional().catch(undefined) }),
  z.object({ ping: z.int().nonnegative() }),
  z.object({
    hello: z.object({ token: z.string(), session: z.string().optional(), received: z.int().nonnegative() }),
  }),
]);

type ReadFrame =
  | Exclude<ClientFrame, Numbered<ClientMessage>>
  | (Omit<Numbered<ClientMessage>, 'body'> & { body?: ClientMessage });

/** Reads what came over a socket; throws on what is no frame at all. A message without a body is to be passed over. */
export const readFrame = (text: string) => frame.parse(readJson(text)) as ReadFrame;
