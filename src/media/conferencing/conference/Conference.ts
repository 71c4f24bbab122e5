/*
 * Keeps the state of one stay in a room and translates between the service's messages and the
 * events the client listens to. `join` sends the request, and the `joined` answer leads through
 * `#enter`, which starts the media and welcomes those already present. From then on `#follow`
 * handles what concerns the room, and `#hear` what comes from one participant. `MediaExchange`
 * does the media work on the same participants map and reports back through callbacks. `leave`
 * takes everything down; a conference can't be joined a second time.
 */
import {
  ConferenceErrors,
  ConferenceStates,
  LeaveErrors,
  NO_OPENED_CHANNEL,
  OwnProperties,
} from '../constants';
import { canProtectMedia } from '../encryption/MediaProtection';
import { libraryError } from '../errors';
import { LibraryEmitter } from '../LibraryEmitter';
import type { ReadyOffer } from '../peers/ReadyOffer';
import type { EncryptionEnd, EndpointRecord, ServiceMessage } from '../signalling/protocol';
import type { SignallingLink } from '../signalling/SignallingLink';
import type { LocalMediaTrack } from '../tracks/LocalMediaTrack';
import type {
  ActivePeerConnection,
  ConferenceEventMap,
  ConferenceOptions,
  ConferencingConference,
  ConferencingParticipant,
  EndpointMessage,
  LocalTrack,
  ParticipantProperty,
  ReceiverConstraints,
} from '../types';
import { MediaExchange } from './MediaExchange';
import { Observation } from './Observation';
import { Participant, screenOwner } from './Participant';
import { Reachability } from './Reachability';

type Joined = Extract<ServiceMessage, { type: 'joined' }>;
/**
 * These messages name one participant, in `from` or in `endpoint`, and mean nothing without that
 * participant.
 */
type OfParticipant = Extract<
  ServiceMessage,
  { type: 'signal' | 'message' | 'property' | 'sources' | 'left' }
>;
/** The service answers at once, or something is wrong with it. */
const JOIN_MS = 15_000;

