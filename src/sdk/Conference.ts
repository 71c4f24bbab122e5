/*
 * Follows the stores of the meeting, its people and its media, and turns their changes into events
 * for listeners in this page and for the host. The meeting comes first: nobody is told of people
 * until a first state has gone out. Changes among people then lead back to the meeting, as they
 * alter the room size that its state contains. In the other direction, messages and method calls
 * from the host become actions on those same stores.
 */
import { isEqual } from 'es-toolkit';
import { ConferenceMode, InCallViewType } from '@/core/constants';
import { Emitter } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { MediaActions, MediaStreamStore, VideoActions } from '@/media';
import {
  ConferenceCall,
  ConferenceCallActions,
  InCallViewActions,
  InCallViewStore,
  type ParticipantRecord,
  ParticipantStore,
} from '@/meeting/state';
import { SdkParticipant } from './Participant';
import { ParticipantState } from './ParticipantState';
import { SdkBridge, type SdkMessage } from './SdkBridge';

const TYPE = 'conference';
const TAG = 'sdk/Conference';
/**
 * Typed as plain strings, so that includes() can test whatever a host passes before it is cast.
 */
const MODES: readonly string[] = [
  ConferenceMode.CONVERSATION_MODE,
  ConferenceMode.Q_AND_A_MODE,
  ConferenceMode.PRESENTATION_MODE,
];
const VIEWS: readonly string[] = Object.values(InCallViewType);

/**
 * Whoever has left but still looks on is not gone, and keeps their place in the room.
 */
const isGone = ({ isLeft, isViewingOnly }: ParticipantRecord) => isLeft && !isViewingOnly;

interface Events {
  CHANGE: [state: object];
  SPEAKER: [speaker: object];
  CONFERENCE_CALL_EXIT: [exit: object];
}

/** The meeting as the page around the client steers and follows it. */
export class SdkConference extends Emitter<Events> {
  /**
   * The state last posted. While it is undefined no meeting has been told of, which holds back
   * people and exits alike.
   */
  #told: object | undefined;
  /**
   * The room size in that state; a difference from the current one calls for a recount.
   */
  #toldSize = 0;
  #speakerId: number | undefined;
  #local: SdkParticipant | undefined;
  readonly #remote = new Map<number, SdkParticipant>();
  #recount: ReturnType<typeof setTimeout> | undefined;
  /**
   * Undoes the listeners, one function each. An empty list also marks this object as ended.
   */
  readonly #ends: (() => void)[];

