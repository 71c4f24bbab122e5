import { randomBytes, randomUUID } from 'node:crypto';
import { EndpointMessageTypes, OwnProperties } from '../../../../src/media/conferencing/constants';
import type {
  ClientMessage,
  EncryptionEnd,
  EndpointRecord,
  ServiceMessage,
} from '../../../../src/media/conferencing/signalling/protocol';
import type { ParticipantRole } from '../../../../src/media/conferencing/types';
import { DominantSpeaker } from './DominantSpeaker';
import type { Endpoint } from './forwarding/ForwardedRoom';
import { Forwarding } from './forwarding/Forwarding';
import type { ForwardingServers } from './forwarding/ForwardingServers';
import { relaysFor } from './relays';
import type { Session } from './Session';

interface Member extends EndpointRecord, Endpoint {
  session: Session;
  /** Whether their connection has been gone for so long that the others don't see them any more. */
  away: boolean;
  /** How often they have come back from that. */
  returns: number;
}
/** More connections than two endpoints open with each other between two returns. */
const CALLS_BETWEEN_RETURNS = 1_000;

/** Properties that say who somebody is: the token decides them. */
const IDENTITY = new Set(['features_sip_gateway', 'source-participant-id', OwnProperties.E2EE_ENABLED]);
const MOST_PROPERTIES = 32;
/** What one says to all is sent as often as there are people: no film that way. */
const LONGEST_MESSAGE = 16_000;

/** Whoever still speaks says so again within this time. */
const LONGEST_REPORT_MS = 1_500;

/** Why a screen ends that isn't allowed. */
export const NOT_ALLOWED = 'not allowed';
/** People have a second endpoint for the screen they share. This is its name. */
export const isScreen = ({ participantId }: Session['identity'], name: string) =>
  participantId !== null && name === `c${participantId}`;

/** The beginning of the names of rooms in which a page tests its connection with itself. */
export const TEST_ROOM = 'webrtc-test-';

/** The language in which people in a room want captions; nothing while they don't. */
export type CaptionWish = (room: string, language: string | undefined) => void;

/** One room: who is in, and what they may tell each other. */
export class Room {
  readonly name: string;
  readonly members = new Map<string, Member>();
  private readonly uniqueId = randomUUID();
  private readonly region: string;
  private readonly speaker = new DominantSpeaker();
  private subject = '';
  private readonly encryption: { on: boolean };
  /** When each endpoint was heard last. */
  private readonly heard = new WeakMap<Member, number>();
  private readonly onSpeech: (participantId: number, ms: number) => void;
  private captionLanguage: string | undefined;
  private readonly wishCaptions: CaptionWish;
  private readonly forwarding: Forwarding;

  constructor(
    name: string,
    region: string,
    onSpeech: Room['onSpeech'] = () => undefined,
    wishCaptions: CaptionWish = () => undefined,
    servers?: ForwardingServers,
    encryption = { on: false },
  ) {
    this.name = name;
    this.region = region;
    this.onSpeech = onSpeech;
    this.wishCaptions = wishCaptions;
    this.encryption = encryption;
    this.forwarding = new Forwarding(this.uniqueId, this.members, servers, name.startsWith(TEST_ROOM));
  }

  /** Everybody has left. */
  close() {
    this.forwarding.close();
  }

  receive(session: Session, message: ClientMessage) {
    if (message.type === 'join') return this.enter(session, message);
    const member = this.memberOf(session);
    if (!member) return;
    switch (message.type) {
      case 'leave':
        return this.leave(member);
      case 'signal':
        return this.members
          .get(message.to)
          ?.session.send({ type: 'signal', from: member.id, data: message.data });
      case 'message':
        return this.relay(member, message.to, message.payload);
      case 'property':
        return this.setProperty(member, message.key, message.value);
      case 'level': {
        this.countSpeech(member, message.level);
        const change = this.speaker.report(member.id, message.level);
        if (change) this.tell({ type: 'speaker', ...change });
        return;
      }
      case 'subject':
        if (member.role !== 'moderator' || message.subject === this.subject) return;
        this.subject = message.subject;
        return this.tell({ type: 'subject', subject: message.subject });
      case 'encryption':
        if (member.role === 'moderator') this.encrypt(message.on);
        return;
      case 'kick': {
        const other = this.members.get(message.endpoint);
        if (other?.role === 'participant' && member.role === 'moderator')
          this.expel(other, message.reason || 'kicked');
        return;
      }
      default:
        this.forwarding.receive(member, message);
    }
  }

