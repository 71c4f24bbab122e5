/*
 * Answers questions about the loaded meeting and the viewer's place in it, computed from the state
 * that a subclass keeps up to date. Most answers go through `get`, which reads the record and
 * throws while it is empty; `#own` narrows that to the viewer's participant. Role, lock, mute and
 * chat rules build on those two. The getters are arrow functions, so they can be handed over as
 * bare selectors and keep their `this`.
 */
import { AdditionalSecurityType, ChatMode, ConferenceMode } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { sanitizePin } from '@/core/validation';
import { derived } from '../derived';
import { InCallStore } from '../InCallStore';
import type { ConferenceCallRecord, OwnParticipant } from './ConferenceCallRecord';
import type { ConferenceCallEvents } from './conferencePayloads';

export interface ConferenceCallState {
  readonly record: ConferenceCallRecord;
  readonly controlsVisible: boolean;
  readonly e2eeEnabled: boolean;
  readonly skippedJoin: boolean;
  /** The dial-in number chosen on this device. */
  readonly primaryDialInId: number | undefined;
  /** When the breakout rooms close, by this device's clock. */
  readonly roomsCloseAt: number | undefined;
}

/**
 * One shared empty list, so repeated reads without a value return the same reference and not a new
 * array each time.
 */
const NONE: readonly never[] = [];

/** Who the viewer is in the meeting, and how the meeting is set up. */
export abstract class ConferenceCallReader extends InCallStore<ConferenceCallState, ConferenceCallEvents> {
  /**
   * An empty record means that no meeting is loaded.
   */
  isLoaded = () => Object.keys(this.state.record).length > 0;

  get(): ConferenceCallRecord;
  get<K extends keyof ConferenceCallRecord>(key: K): ConferenceCallRecord[K];
  get(key?: keyof ConferenceCallRecord): unknown {
    // Fails loudly, because a missing meeting would otherwise look like a meeting without that
    // field.
    if (!this.isLoaded()) throw new Error('ConferenceCall#get called before store bootstraped');
    return key ? this.state.record[key] : this.state.record;
  }

  /**
   * Gives `undefined` when the meeting has no participant for the viewer, but still throws when
   * there is no meeting.
   */
  #own = <K extends keyof OwnParticipant>(key: K) => this.get('participant')?.[key];

