import {
  ConferenceMode,
  OnCallStatus,
  type RsvpFilter,
  VideoType,
  WaitingRoomStatus,
} from '@/core/constants';
import { type Conditions, isSameValue } from '@/core/records';
import { API_VERSION } from '@/core/requests';
import { ConferenceCall } from '../conference';
import { derived } from '../derived';
import { InCallStore } from '../InCallStore';
import type { HeldParticipant } from './mergeParticipant';
import type { DialOutEntry, ParticipantRecord, SwitchVideoResult } from './ParticipantRecord';
import type { ParticipantEvents, ParticipantId } from './participantPayloads';

export interface ParticipantState {
  readonly byId: Readonly<Record<string, HeldParticipant>>;
  /** The viewer's own record is here. */
  readonly loaded: boolean;
  readonly dialOuts: Readonly<Record<string, DialOutEntry>>;
  readonly attendees: Readonly<Record<string, ParticipantRecord>>;
  /** How many there are, as the audience of a webinar is told. */
  readonly attendeeCount: number;
  readonly joinedAgain: boolean;
  readonly foundNoPlace: boolean;
  /** The people whom the latest push muted. */
  readonly newlyMutedIds: readonly number[];
  /** Who spoke last. */
  readonly speaker: {
    readonly id: number;
    readonly timeStamp: number;
    /** Whether it was said before the participants were there. */
    readonly pending: boolean;
    /** The participant whose record says that they have the floor. */
    readonly markedId: number;
  };
}

type Participants = readonly ParticipantRecord[];
type Fields = Conditions<ParticipantRecord>;
const NONE: readonly never[] = [];
const VIDEO_TYPES = Object.values(VideoType);

const isThere = (held: HeldParticipant | undefined): held is ParticipantRecord => held?.id !== undefined;
const matches = (fields: Fields) => {
  const wanted = Object.entries(fields) as [keyof ParticipantRecord, unknown][];
  return (one: ParticipantRecord) => wanted.every(([key, value]) => isSameValue(one[key], value));
};
const hasTrack = (one: ParticipantRecord | undefined, types: readonly VideoType[] = VIDEO_TYPES) =>
  types.some((type) => Boolean(one?.video?.[type]?.track));
const isFilled = (value: unknown) => Boolean(value) && Object.keys(value as object).length > 0;
/** Earlier versions of the service list the audience of a stream among the participants. */
const isCounted = ({ streaming }: ParticipantRecord) => !(API_VERSION >= 1 && streaming);

/** Whether the mode of the meeting lets the viewer see somebody. */
const isShownIn =
  (mode: ConferenceMode | undefined, isViewerModerator: boolean) => (one: ParticipantRecord) =>
    one.isModerator ||
    (mode === ConferenceMode.FOCUS_MODE
      ? isViewerModerator || one.isCurrent
      : mode !== ConferenceMode.PRESENTATION_MODE);

/** Every question about who is there. Each list is worked out once after a change, whoever asks for it. */
export abstract class ParticipantReader extends InCallStore<ParticipantState, ParticipantEvents> {
  protected readonly conference = ConferenceCall;

  protected get ownId(): number | undefined {
    return this.conference.isLoaded() ? this.conference.getParticipantId() : undefined;
  }
  #mode = () => (this.conference.isLoaded() ? this.conference.getMuteMode() : undefined);

  /** The people of one conference, in the order of their ids. */
  #of = (meetingId: () => number | null | undefined) =>
    derived(
      () => [this.state.byId, meetingId()],
      (byId, id): Participants =>
        id === undefined || id === null
          ? NONE
          : Object.values(byId)
              .filter(isThere)
              .filter((one) => isSameValue(one.meeting_id, id)),
    );
  /** A part of the participants that follows from their records alone. */
  #selected = <R>(select: (all: Participants) => R) => derived(() => [this.getAll()], select);
  #those = (belongs: (one: ParticipantRecord) => unknown) =>
    this.#selected((all): Participants => all.filter(belongs));