  /** Encrypts everybody's media from end to end, or nobody's: where one can't, it isn't possible. */
  encrypt(on: boolean, reason?: EncryptionEnd) {
    if (on === this.encryption.on || (on && ![...this.members.values()].every(canEncrypt))) return;
    this.encryption.on = on;
    this.tell({ type: 'encryption', on, ...(reason && { reason }) });
    this.forwarding.renew();
    this.followCaptions();
  }

  /** The session has ended, whatever it was doing. */
  drop(session: Session) {
    const member = this.memberOf(session);
    if (member) this.leave(member);
  }

  /** Ends a participant's media for good, and tells them why. */
  expel(member: Member, reason: string) {
    this.leave(member);
    member.session.end(reason);
  }

  /** Ends the screens of those who may not share one any more. */
  endScreens(mayShare: (identity: Session['identity']) => boolean) {
    for (const { name, session } of [...this.members.values()])
      if (isScreen(session.identity, name) && !mayShare(session.identity)) session.end(NOT_ALLOWED);
  }

  setRole(participantId: number, role: ParticipantRole) {
    for (const member of this.members.values()) {
      if (member.session.identity.participantId !== participantId) continue;
      member.session.identity.role = role;
      member.role = role;
      this.tell({ type: 'role', endpoint: member.id, role });
    }
    this.followCaptions();
  }

  private enter(session: Session, { name, properties }: Extract<ClientMessage, { type: 'join' }>) {
    this.drop(session);
    const { participantId, gateway, role, name: ownName } = session.identity;
    const screen = isScreen(session.identity, name);
    const member: Member = {
      id: randomBytes(4).toString('hex'),
      name: participantId === null || gateway ? ownName : screen ? name : String(participantId),
      role,
      properties: {},
      session,
      away: false,
      returns: 0,
    };
    for (const [key, value] of Object.entries(properties).slice(0, MOST_PROPERTIES))
      if (!IDENTITY.has(key)) member.properties[key] = value;
    if (gateway) member.properties.features_sip_gateway = true;
    if (screen) member.properties['source-participant-id'] = String(participantId);

    // whoever can't encrypt still gets into the meeting, and everybody learns what that changes
    if (!canEncrypt(member)) this.encrypt(false, isTranscriber(member) ? 'transcription' : 'unsupported');
    const present = [...this.members.values()];
    this.members.set(member.id, member);
    // the same person has come in anew: what is left of the last time goes
    const isStale = (other: Member) => participantId !== null && other.name === member.name;
    for (const other of present) if (isStale(other)) this.expel(other, 'stale user');
    const others = present.filter((other) => !isStale(other) && !other.away);
    this.forwarding.follow(member);
    this.tell({ type: 'entered', endpoint: record(member) }, member);
    // one screen at a time: only a screen that is there takes the floor from another
    if (screen)
      this.tell(
        {
          type: 'message',
          from: member.id,
          payload: { type: EndpointMessageTypes.FLOOR_STATUS, participantId } as { type: string },
        },
        member,
      );
    const { uniqueId, subject, region } = this;
    const relays = relaysFor(session.identity);
    session.send({
      type: 'joined',
      you: record(member),
      others: others.map(record),
      uniqueId,
      subject,
      region,
      encrypted: this.encryption.on,
      way: this.forwarding.way,
      relays,
    });
    for (const { id, sources } of others)
      if (sources) session.send({ type: 'sources', endpoint: id, sources });
    this.forwarding.brief(member);
    this.followCaptions();
  }

  /**
   * The others see somebody as gone whose connection to us is lost. What goes from page to page may still work: it ends,
   * so that nobody is heard by somebody whom they don't see.
   */
  hide(participantId: number) {
    for (const member of this.members.values()) {
      if (member.session.identity.participantId !== participantId || member.away || member.session.connected)
        continue;
      member.away = true;
      this.speaker.forget(member.id);
      this.forwarding.drop(member.id);
      this.tell({ type: 'left', endpoint: member.id }, member);
    }
  }

