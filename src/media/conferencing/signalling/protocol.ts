import type { ParticipantProperty, ParticipantRole } from '../types';

/*
 * What the layer and the service tell each other over the signalling socket, as JSON. Each side numbers its
 * messages and keeps them until the other has confirmed them, so that a socket that drops loses nothing.
 */

export const SIGNALLING_PATH = '/signalling';

/** So long the service keeps the session of a client that is gone. Later the client joins anew. */
export const RESUME_MS = 30_000;
/** A client confirms at least each so many messages, however fast they come. */
export const CONFIRM_EACH = 200;

export type ClientFrame =
  | { hello: { token: string; session?: string; received: number } }
  | { ping: number }
  | Numbered<ClientMessage>;

export type ServiceFrame =
  | { welcome: { session: string; received: number } }
  | { refused: Refusal }
  /** This client is out of the room, and why. The socket closes after it. */
  | { ended: string }
  | { pong: number }
  | Numbered<ServiceMessage>;

/** "token": who holds this may not come in. "session": it has run out, join anew. */
export type Refusal = 'token' | 'session';

export interface Numbered<Message> {
  n: number;
  /** The number of the last message received from the other side. */
  ack: number;
  body: Message;
}

export type EncryptionEnd = 'unsupported' | 'transcription';

export interface EndpointRecord {
  id: string;
  name: string;
  role: ParticipantRole;
  properties: Record<string, ParticipantProperty>;
}

export type ClientMessage =
  | { type: 'join'; name: string; properties: Record<string, ParticipantProperty> }
  | { type: 'leave' }
  /** To one endpoint, from layer to layer. */
  | { type: 'signal'; to: string; data: unknown }
  /** To one endpoint, or with an empty `to` to all others, from client to client. */
  | { type: 'message'; to: string; payload: { type: string } }
  | { type: 'property'; key: string; value: ParticipantProperty }
  /** How loud this endpoint speaks, 0 to 1; sent while it speaks. */
  | { type: 'level'; level: number }
  | { type: 'subject'; subject: string }
  /** Asks to encrypt the room from end to end, or not to any more: moderators decide it for everybody. */
  | { type: 'encryption'; on: boolean }
  | { type: 'kick'; endpoint: string; reason: string };

export type ServiceMessage =
  | {
      type: 'joined';
      you: EndpointRecord;
      others: EndpointRecord[];
      uniqueId: string;
      subject: string;
      region: string;
      encrypted: boolean;
      /** STUN and TURN servers, with passwords that run out. */
      relays: RTCIceServer[];
    }
  /** The passwords of the relays have changed: connections that are opened or mended from now on need them. */
  | { type: 'relays'; relays: RTCIceServer[] }
  /** One value for the whole room. With a reason, the service has ended it: somebody came who can't encrypt. */
  | { type: 'encryption'; on: boolean; reason?: EncryptionEnd }
  /** With `calls` this page makes the offers, and numbers its connections from there on: see `Room.comeBack`. */
  | { type: 'entered'; endpoint: EndpointRecord; calls?: number }
  | { type: 'left'; endpoint: string }
  | { type: 'signal'; from: string; data: unknown }
  | { type: 'message'; from: string; payload: { type: string } }
  | { type: 'property'; endpoint: string; key: string; value: ParticipantProperty }
  | { type: 'role'; endpoint: string; role: ParticipantRole }
  | { type: 'speaker'; endpoint: string; previous: string[]; timestamp: number }
  | { type: 'subject'; subject: string };