  constructor() {
    super();
    this.#ends = [
      ConferenceCall.listen('CHANGE', this.#followMeeting),
      ParticipantStore.listen('CHANGE', this.#followPeople),
      MediaStreamStore.listen('ALLOW_INCOMING_VIDEO', this.#followMeeting),
    ];
    // Ten a second for everybody who speaks: a page that draws none can do without.
    if (RequestHelper.getQueryStringValue('audio_level') !== 'false')
      this.#ends.push(
        MediaStreamStore.listen('AUDIO_LEVEL_CHANGED', (id, level) =>
          this.#remote.get(Number(id))?.setAudioLevel(level || 0),
        ),
      );
  }

  /** Tells all that is known already, to a host that knows nothing of it. */
  start(): void {
    // Forgetting the last state makes the next one count as changed, so it is posted even if
    // nothing is new. People are forgotten too, and are made and told of afresh.
    this.#told = undefined;
    this.#local = undefined;
    this.#remote.clear();
    this.#speakerId = undefined;
    this.#followMeeting();
  }

  get id() {
    return ConferenceCall.get('id');
  }
  get name() {
    return ConferenceCall.get('subject');
  }
  get mode() {
    return ConferenceCall.getMuteMode();
  }
  get roomSize(): number {
    // The local person isn't in #remote, hence the one added: three others make a room of 4.
    return this.isActive ? this.#remote.size + 1 : 0;
  }
  get isActive() {
    return Boolean(ConferenceCall.get('is_active'));
  }
  get isRecording() {
    return ConferenceCall.isRecording();
  }
  get isStreaming() {
    return ConferenceCall.isStreaming();
  }
  get isLocked() {
    return ConferenceCall.isLocked();
  }
  get isSecured() {
    return ConferenceCall.isSecured();
  }
  get incomingVideo() {
    return MediaStreamStore.isIncomingVideoAllowed();
  }
  get canChangeViewType() {
    return InCallViewStore.isGalleryViewToggleable();
  }
  get viewType() {
    return InCallViewStore.getActiveViewType();
  }
  get localParticipant() {
    return this.#local;
  }
  get remoteParticipants(): SdkParticipant[] {
    return [...this.#remote.values()];
  }
  /**
   * Ids may come from a host as text, so "12" and 12 find the same person.
   */
  getParticipant = (id: unknown): SdkParticipant | undefined => this.#remote.get(Number(id));

  /**
   * As the method is async, both errors reach the caller as a rejected promise, not as a throw.
   */
  async changeMode(mode: string): Promise<void> {
    if (!MODES.includes(mode)) throw new Error('Invalid Mode');
    if (!ParticipantStore.isCurrentModerator()) throw new Error('Not Allowed');
    await ConferenceCallActions.changeConferenceMode(mode as ConferenceMode);
  }
  async changeViewType(viewType: string): Promise<void> {
    if (!VIEWS.includes(viewType)) throw new Error('Invalid ViewType');
    if (!this.canChangeViewType) throw new Error('Not Allowed');
    InCallViewActions.changeInCallView(viewType as InCallViewType);
  }
  async hangUp(): Promise<void> {
    ConferenceCallActions.exit();
  }

  onMessage({ action, volume }: SdkMessage): void {
    switch (action) {
      case 'mute':
      case 'unmute':
      case 'startCamera':
      case 'stopCamera':
        // The name of the action is also that of the participant's method. Before the local person
        // is known the whole chain is skipped, so the message has no effect; a failure is only
        // logged.
        this.#local?.[action]().catch((error) => Logger.error(TAG, error));
        break;
      case 'enableIncomingVideo':
      case 'disableIncomingVideo':
        MediaActions.allowIncomingVideo(action === 'enableIncomingVideo');
        break;
      case 'setVolume':
        if (typeof volume === 'number') VideoActions.changeVolume(volume);
        break;
      default:
        Logger.warn(TAG, 'unknown action', action);
    }
  }

  unload(): void {
    // splice(0) empties the list while handing out its functions, so a second call finds nothing
    // left to end.
    for (const end of this.#ends.splice(0)) end();
    // A recount still waiting would otherwise run after the end.
    clearTimeout(this.#recount);
    this.#told = undefined;
    this.#local = undefined;
    this.#remote.clear();
    this.#speakerId = undefined;
  }

  /** Listeners of this page first, as one of them may end this object; the host hears of it all the same. */
  #post(event: keyof Events, data: object): void {
    this.emit(event, data);
    SdkBridge.postEvent(TYPE, event, data);
  }

  #followMeeting = (): void => {
    // Once unloaded, a late call stops at the empty list and posts nothing.
    if (this.#ends.length === 0 || !ConferenceCall.isLoaded()) return;
    // Whoever ends it for all hasn't left it first.
    const hasExited = Boolean(ConferenceCall.get('has_exited') || ConferenceCall.get('is_past'));
    // The last meeting of this page, until the one that opens now is there.
    if (hasExited && !this.#told) return;
    // These are getters of the class, which a spread of "this" wouldn't copy, so they are read by
    // name into a plain object that can be compared and posted.
    const { id, name, mode, roomSize, isActive, isRecording, isStreaming, isLocked, isSecured } = this;
    const { incomingVideo } = this;
    const state = {
      ...{ id, name, mode, roomSize, isActive, isRecording, isStreaming, isLocked, isSecured },
      incomingVideo,
    };
    // The object is new each time, so it is compared by its values; store changes that touch none
    // of them stay silent.
    if (!isEqual(state, this.#told)) {
      this.#told = state;
      this.#toldSize = roomSize;
      this.#post('CHANGE', state);
      // People may have arrived before the meeting was told of and were held back then, so they
      // are caught up on now. If a listener has just unloaded this object, #told is empty again
      // and the call returns at once.
      if (!this.#local) this.#followPeople();
    }
    // Comes after CHANGE, so the host has the last state before it hears of the exit.
    if (hasExited) this.#post('CONFERENCE_CALL_EXIT', { reason: '' });
  };

  #followPeople = (): void => {
    if (!this.#told || !ConferenceCall.isLoaded()) return;
    const seen = new Set<number>();
    for (const one of ParticipantStore.getVisibleAttendees()) {
      seen.add(Number(one.id));
      if (one.isCurrent) this.#local = this.#update(this.#local, one);
      else this.#followRemote(one);
    }
    // Whoever looks on unseen from now on, or isn't listed any more, is gone for everybody here.
    for (const [id, participant] of this.#remote) {
      if (seen.has(id)) continue;
      this.#remote.delete(id);
      // The store may have dropped the record already; then the last one held is used. Either way
      // it is marked as left, since being unlisted doesn't set that by itself.
      const left = { ...(ParticipantStore.get(id) ?? participant.record), isLeft: true, isOnCall: false };
      participant.updateState(new ParticipantState(left));
    }
    // Runs after people are brought up to date, so a listener can look up a remote speaker who has
    // only just joined.
    this.#followSpeaker();
    if (this.#toldSize === this.roomSize) return;
    clearTimeout(this.#recount);
    // Each further change replaces the timer, so many arrivals in one go give a single CHANGE. A
    // first state with nobody else known says 1; when two others are then found, the recount posts
    // 3.
    this.#recount = setTimeout(this.#followMeeting);
  };

  #followRemote(one: ParticipantRecord): void {
    const id = Number(one.id);
    const held = this.#remote.get(id);
    // Somebody who left before they were ever held was never told of, so there is no leaving to
    // tell.
    if (!held && isGone(one)) return;
    // Before they are told of, so that whoever asks on hearing it finds the room as it is.
    if (isGone(one)) this.#remote.delete(id);
    // Also for those just removed: their own object still has to learn that they left.
    const participant = this.#update(held, one);
    if (!isGone(one)) this.#remote.set(id, participant);
  }

  #update(held: SdkParticipant | undefined, record: ParticipantRecord): SdkParticipant {
    // Compares by identity, which relies on the store putting a new record in place of a changed
    // one; a record altered in place would go unnoticed.
    if (held?.record === record) return held;
    const next = new ParticipantState(record);
    const participant = held ?? new SdkParticipant(next);
    participant.updateState(next, !held);
    return participant;
  }

  #followSpeaker(): void {
    const speakerId = ParticipantStore.getActiveSpeakerId();
    if (speakerId === this.#speakerId) return;
    // Silence is remembered but not posted. With speakers 7, nobody, 7 the host therefore hears of
    // 7 twice.
    this.#speakerId = speakerId;
    if (speakerId) this.#post('SPEAKER', { id: this.id, speakerId });
  }
}