  getParticipantId = () => this.#own('participant_id');
  getParticipantGuid = () => this.#own('guid');
  getParticipantToken = () => this.#own('token');
  getPersonId = () => this.#own('person_id');
  isModerator = () => Boolean(this.#own('moderator'));
  /**
   * An unlocked meeting lets everyone pass; `passes_lock` counts only once it is locked.
   */
  passesLock = () => !this.isLocked() || Boolean(this.#own('passes_lock'));
  getModeratorPin = () => this.#own('pin');
  getAccessCode = () => this.#own('conference_code');
  getAccessCodeNumber = () => Number(sanitizePin(this.getAccessCode()));
  getModeratorPinOrAccessCode = () => (this.isModerator() ? this.getModeratorPin() : this.getAccessCode());
  getSecurityCode = () => this.#own('security_code');
  /**
   * The participant's own address goes before the meeting's.
   */
  getSipURI = () => this.#own('sip_uri') ?? this.get('sip_uri');

  getURL = () => this.get('short_url');
  getShortURL = () => this.get('short_url')?.replace(/^https?:\/\//, '');
  getLiveStreamURL = () => RequestHelper.getFullUrl(`/livestream/${sanitizePin(this.getAccessCode())}`);
  getParticipantLimit = () => this.get('participant_limit');
  getUseOrviknet = () => this.get('use_orviknet');
  getAdditionalSecurityType = () => this.get('additional_security_type') ?? AdditionalSecurityType.NONE;
  /** The main meeting's id, also in its breakout rooms. */
  getPrimaryId = () =>
    this.get('is_breakout') ? this.get('primary_conference_call_id') : (this.get('id') ?? null);
  /** Under this number the meeting's sound is reached from the telephone network. */
  getBridgeNumber(): string | undefined {
    // Reads the record directly, so it gives `undefined` instead of throwing before a meeting is
    // loaded. Meeting 12 of organizer 34 yields `12_34`; if either id is missing or 0, there is no
    // number.
    const { id, organizer_id } = this.state.record;
    return id && organizer_id ? `${id}_${organizer_id}` : undefined;
  }
  getRoomsCloseAt = () => this.state.roomsCloseAt;
  getReferenceNumber = () => this.get('reference_number');
  getRequestReferenceNumber = () => this.get('request_reference_number');
  /**
   * Also bypasses `get`, so screens may ask this before a meeting is loaded.
   */
  getSpotlightedParticipantId = () => this.state.record.spotlighted_participant_id;
  getDialoutCountryCodes = () => this.get('dialout_country_codes') ?? NONE;

  /**
   * The first function gathers the inputs, the second merges them. With `[1, 2]` for all and `[2,
   * 3]` for non-moderators, a moderator gets `[1, 2]` and others `[1, 2, 3]`, the double 2 dropped
   * by the `Set`. With nothing extra to hide, the list for all is returned as it is, uncopied.
   */
  #hiddenElements = derived(
    () => [
      this.get('hidden_elements'),
      this.isModerator() ? undefined : this.get('non_moderator_hidden_elements'),
    ],
    (forAll, forOthers): readonly number[] =>
      forOthers?.length ? [...new Set([...(forAll ?? NONE), ...forOthers])] : (forAll ?? NONE),
  );
  /** What the viewer doesn't get to see, as `UI_MAP_IDS`. */
  getHiddenElements = () => this.#hiddenElements();

  getSkippedJoin = () => this.state.skippedJoin;
  /**
   * Asked of `Platform` and not of the state, so emptying this store for a new meeting leaves it
   * alone.
   */
  getSkipAppDownloadModal = () => Platform.shouldSkipAppModal();
  isControlsVisible = () => this.state.controlsVisible;
  isE2eeEnabled = () => this.state.e2eeEnabled;
  isLocked = () => Boolean(this.get('locked'));
  isSecured = () => Boolean(this.get('secured'));
  isMuted = () => Boolean(this.get('muted'));
  isSoftMuted = () => Boolean(this.get('soft_muted'));

  getMuteMode = () => this.get('conference_mode');
  isConversationMode = () => this.getMuteMode() === ConferenceMode.CONVERSATION_MODE;
  isQandAMode = () => this.getMuteMode() === ConferenceMode.Q_AND_A_MODE;
  isPresentationMode = () => this.getMuteMode() === ConferenceMode.PRESENTATION_MODE;
  isFocusMode = () => this.getMuteMode() === ConferenceMode.FOCUS_MODE;
  isQandAOrPresentationMode = () => this.isQandAMode() || this.isPresentationMode();
  /**
   * Either kind of mute makes a non-moderator join muted, but a soft mute doesn't hold them there:
   * `canUnmute` looks at `muted` alone.
   */
  shouldJoinMuted = () => !this.isModerator() && (this.isMuted() || this.isSoftMuted());
  canUnmute = () => this.isModerator() || !this.isMuted();

  /**
   * `||` also replaces an empty value, not just a missing one, with the open chat.
   */
  getChatMode = () => this.get('chat') || ChatMode.CHAT_OPEN;
  /**
   * Takes the roles as arguments, so it can be asked about people other than the viewer. A closed
   * chat admits moderators only; `CHAT_USER` shuts out guests unless they moderate; any other mode
   * admits everyone.
   */
  isChatAllowed(isGuest: boolean, isModerator: boolean): boolean {
    const mode = this.getChatMode();
    if (mode === ChatMode.CHAT_CLOSED) return isModerator;
    return mode !== ChatMode.CHAT_USER || !isGuest || isModerator;
  }
}