  getAll = this.#of(() => (this.conference.isLoaded() ? this.conference.get('id') : undefined));
  /** While the viewer sits in a breakout room: those of the main meeting. */
  getMain = this.#of(() =>
    this.conference.isLoaded() ? this.conference.get('primary_conference_call_id') : undefined,
  );
  /** Anybody, in whichever conference. */
  get(id: ParticipantId | null | undefined): ParticipantRecord | undefined {
    const held = this.state.byId[String(id)];
    return isThere(held) ? held : undefined;
  }
  findBy = (fields: Fields) => this.getAll().find(matches(fields));
  where = (fields: Fields): Participants => this.getAll().filter(matches(fields));
  countWhere = (fields: Fields) => this.where(fields).length;
  findByPersonId = (personId: ParticipantId) =>
    this.getAll().find(({ person }) => person?.id === Number.parseInt(String(personId), 10));

  /** Somebody sits in a room beside the meeting, and comes back. */
  isAnybodyInBreakout = () => this.getAll().some(({ twin_in_breakout: isAway }) => isAway);
  hasOnCall = () => this.getAll().some(({ isOnCall }) => isOnCall);
  getByRSVP = (rsvp: RsvpFilter) => (rsvp === 'all' ? this.getAll() : this.where({ rsvp }));
  getPanelistsByRSVP = (wanted: RsvpFilter) =>
    this.getAll().filter(
      ({ streaming, rsvp }) => !streaming && (wanted === 'all' ? (rsvp ?? null) !== null : rsvp === wanted),
    );
  getRegisteredGuests = this.#those(
    ({ rsvp, webinar_registration, streaming }) => streaming || (!rsvp && isFilled(webinar_registration)),
  );
  getJoinedAndInvited = this.#those((one) => isCounted(one) && (one.joined || one.rsvp));
  getViewing = this.#those(({ viewing_call, human }) => viewing_call && human);
  getActiveParticipants = this.#those(({ activeHuman }) => activeHuman);
  getActiveParticipantCount = (fields?: Fields) => {
    const active = this.getActiveParticipants();
    return (fields ? active.filter(matches(fields)) : active).length;
  };
  #activePhones = this.#those(({ activeHuman, isPhone, isOnCall }) => activeHuman && isPhone && isOnCall);
  getActivePhoneParticipantCount = () => this.#activePhones().length;
  getVisibleAttendees = this.#those(
    (one) =>
      isCounted(one) && one.human && !one.isObserver && (one.isOnCall || one.isLeft || one.isViewingOnly),
  );
  #attended = this.#those(
    ({ human, on_call_status }) => human && on_call_status !== OnCallStatus.NEVER_ON_CALL,
  );
  getNumberOfAttendees = () => this.#attended().length;
  #handsRaised = this.#those(({ activeHuman, handRaised }) => activeHuman && handRaised);
  getHandRaisedCount = () => this.#handsRaised().length;
  getWaitingRoom = this.#those(
    (one) =>
      one.twin_in_waiting_room_breakout ||
      (one.waiting_room_status === WaitingRoomStatus.WAITING && !one.isPhone && !one.twin_in_breakout),
  );
  getWaitingRoomCount = () => this.getWaitingRoom().length;
  #observers = this.#those((one) => one.isObserver && one.human && (one.isOnCall || one.viewing_call));
  getObserversCount = () => this.#observers().length;
  getVideoParticipants = this.#those(({ video }) => video && VIDEO_TYPES.some((type) => video[type]));
  getOrganizer = this.#selected((all) => all.find(({ isOrganizer }) => isOrganizer));
  isModeratorPresent = () =>
    this.getAll().some(({ isModerator, viewing_call }) => isModerator && viewing_call);
  isRoomFull = () =>
    this.getViewing().length >= (this.conference.getParticipantLimit() ?? Number.POSITIVE_INFINITY);

  /** The people whom the viewer gets to see: in some modes only moderators. */
  getVisible = derived(
    () => [this.getActiveParticipants(), this.#mode(), this.isCurrentModerator()],
    (active, mode, isModerator): Participants => active.filter(isShownIn(mode, isModerator)),
  );
  #withScreen = this.#those((one) => hasTrack(one, [VideoType.DESKTOP]));
  /**
   * Whose screen is sent to the viewer, or by them, in the order in which the shares began. A screen may go on while
   * the connection to the service is away for which its sender seems to have left.
   */
  getSharers = derived(
    () => [this.#withScreen(), this.#mode(), this.isCurrentModerator()],
    (sharers, mode, isModerator): Participants => {
      const isShown = isShownIn(mode, isModerator);
      const placeOf = ({ video }: ParticipantRecord) => video?.desktop?.place ?? 0;
      return sharers
        .filter((one) => one.isCurrent || isShown(one))
        .toSorted((a, b) => placeOf(a) - placeOf(b));
    },
  );
  #pinned = this.#selected((all) => all.find(({ pinned }) => pinned));
  /** The person whom the viewer has pinned, while they are there. */
  getPinned = (): ParticipantRecord | undefined => {
    const pinned = this.#pinned();
    return pinned && (pinned.isCurrent || this.getVisible().includes(pinned)) ? pinned : undefined;
  };
  getVisibleCount = () => this.getVisible().length;
  /** Whether nobody else is here: observers have no tile, and hear everything. */
  isCurrentAlone = () =>
    this.getActiveParticipantCount() <= 1 &&
    [...this.getVisible(), ...this.#observers()].every(({ isCurrent }) => isCurrent);

  /** The people whom the viewer neither hears nor sees, for want of a connection. */
  getUnreachable = derived(
    () => [this.getActiveParticipants()],
    (active): Participants => active.filter((one) => one.isUnreachable),
  );

  getCurrent(): ParticipantRecord | undefined;
  getCurrent<T extends HeldParticipant>(otherwise: T): ParticipantRecord | T;
  getCurrent(otherwise?: HeldParticipant) {
    return this.get(this.ownId) ?? otherwise;
  }
  isCurrentVideoEnabled = () => hasTrack(this.getCurrent());
  isCurrentCameraActive = () => hasTrack(this.getCurrent(), [VideoType.CAMERA]);
  isCurrentScreenSharing = () => hasTrack(this.getCurrent(), [VideoType.DESKTOP]);
  isCurrentOrganizer = () => this.getCurrent()?.isOrganizer === true;
  isCurrentModerator = (): boolean => this.getCurrent()?.isModerator === true;
  isCurrentViewingOnly = () => this.getCurrent()?.isViewingOnly === true;
  isCurrentMuted = () => this.getCurrent()?.isMuted === true;
  isCurrentHardMuted = () => this.getCurrent()?.muted === 2;
  isCurrentOnCall = () => this.getCurrent()?.on_call_status === OnCallStatus.ON_CALL;
  isCurrentBlocked = () => this.state.loaded && this.getCurrent()?.blocked === true;
  currentWaitingRoomStatus = () => this.getCurrent()?.waiting_room_status;
  hasDefaultName = () => this.state.loaded && this.getCurrent()?.hasDefaultName === true;
  hasCurrentViewedCall = () => (this.getCurrent()?.last_viewed_call ?? 0) > 0;
  /** The viewer's other connection: their phone, for one. */
  getLinkedParticipant = () => this.get(this.getCurrent()?.source_id);

  getMediaStream = (type?: VideoType, id?: ParticipantId) =>
    type && id !== undefined ? this.state.byId[String(id)]?.video?.[type]?.track?.stream : undefined;
  getLocalMediaStream = (type: VideoType = VideoType.CAMERA) =>
    this.state.loaded ? this.getMediaStream(type, this.ownId) : undefined;

  #switchResults = this.#selected((all) => all.filter((one) => one.isOnCall && one.switch_video_result));
  /** What became of those whom the viewer asked to come over to video. */
  getSwitchToVideoResults = derived(
    () => [this.#switchResults(), this.ownId],
    (asked, ownId): readonly SwitchVideoResult[] =>
      asked.filter((one) => isSameValue(one.switch_video_result?.requestor_id, ownId)).map(withParticipant),
  );

  getDialoutParticipants = () => this.state.dialOuts;
  getStreamingAttendees = derived(
    () => [this.state.attendees],
    (attendees): Participants => Object.values(attendees),
  );
  getStreamingAttendeesCount = () => this.getStreamingAttendees().filter((one) => one.isStreaming).length;

  /** For the audience of a webinar whose host shows it how many watch. */
  getToldAttendeeCount = () => this.state.attendeeCount;

  isLoaded = () => this.state.loaded;
  hasJoinedAgain = () => this.state.joinedAgain;
  /** The service has refused the viewer because the room is full. */
  hasFoundNoPlace = () => this.state.foundNoPlace;
  getNewlyMutedIds = () => this.state.newlyMutedIds;
  getActiveSpeakerId = () => this.state.speaker.id;
}

const named = new WeakMap<SwitchVideoResult, SwitchVideoResult>();
/** The same answer for the same result, so that lists of them can be compared. */
function withParticipant({ id, switch_video_result: result = {} }: ParticipantRecord): SwitchVideoResult {
  const held = named.get(result!);
  if (held) return held;
  const answer = { ...result, participant_id: id };
  named.set(result!, answer);
  return answer;
}