  /** Brings back a participant whom the others took for gone: they all meet anew. */
  comeBack(session: Session) {
    const member = this.memberOf(session);
    if (!member?.away) return;
    member.away = false;
    member.returns += 1;
    this.tell({ type: 'entered', endpoint: record(member) }, member);
    // their pages have to say anew what they send, and connect anew
    member.sources = undefined;
    this.forwarding.follow(member);
    session.send({ type: 'forwarding', way: this.forwarding.way });
    for (const other of this.members.values()) {
      if (other === member || other.away) continue;
      session.send({ type: 'left', endpoint: other.id });
      // what they still say over the old connection must not be taken for the new one
      const calls = member.returns * CALLS_BETWEEN_RETURNS;
      session.send({ type: 'entered', endpoint: record(other), calls });
      if (other.sources) session.send({ type: 'sources', endpoint: other.id, sources: other.sources });
    }
    this.forwarding.brief(member);
  }

  private leave(member: Member) {
    this.members.delete(member.id);
    this.forwarding.drop(member.id);
    this.speaker.forget(member.id);
    if (!member.away) this.tell({ type: 'left', endpoint: member.id });
    this.followCaptions();
  }

  /** The first reader decides the language of captions. A transcriber ends the encryption: that is for moderators. */
  private followCaptions() {
    const reader = [...this.members.values()].find(
      (one) =>
        one.properties.requestingTranscription === true &&
        !isTranscriber(one) &&
        (!this.encryption.on || one.role === 'moderator'),
    );
    const wish = reader && String(reader.properties.transcription_language ?? '');
    if (wish === this.captionLanguage) return;
    this.captionLanguage = wish;
    this.wishCaptions(this.name, wish);
  }

  private relay(member: Member, to: string, payload: { type: string }) {
    const { participantId } = member.session.identity;
    if (/^trans(cription|lation)-result$/.test(payload.type) && !isTranscriber(member)) return;
    if (JSON.stringify(payload).length > LONGEST_MESSAGE) return;
    // who has the floor isn't theirs to say: see `enter`
    if (payload.type === EndpointMessageTypes.FLOOR_STATUS) return;
    // whoever names the sender in a message names the real one
    const signed: Record<string, unknown> & { type: string } = { ...payload };
    for (const key of ['participantId', 'requesterId']) if (key in signed) signed[key] = participantId;
    const message: ServiceMessage = { type: 'message', from: member.id, payload: signed };
    if (to === '') this.tell(message, member);
    else this.members.get(to)?.session.send(message);
  }

  /** Counts how long people speak: a report stands for the time since the last one, unless that was long ago. */
  private countSpeech(member: Member, level: number) {
    const { participantId } = member.session.identity;
    const now = Date.now();
    const since = now - (this.heard.get(member) ?? 0);
    if (participantId !== null && since < LONGEST_REPORT_MS) this.onSpeech(participantId, since);
    if (level > 0) this.heard.set(member, now);
    else this.heard.delete(member);
  }

  private setProperty(member: Member, key: string, value: string | boolean | undefined) {
    if (IDENTITY.has(key) || member.properties[key] === value) return;
    if (!(key in member.properties) && Object.keys(member.properties).length >= MOST_PROPERTIES) return;
    member.properties[key] = value;
    this.tell({ type: 'property', endpoint: member.id, key, value }, member);
    this.followCaptions();
  }

  private tell(message: ServiceMessage, except?: Member) {
    for (const member of this.members.values()) if (member !== except) member.session.send(message);
  }

  private memberOf(session: Session) {
    for (const member of this.members.values()) if (member.session === session) return member;
    return undefined;
  }
}

const isTranscriber = ({ name }: EndpointRecord) => name === 'Transcriber';
/** What the transcriber hears leaves the meeting. */
const canEncrypt = (member: EndpointRecord) =>
  !isTranscriber(member) && member.properties[OwnProperties.E2EE_SUPPORTED] === true;
const record = ({ id, name, role, properties }: Member): EndpointRecord => ({ id, name, role, properties });
