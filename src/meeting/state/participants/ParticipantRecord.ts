import type {
  DialOutStatus,
  OnCallStatus,
  ParticipantRole,
  RsvpStatus,
  VideoType,
  WaitingRoomStatus,
} from '@/core/constants';

/** What the client reads of a video track of the conferencing library; a preview has only the first two. */
export interface VideoTrack {
  readonly stream: MediaStream;
  readonly videoType?: VideoType;
  readonly mediaTrack?: MediaStreamTrack;
  readonly ssrc?: number;
  readonly muted?: boolean;
  /** "audioOnly": a shared media file without a picture. */
  readonly 'media-share'?: string;
}

export interface ParticipantVideoEntry {
  /** The participant's id as text. */
  readonly id?: string;
  readonly track?: VideoTrack;
  /** Own videos only: the media track below. */
  readonly msTrack?: MediaStreamTrack;
  /** The video doesn't flow. */
  readonly buffering?: boolean;
  /** Own shared screen only: the whole screen, not a window or tab. */
  readonly isSharingWholeScreen?: boolean;
  /** Shared screens only: goes up with each that begins. */
  readonly place?: number;
  /** The conferencing service doesn't forward this video at present. */
  readonly paused?: boolean;
  /** A still picture of the last frames, as a JPEG data URL, to show while the video doesn't flow. */
  readonly frame?: string;
}

interface ParticipantPerson {
  readonly id: number;
  readonly name?: string;
  readonly email?: string;
}

/** The outcome of asking somebody on the phone to come over to video. */
export interface SwitchVideoResult {
  readonly requestor_id?: number;
  readonly error?: number | string;
  readonly participant_id?: number;
}

/** A participant as the service sends it. */
export interface ReceivedParticipant {
  readonly id: number;
  /** The conference, or breakout room, that the participant belongs to. */
  readonly meeting_id?: number;
  readonly name?: string;
  readonly role?: ParticipantRole | 'participant';
  /** Whether it records the meeting, and is no person. */
  readonly recorder?: boolean;
  readonly is_observer?: boolean;
  /** True by computer or app, false by phone, absent while unknown. */
  readonly is_internet?: boolean | null;
  readonly on_call_status?: OnCallStatus;
  /** Whether they have the meeting open. */
  readonly viewing_call?: boolean;
  /** Above 0 after an earlier visit. */
  readonly last_viewed_call?: number;
  /** 0 unmuted, 1 muted, 2 muted until a moderator lifts it. */
  readonly muted?: 0 | 1 | 2;
  /** Null while the hand is down. */
  readonly hand_raised?: number | string | null;
  readonly rsvp?: RsvpStatus | null;
  /** A moderator has called them in, and it rings at their place. Moderators alone know of it. */
  readonly is_called?: boolean;
  readonly waiting_room_status?: WaitingRoomStatus | null;
  readonly twin_in_breakout?: boolean;
  readonly twin_in_waiting_room_breakout?: boolean;
  /** Another connection of the same person: their phone, for one. */
  readonly source_id?: number | null;
  readonly person?: ParticipantPerson | null;
  readonly person_id?: number | null;
  readonly streaming?: boolean;
  readonly webinar_registration?: unknown;
  readonly registration_answers?: readonly unknown[] | null;
  readonly switch_video_result?: SwitchVideoResult | null;

  readonly dialout_phone_number?: string | null;
  readonly dialout_status?: DialOutStatus | null;
  readonly dialout_country_code?: string | null;
  readonly dialout_dial_attempts?: number | null;

  readonly picture_url?: string | null;
  readonly e164_ani?: string | null;
  readonly mic_working?: boolean;
  readonly blocked?: boolean;
  readonly breakout_invitation_conference_call_id?: number | null;
  /** What that room is called. */
  readonly breakout_invitation_name?: string | null;
  readonly instant_breakout_invitation?: unknown;
  readonly new_breakout_invitation_conference_call_id?: number | null;

  /** "partial": only what changed. */
  readonly msg_type?: 'partial';
  /** Fields of a full record whose held values stay. */
  readonly partials?: readonly string[];
}

/** What screens read in place of the raw statuses. */
export interface DerivedFlags {
  readonly isOnCall: boolean;
  readonly isJoining: boolean;
  readonly isLeft: boolean;
  readonly isNeverOnCall: boolean;
  readonly isStreaming: boolean;
  /** Is there, or was. */
  readonly joined: boolean;
  readonly isViewingOnly: boolean;
  readonly isObserver: boolean;
  /** The viewer's own record. */
  readonly isCurrent: boolean;
  readonly isOrganizer: boolean;
  /** Organizers are moderators too. */
  readonly isModerator: boolean;
  readonly human: boolean;
  /** A person who takes part right now. */
  readonly activeHuman: boolean;
  readonly initials: string;
  readonly colorCode: string;
  readonly handRaised: boolean;
  readonly isMuted: boolean;
  /** Still called "Guest" and a number, as the service named them. */
  readonly hasDefaultName: boolean;
  readonly rsvpIcon: string;
  readonly rsvpClass: string;
  readonly rsvpStatus: string;
  readonly isInternet: boolean;
  readonly isPhone: boolean;
}

/** What the client itself keeps about a participant. */
export interface ClientFields {
  /** The call status as the service sent it; `on_call_status` says more of those who watch. */
  readonly sentCallStatus?: OnCallStatus;
  /** Milliseconds since the epoch; infinite while unmuted. */
  readonly mutedTimestamp?: number;
  /** Milliseconds since the epoch; 0 while muted. */
  readonly unmutedTimestamp?: number;
  /** The viewer's own unmute was granted, and the service hasn't confirmed it yet. */
  readonly hotkeyUnmute?: boolean;
  readonly video?: Readonly<Partial<Record<VideoType, ParticipantVideoEntry>>>;
  readonly multiCamera?: boolean;
  /** False after the participant said that the viewer's video doesn't reach them. */
  readonly canSeeOurVideo?: boolean;
  /** No connection comes about between them and the viewer: the two neither hear nor see each other. */
  readonly isUnreachable?: boolean;
  readonly e2ee_supported?: boolean;
  readonly e2ee_enabled?: boolean;
  readonly blocked?: boolean;
  /** On the viewer's own stage; at most one participant is. */
  readonly pinned?: boolean;
  /** Whether they have the floor now. */
  readonly activeSpeaker?: boolean;
  readonly activeSpeakerTimestamp?: number;
  /** -1 while they have the floor. */
  readonly floorLostTimestamp?: number;
}

export interface ParticipantRecord extends ReceivedParticipant, DerivedFlags, ClientFields {
  readonly name: string;
}

/** One attempt to reach somebody by phone. */
export interface DialOutEntry {
  readonly id: number;
  readonly personId?: number | null;
  readonly onCallStatus?: OnCallStatus;
  readonly dialoutStatus?: DialOutStatus | null;
  readonly phoneNumber: string;
  readonly countryCode?: string | null;
  readonly dialAttempts?: number | null;
  readonly wasShown: boolean;
  readonly visible: boolean;
}
