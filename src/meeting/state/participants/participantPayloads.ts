import type { ConferenceMode, MediaChannelType, VideoType } from '@/core/constants';
import type { Nothing, StoreEvents } from '@/core/dispatcher';
import type { ClientFields, DialOutEntry, ReceivedParticipant, VideoTrack } from './ParticipantRecord';

export type ParticipantRequestType =
  'getAll' | 'updateName' | 'updateObserver' | 'CREATE_OR_SAVE_PARTICIPANT_AND_CONTACT_DONE';

/** The ids of participants arrive as numbers from the service and as texts from the media engine. */
export type ParticipantId = number | string;

/** One video that came, went or changed its kind. */
export interface RemoteVideoChange {
  readonly participantId: ParticipantId;
  readonly track: VideoTrack;
  readonly channel?: MediaChannelType;
}

/** Why the viewer can't have the name that they asked for. */
type NameFault = 'login_modal.body.no_name' | 'login_modal.body.reserved_name';

interface VideoOf {
  readonly id: ParticipantId;
  readonly videoType: VideoType;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_PARTICIPANTS: { participants: readonly ReceivedParticipant[] };
    UPDATE_PARTICIPANTS: { participants: readonly ReceivedParticipant[] };
    RECEIVE_STREAMING_ATTENDEES: { attendees: readonly ReceivedParticipant[] };
    RECEIVE_ATTENDEE_COUNT: { count: number };
    /** What the viewer just did to themselves, ahead of the service's word. */
    UPDATE_LOCAL_PARTICIPANT: {
      data: Pick<ReceivedParticipant, 'muted'> & ClientFields & { isMuted: boolean };
    };
    UPDATE_DIALOUT_PARTICIPANT: { id: number; data: Partial<DialOutEntry> };
    UPDATE_PARTICIPANTS_ON_CONFERENCE_MODE_CHANGE: { mode: ConferenceMode };
    SET_JOINING_CALL: Nothing;
    PARTICIPANT_API_REQUEST_STARTING: { requestType: ParticipantRequestType };
    PARTICIPANT_API_REQUEST_DONE: { requestType: ParticipantRequestType };
    UPDATE_NAME_ERROR: { error: NameFault };
    RECEIVE_PARTICIPANT_BLOCKED: { participantId: ParticipantId; blocked: boolean };
    RECEIVE_PARTICIPANT_LEFT: { participantId: ParticipantId };
    RECEIVE_PARTICIPANT_KICKED: { participantId: ParticipantId };
    RECEIVE_UNMUTE_PERMISSION: { participant_id: number; permission: boolean };
    /** A newer visit of the same person has taken the viewer's place. */
    CURRENT_PARTICIPANT_JOINED_AGAIN: Nothing;
    /** The viewer wanted to come in, and no place was left. */
    RECEIVE_ROOM_FULL: Nothing;
    I_AM_MUTED: Nothing;
    I_AM_UNMUTED: { hotkey?: boolean };
    AUDIO_TALK_WHILE_MUTED: Nothing;
    CLOSE_BREAKOUT: Nothing;
    BREAKOUT_CLOSED: { breakoutId: number };
    BREAKOUT_HELP_REQUEST: { data: { breakout: unknown; person: unknown } };
    BREAKOUT_CANCEL_HELP_REQUEST: { breakoutId?: number };

    /** Speaks now. With `sync_only` the screens needn't hear of it. */
    RECEIVE_ACTIVE_SPEAKER: {
      participantId: number;
      timeStamp: number;
      startTime?: number | string;
      sync_only?: boolean;
    };
    PIN_PARTICIPANT: { participantId: ParticipantId };
    UNPIN_PARTICIPANT: { participantId: ParticipantId };

    RECEIVE_LOCAL_VIDEO_TRACK: {
      track: VideoTrack;
      channel?: MediaChannelType;
      participantId?: ParticipantId;
    };
    LOCAL_VIDEO_TRACK_STOPPED: { channel?: MediaChannelType };
    RECEIVE_REMOTE_VIDEO_TRACK: { payloads: readonly RemoteVideoChange[] };
    REMOTE_VIDEO_TRACK_STOPPED: { payloads: readonly RemoteVideoChange[] };
    TRACK_VIDEOTYPE_CHANGED: { payloads: readonly RemoteVideoChange[] };
    VIDEO_MEDIA_TRACK_MUTED: { participantId: ParticipantId; channel?: MediaChannelType };
    VIDEO_MEDIA_TRACK_UNMUTED: { participantId: ParticipantId; channel?: MediaChannelType };
    /** The videos that the conferencing service forwards no longer, and those it forwards again. */
    VIDEO_RECEIVE_LAST_N: { leaving: readonly VideoOf[]; entering: readonly VideoOf[] };
    RECEIVE_MULTI_CAMERA: { participantId: ParticipantId; isMultiCamera: boolean };
    GOT_ENCODED_VIDEO_FRAME: { participantId: ParticipantId; videoType: VideoType; frame: string };
    BUFFER_VIDEO_FEEDS: Nothing;
    CAN_SEE_VIDEO_FEED: { participantId: ParticipantId };
    CANNOT_SEE_VIDEO_FEED: { participantId: ParticipantId };
    CANNOT_SEE_CONTENT_FEED: { participantId: number };
    PARTICIPANT_E2EE_SUPPORTED: { participantId: ParticipantId; supported: boolean };
    PARTICIPANT_REACHABILITY: { participantId: ParticipantId; isReachable: boolean };
    PARTICIPANT_E2EE_ENABLED: { participantId: ParticipantId; enabled: boolean };

    /** How the stage shows its participants. */
    SET_SIDEBAR_MAX: { max: number };
    SET_GALLERY_SIZE: { maxTiles: number };
    UPDATE_SPEAKER_VIEW: Nothing;
    INCREMENT_LAST_N: Nothing;
    DECREMENT_LAST_N: Nothing;
    GALLERY_GOTO_PAGE: { page: number };
  }
}

export interface ParticipantEvents extends StoreEvents {
  ERROR: [reason: NameFault];
  /** The viewer's microphone was muted or unmuted: the call page follows. */
  I_AM_MUTED: [];
  I_AM_UNMUTED: [info: { hotkey: boolean; isByOthers: boolean }];
  I_AM_MODERATOR: [];
  I_AM_NOT_MODERATOR: [];
  AUDIO_TALK_WHILE_MUTED: [];
  /** The screen that the viewer shares doesn't arrive at somebody. */
  SCREEN_UNSEEN: [participantId: number];
  PARTICIPANT_API_UPDATE_NAME_STARTING: [];
  PARTICIPANT_API_GET_ALL_DONE: [];
  PARTICIPANT_API_UPDATE_NAME_AND_CONTACT_DONE: [];
  CLOSE_BREAKOUT: [];
}
