import type {
  ConferenceStatistics,
  MediaKind,
  ParticipantProperty,
  ParticipantRole,
  VideoType,
} from '../types';

/*
 * What the layer and the service tell each other over the signalling socket, as JSON. Each side numbers its
 * messages and keeps them until the other has confirmed them, so that a socket that drops loses nothing.
 */

export const SIGNALLING_PATH = '/signalling';

/** How long the service keeps the session of a client that is gone. Later the client joins anew. */
export const RESUME_MS = 30_000;
/** The most messages that a client takes before it confirms them, however fast they come. */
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
type Refusal = 'token' | 'session';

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

/** What an endpoint says about the sound and the picture that it sends. */
export type Sources = Partial<Record<MediaKind, { id: number; muted: boolean; videoType?: VideoType }>>;

/** What the others learn of how an endpoint is connected. */
export type SharedFigures = Pick<
  ConferenceStatistics,
  'rtt' | 'serverRegion' | 'quality' | 'bitrate' | 'packetLoss' | 'bandwidth'
>;

/** The sizes in which a picture goes to a forwarding server, from 1, the smallest. 0: it isn't wanted. */
export type Layer = 0 | 1 | 2 | 3;

/*
 * Calls of many go through a forwarding server. A page has one connection to it that sends and one that receives; the
 * service carries what the two sides have to agree on, and only the service speaks with the server. A room may move to
 * another server, or begin anew there: it does so by a new way, with a higher number. A page numbers its connections
 * too, each pair of them, so that a late answer isn't taken for one to the next.
 */
export type ForwardingRequest =
  /** Opens a connection: what this page will send. */
  | { way: number; offer: string }
  /** To an offer of what comes in. */
  | { answer: string }
  /** Both of its connections stand. */
  | { arrived: true };

export type ForwardingAnswer =
  | { answer: string }
  /** What comes in, by line: the name of the source. */
  | { offer: string; lines: Record<string, string> }
  /** The server wants no more of this connection: open another one. */
  | { broken: true };

export type ClientMessage =
  | { type: 'forward'; connection: number; data: ForwardingRequest }
  /** What this endpoint sends through the server. */
  | { type: 'sources'; sources: Sources }
  /** In which size it wants each picture, by the name of the source. What isn't named doesn't come. */
  | { type: 'layers'; layers: Record<string, Layer> }
  | { type: 'figures'; figures: SharedFigures }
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
      /** The way that media take, as in 'forwarding'. */
      way: number;
      /** STUN and TURN servers, with passwords that run out. */
      relays: RTCIceServer[];
    }
  /** The relays, sent before the join and when their passwords change: connections need them from then on. */
  | { type: 'relays'; relays: RTCIceServer[] }
  /**
   * Media take this way from now on, through a server; with 0 they go from page to page. The earlier way holds until it
   * is said that everybody has arrived.
   */
  | { type: 'forwarding'; way: number; arrived?: true }
  /** Endpoints that don't reach the server: with them media go from page to page. */
  | { type: 'direct'; endpoints: string[] }
  /** There are more people than go well from page to page, and no server. */
  | { type: 'crowded' }
  | { type: 'forwarded'; connection: number; data: ForwardingAnswer }
  | { type: 'sources'; endpoint: string; sources: Sources }
  /** The sizes of this endpoint's picture that somebody wants. */
  | { type: 'wanted'; layers: Layer[] }
  /** Figures by endpoint. */
  | { type: 'figures'; figures: Record<string, SharedFigures> }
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