/** One stay of this page in a room. */
export class Conference extends LibraryEmitter<ConferenceEventMap> implements ConferencingConference {
  readonly name: string;
  readonly times: ConferencingConference['times'] = {};
  startAudioMuted = false;
  startVideoMuted = false;
  uniqueId: string | undefined;
  readonly #link: SignallingLink;
  readonly #options: ConferenceOptions;
  readonly #media: MediaExchange;
  readonly #participants = new Map<string, Participant>();
  /**
   * Goes out whole with the `join` message; after the join, changes are sent one by one.
   */
  readonly #properties: Record<string, ParticipantProperty> = {};
  /**
   * Moves only forward. `leave` goes to `left` from wherever it is, and nothing leads out of that.
   */
  #state: 'new' | 'joining' | 'joined' | 'left' = 'new';
  #displayName = '';
  #me: EndpointRecord | undefined;
  #region: string | undefined;
  #observation: Observation | undefined;
  /**
   * The callbacks read `#link` only when they are called: field initializers run before the
   * constructor assigns it.
   */
  readonly #reachability = new Reachability({
    hasSignalling: () => !this.#link.suspended,
    onChange: (endpointId, isReachable) =>
      this.emit('conference.reachabilityChanged', endpointId, isReachable),
  });
  #interrupted = false;
  #joinTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(name: string, link: SignallingLink, options: ConferenceOptions, ready?: ReadyOffer) {
    super();
    this.name = name;
    this.#link = link;
    this.#options = options;
    this.#media = new MediaExchange({
      conference: this,
      options,
      ready,
      participants: this.#participants,
      send: (message) => link.send(message),
      reachable: () => !link.suspended,
      onTrackAdded: (track) => this.emit('conference.trackAdded', track),
      onTrackRemoved: (track) => this.emit('conference.trackRemoved', track),
      onForwardedSources: (leaving, entering) =>
        this.emit('conference.forwardedSourcesChanged', leaving, entering),
      onConnectionChange: () => this.#checkConnection(),
      onStatistics: (endpointId, statistics) =>
        this.emit('conference.remoteStatsUpdated', endpointId, statistics),
      onLocalTracks: () => this.#observation?.follow(),
    });
    // `e2eeSupported` is declared further down, but all fields are set before the constructor's
    // body runs.
    if (this.e2eeSupported) this.#properties[OwnProperties.E2EE_SUPPORTED] = true;
  }

  // Joining and leaving

  get joined(): boolean {
    return this.#state === 'joined';
  }

  get endpointId(): string | undefined {
    return this.#me?.id;
  }

  join(): void {
    if (this.#state !== 'new') return;
    this.#state = 'joining';
    this.#link.on('suspended', this.#checkConnection).on('resumed', this.#resume);
    this.#link.send({ type: 'join', name: this.#displayName, properties: this.#properties });
    // Only reports the silence. The state remains `joining`, so a late answer still leads into the
    // room.
    this.#joinTimer = setTimeout(
      () =>
        this.emit('conference.failed', libraryError(ConferenceErrors.FOCUS_LEFT, 'The service is silent.')),
      JOIN_MS,
    );
  }

  async leave(): Promise<void> {
    const state = this.#state;
    // Changed before anything is taken down, so that callbacks set off by the closing find the
    // conference no longer joined. The clean-up also runs in the two cases that throw, which is
    // how a conference that was never joined gives up its media.
    this.#state = 'left';
    this.#close();
    if (state === 'new') throw new Error(LeaveErrors.NOT_CONNECTED);
    if (state === 'left') throw new Error(LeaveErrors.ALREADY_LEFT);
    this.#link.send({ type: 'leave' });
    this.emit('conference.left');
  }

  destroyMedia(): void {
    this.#media.close();
  }

  /** The way to the service is gone for good. */
  lose(reason: string): void {
    // 1006 is the WebSocket code for a connection that broke off without a closing handshake. The
    // state stays `joined`, and cleaning up is left to `leave`.
    if (this.joined) this.emit('conference.dataChannelClosed', { code: 1006, reason });
  }

  #close(): void {
    clearTimeout(this.#joinTimer);
    // `off` needs the same function objects that `join` passed to `on`, which is why both handlers
    // are arrow functions kept in fields.
    this.#link.off('suspended', this.#checkConnection).off('resumed', this.#resume);
    this.#observation?.stop();
    this.#reachability.stop();
    this.#media.close();
    this.#participants.clear();
  }

  // Who is here

  setDisplayName(name: string): void {
    // Sends nothing by itself: the name travels with the `join` message, so it has to be set
    // before `join`. `#observe` also reads it, to tell whether this endpoint is a screen.
    this.#displayName = name;
  }

  setLocalProperty(key: string, value: ParticipantProperty): void {
    // Setting the same value again sends nothing. The comparison is by identity, so an object
    // changed in place would count as unchanged.
    if (this.#properties[key] === value) return;
    this.#properties[key] = value;
    if (this.joined) this.#link.send({ type: 'property', key, value });
  }

  getLocalProperty(key: string): ParticipantProperty {
    return this.#properties[key];
  }

  getParticipants(): ConferencingParticipant[] {
    return [...this.#participants.values()];
  }

  getParticipant(endpointId: string): ConferencingParticipant | undefined {
    return this.#participants.get(endpointId);
  }

  get moderator(): boolean {
    // False until the service has confirmed the join, because `#me` is unknown before.
    return this.#me?.role === 'moderator';
  }

  kick(endpoint: string, reason = ''): void {
    this.#link.send({ type: 'kick', endpoint, reason });
  }

  // What this endpoint sends

  async addTrack(track: LocalTrack): Promise<void> {
    this.#media.local.put(track as LocalMediaTrack);
  }

  async replaceTrack(previous: LocalTrack | null | undefined, next: LocalTrack | null | undefined) {
    if (next) this.#media.local.put(next as LocalMediaTrack);
    // Local tracks are kept by kind, so a new one takes the place of the old one of its kind. Only
    // a track without such a successor is removed: going from one camera to another just puts the
    // new one, while going from a camera to nothing removes it.
    if (previous && previous.kind !== next?.kind) this.noteTrackRemoved(previous);
  }

  noteTrackRemoved(track: LocalTrack): void {
    this.#media.local.remove(track as LocalMediaTrack);
  }

  getLocalTracks(): LocalTrack[] {
    return [...this.#media.local.tracks.values()];
  }

  get localAudioTrack(): LocalTrack | undefined {
    return this.#media.local.tracks.get('audio');
  }

  sendEndpointMessage(payload: EndpointMessage, to = ''): void {
    // Throws unless the conference is joined and the link is open, so a message isn't quietly
    // lost.
    this.#requireChannel();
    this.#link.send({ type: 'message', to, payload });
  }

  // What comes in

  setDefaultReceiveHeight(maxHeight: number): void {
    this.#media.defaultHeight = maxHeight;
  }

  setReceiverConstraints(constraints: ReceiverConstraints): void {
    this.#requireChannel();
    this.#media.setConstraints(constraints);
  }

  get forwardedSources(): readonly string[] {
    return this.#media.forwardedSources;
  }

  // Encryption between endpoints

  readonly e2eeSupported = canProtectMedia();

  get e2eeEnabled(): boolean {
    return this.#media.protected;
  }

  toggleE2EE(enabled: boolean): void {
    if (!this.e2eeSupported || enabled === this.e2eeEnabled) return;
    // Only asks. Encryption changes here when the service answers with an `encryption` message,
    // which `#follow` gives to `#encrypt`, so `e2eeEnabled` still has its old value when this
    // returns.
    this.#link.send({ type: 'encryption', on: enabled });
  }

  /** The service has changed it for the whole room. */
  #encrypt(enabled: boolean, reason?: EncryptionEnd): void {
    // Comes before the participants are shown, as `#showEncryption` reads the state back from the
    // media.
    this.#media.protect(enabled);
    this.#properties[OwnProperties.E2EE_ENABLED] = String(enabled);
    for (const participant of this.#participants.values()) this.#showEncryption(participant);
    this.emit('conference.encryptionChanged', enabled, reason);
  }

  /** Shows a participant as encrypted or not: it is the same for everybody. */
  #showEncryption(participant: Participant): void {
    const key = OwnProperties.E2EE_ENABLED;
    const [previous, value] = [participant.properties[key], String(this.e2eeEnabled)];
    participant.properties[key] = value;
    // The values are strings, so an earlier 'false' counts as a value. A newcomer without one
    // raises no event while encryption is off, but does when it is on; later each change raises
    // one, in either direction.
    if (previous !== value && (previous || this.e2eeEnabled))
      this.emit('conference.participantPropertyChanged', participant, key, previous, value);
  }

  // How it goes

  get connectionState(): string {
    // A lost link outweighs whatever the peer connections say. Otherwise the active connection
    // counts, or else the first; with none at all, the answer depends on whether anybody else is
    // here.
    if (this.#link.suspended) return ConferenceStates.SIGNALLING_LOST;
    const one = this.#media.active ?? this.#media.connections[0];
    return one?.connection.connectionState ?? (this.#participants.size > 0 ? 'new' : ConferenceStates.ALONE);
  }

  get hasRelay(): boolean {
    return this.#media.hasRelay;
  }

  get isForwarded(): boolean {
    return this.#media.isForwarded;
  }

  get connectionQuality(): ConferencingConference['connectionQuality'] {
    return { region: this.#region, transport: this.#observation?.statistics.latest?.transport ?? [] };
  }

  get activePeerConnection(): ActivePeerConnection | undefined {
    return this.#observation?.statistics.activePeerConnection;
  }

  get audioAnalyser(): ConferencingConference['audioAnalyser'] {
    return this.#observation?.microphone;
  }

  // The rest of the surface

  get transcriptionStatus(): string {
    return this.getParticipants().some(({ displayName }) => displayName === 'Transcriber') ? 'on' : 'off';
  }

  setSubject(subject: string): void {
    this.#link.send({ type: 'subject', subject });
  }

  /** This layer has no way into the telephone network. */
  readonly sipCallingSupported = false;

  async dial(): Promise<void> {
    throw new Error('Calls to the telephone network are not available.');
  }

  // Signalling

  /** Takes what the service says. Until it confirms the join, it speaks of an earlier stay. */
  receive(message: ServiceMessage): void {
    // A second `joined` goes on to `#follow`, which passes over it. After `leave` nothing is taken
    // any more.
    if (message.type === 'joined' && this.#state === 'joining') this.#enter(message);
    else if (this.joined) this.#follow(message);
  }

  #enter({ you, others, uniqueId, subject, region, encrypted, relays, way }: Joined): void {
    clearTimeout(this.#joinTimer);
    this.#state = 'joined';
    this.#me = you;
    // Where both sides have a value for a property, the service's wins.
    Object.assign(this.#properties, you.properties);
    this.uniqueId = uniqueId;
    this.#region = region;
    this.times['muc.joined'] = performance.now();
    // Relays, encryption and the way have to be in place before the others are welcomed, because
    // `#welcome` connects the media to each of them at once.
    this.#media.start(you);
    this.#media.setRelays(relays);
    this.#media.protect(encrypted);
    this.#media.take(way);
    this.#observation = this.#observe(you.id, region);
    this.emit('conference.uniqueIdSet', uniqueId);
    this.emit('conference.joined');
    this.emit('conference.userRoleChanged', you.id, you.role);
    this.emit('conference.serverRegionChanged', region);
    if (subject) this.emit('conference.subjectChanged', subject);
    // The participants map is still empty here, so this sets the own property and raises the
    // event. The others get their value in `#welcome`.
    this.#encrypt(encrypted);
    for (const other of others) this.#welcome(other, true);
    // Comes after the loop, so that connecting to the others could still make use of the offer
    // prepared in advance.
    this.#media.dropReady();
    this.times['data.channel.opened'] = performance.now();
    // Endpoint messages travel over the signalling link, so the channel counts as open as soon as
    // the join is complete.
    this.emit('conference.dataChannelOpened');
  }

  #observe(me: string, region: string): Observation {
    return new Observation({
      media: this.#media,
      options: this.#options,
      me,
      region,
      silent: Boolean(this.#options.startSilent || screenOwner(this.#displayName)),
      onStatistics: (statistics) => this.emit('conference.localStatsUpdated', statistics),
      // what was said a while ago doesn't make anybody the speaker of now
      onLevel: (level) => this.#link.suspended || this.#link.send({ type: 'level', level }),
      onTalkWhileMuted: () => this.emit('conference.talkWhileMuted'),
    });
  }

  /**
   * `initiator` is true for those who were here first. For somebody who enters later it depends on
   * `calls`: any number, even 0, makes this side the initiator and becomes `connection`; without
   * it, `connection` is 0.
   */
  #welcome(record: EndpointRecord, initiator: boolean, connection = 0): void {
    const participant = new Participant(record);
    participant.connection = connection;
    this.#participants.set(record.id, participant);
    // The participant is in the map before the event, so a listener can already look it up. Its
    // properties follow as changes from undefined, so that listeners need only one way to learn
    // them.
    this.emit('conference.userJoined', record.id, participant);
    for (const [key, value] of Object.entries(participant.properties))
      this.emit('conference.participantPropertyChanged', participant, key, undefined, value);
    this.#showEncryption(participant);
    // a listener may have left the conference
    if (!this.joined) return;
    this.#media.connect(participant, initiator);
    this.#followReachability();
  }

  #follow(message: ServiceMessage): void {
    if (message.type === 'entered')
      this.#welcome(message.endpoint, message.calls !== undefined, message.calls);
    else if (message.type === 'relays') this.#media.setRelays(message.relays);
    else if (message.type === 'forwarding') this.#media.take(message.way, message.arrived);
    else if (message.type === 'direct') this.#media.setDirect(message.endpoints);
    else if (message.type === 'crowded') this.emit('conference.crowded');
    else if (message.type === 'forwarded' || message.type === 'wanted') this.#media.follow(message);
    else if (message.type === 'figures') {
      // The figures may include somebody who isn't in the map; those are passed over.
      for (const [endpointId, figures] of Object.entries(message.figures))
        if (this.#participants.has(endpointId))
          this.emit('conference.remoteStatsUpdated', endpointId, figures);
    } else if (message.type === 'encryption') this.#encrypt(message.on, message.reason);
    else if (message.type === 'subject') this.emit('conference.subjectChanged', message.subject);
    else if (message.type === 'speaker') {
      const { endpoint, previous, timestamp } = message;
      this.emit('conference.dominantSpeakerChanged', endpoint, previous, false, timestamp);
    } else if (message.type === 'role') {
      // The role may be this endpoint's own, which isn't in the map. The event is raised even when
      // no holder is found.
      const holder = message.endpoint === this.#me?.id ? this.#me : this.#participants.get(message.endpoint);
      if (holder) holder.role = message.role;
      this.emit('conference.userRoleChanged', message.endpoint, message.role);
    } else if (message.type !== 'joined') {
      // What still arrives from somebody who is no longer in the map is dropped.
      const participant = this.#participants.get('from' in message ? message.from : message.endpoint);
      if (participant) this.#hear(participant, message);
    }
  }

  #hear(participant: Participant, message: OfParticipant): void {
    if (message.type === 'signal') this.#media.receive(participant, message.data);
    else if (message.type === 'sources') this.#media.announce(participant, message.sources);
    else if (message.type === 'message')
      this.emit('conference.endpointMessageReceived', participant, message.payload);
    else if (message.type === 'property') {
      const { key, value } = message;
      const previous = participant.properties[key];
      participant.properties[key] = value;
      this.emit('conference.participantPropertyChanged', participant, key, previous, value);
    } else {
      this.#reachability.forget(participant.endpointId);
      this.#media.disconnect(participant);
      // Removed before the event, so that a listener who counts the participants gets the number
      // without the one who left. The event still carries the object itself.
      this.#participants.delete(participant.endpointId);
      this.emit('conference.userLeft', participant.endpointId, participant);
    }
  }

  #followReachability(): void {
    for (const participant of this.#participants.values())
      if (participant.side)
        this.#reachability.follow(participant.endpointId, this.#media.reaches(participant));
  }

  /** One lost connection may be the other side's fault; all of them, or the service's, are this side's. */
  readonly #checkConnection = (): void => {
    // The link's events are heard from `join` on, so they can come before the service has
    // confirmed it.
    if (!this.joined) return;
    this.#followReachability();
    const { broken, all } = this.#media.interruptions;
    if (all) this.#link.probe();
    // With one connection of one broken, the link is probed, but nothing is reported, since the
    // fault may be on the other side. With three of three broken, the interruption is reported;
    // with one of three, neither happens. A suspended link is enough by itself.
    const interrupted = this.#link.suspended || (all && broken > 1);
    // Events are raised only on a change, however often the media or the link cause a check.
    if (interrupted === this.#interrupted) return;
    this.#interrupted = interrupted;
    this.emit(interrupted ? 'conference.connectionInterrupted' : 'conference.connectionRestored');
  };

  readonly #resume = (): void => {
    // The media recover first; the check after that compares the new state and can report the
    // connection as restored.
    this.#media.recover();
    this.#checkConnection();
  };

  #requireChannel(): void {
    if (!this.joined || !this.#link.open) throw new Error(NO_OPENED_CHANNEL);
  }
}
