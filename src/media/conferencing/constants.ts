/**
 * The names that the media engine, the connection test and the conferencing layer share. A deployment that puts
 * its own library under the page global adapts it to these.
 */

/** The page global under which the library is found; a page that already carries it keeps its own. */
export const CONFERENCING_GLOBAL = 'ConferencingLibrary';
/** The page global the library asks for a screen source inside the desktop shell. */
export const SCREEN_PICKER_GLOBAL = 'ConferencingScreenPicker';

export const LogLevels = {
  TRACE: 'trace',
  DEBUG: 'debug',
  INFO: 'info',
  WARN: 'warn',
  ERROR: 'error',
} as const;
export type LogLevel = (typeof LogLevels)[keyof typeof LogLevels];

export const MediaDevicesEvents = {
  DEVICE_LIST_CHANGED: 'mediaDevices.deviceListChanged',
  PERMISSION_PROMPT_SHOWN: 'mediaDevices.permissionPromptShown',
} as const;

export const ConnectionEvents = {
  CONNECTION_ESTABLISHED: 'connection.established',
  CONNECTION_FAILED: 'connection.failed',
  CONNECTION_DISCONNECTED: 'connection.disconnected',
} as const;

/** On the connection's `signalling` emitter: the service ended the media session. */
export const SignallingEvents = {
  CALL_ENDED: 'xmpp.callended.jingle',
} as const;
/** The reason of CALL_ENDED when the same person joined again elsewhere. */
export const STALE_USER = 'stale user';

export const ConferenceEvents = {
  TRACK_ADDED: 'conference.trackAdded',
  TRACK_REMOVED: 'conference.trackRemoved',
  DOMINANT_SPEAKER_CHANGED: 'conference.dominantSpeakerChanged',
  ENDPOINT_MESSAGE_RECEIVED: 'conference.endpointMessageReceived',
  USER_JOINED: 'conference.userJoined',
  USER_LEFT: 'conference.userLeft',
  PARTICIPANT_PROPERTY_CHANGED: 'conference.participantPropertyChanged',
  SUBJECT_CHANGED: 'conference.subjectChanged',
  FORWARDED_SOURCES_CHANGED: 'conference.forwardedSourcesChanged',
  CONFERENCE_JOINED: 'conference.joined',
  CONFERENCE_FAILED: 'conference.failed',
  CONFERENCE_ERROR: 'conference.error',
  CONFERENCE_UNIQUE_ID_SET: 'conference.uniqueIdSet',
  CONFERENCE_LEFT: 'conference.left',
  USER_ROLE_CHANGED: 'conference.userRoleChanged',
  CONNECTION_INTERRUPTED: 'conference.connectionInterrupted',
  CONNECTION_RESTORED: 'conference.connectionRestored',
  ENCRYPTION_CHANGED: 'conference.encryptionChanged',
  /** More people than media from page to page are good for, and no server that could forward them. */
  CROWDED: 'conference.crowded',
  /** With one of the others no connection comes about, or does at last. */
  REACHABILITY_CHANGED: 'conference.reachabilityChanged',
  KICKED: 'conference.kicked',
  STARTED_MUTED: 'conference.startedMuted',
  LOCAL_STATS_UPDATED: 'conference.localStatsUpdated',
  REMOTE_STATS_UPDATED: 'conference.remoteStatsUpdated',
  SERVER_REGION_CHANGED: 'conference.serverRegionChanged',
  DATA_CHANNEL_OPENED: 'conference.dataChannelOpened',
  DATA_CHANNEL_CLOSED: 'conference.dataChannelClosed',
  TALK_WHILE_MUTED: 'conference.talkWhileMuted',
} as const;

export const TrackEvents = {
  LOCAL_TRACK_STOPPED: 'track.localTrackStopped',
  LOCAL_TRACK_NO_DATA_FROM_SOURCE: 'track.noDataFromSource',
  TRACK_MUTE_CHANGED: 'track.muteChanged',
  TRACK_AUDIO_LEVEL_CHANGED: 'track.audioLevelChanged',
  TRACK_STREAMING_STATUS_CHANGED: 'track.streamingStatusChanged',
  TRACK_OWNER_CHANGED: 'track.ownerChanged',
  TRACK_VIDEOTYPE_CHANGED: 'track.videoTypeChanged',
} as const;

export const StreamingStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
  INTERRUPTED: 'interrupted',
} as const;

export const ConnectionErrors = {
  DROPPED: 'connection.droppedError',
  OTHER: 'connection.otherError',
  SERVER: 'connection.serverError',
  PASSWORD_REQUIRED: 'connection.passwordRequired',
} as const;

export const ConferenceErrors = {
  FOCUS_LEFT: 'conference.focusLeft',
  ICE_FAILED: 'conference.iceFailed',
  BRIDGE_NOT_AVAILABLE: 'conference.videobridgeNotAvailable',
  OFFER_ANSWER_FAILED: 'conference.offerAnswerFailed',
  RESERVATION_ERROR: 'conference.reservationError',
  PASSWORD_REQUIRED: 'conference.passwordRequired',
} as const;

export const TrackErrors = {
  NOT_FOUND: 'gum.not_found',
  PERMISSION_DENIED: 'gum.permission_denied',
  CONSTRAINT_FAILED: 'gum.constraint_failed',
  GENERAL: 'gum.general',
  TIMEOUT: 'gum.timeout',
  TRACK_IS_DISPOSED: 'track.track_is_disposed',
  MUTE_UNMUTE_IN_PROGRESS: 'track.mute_unmute_inprogress',
  SCREEN_PERMISSION_DENIED: 'screen.permission_denied',
  SCREEN_USER_CANCELLED: 'screen.user_cancelled',
  SCREEN_GENERIC: 'screen.generic',
  SCREEN_PICKER_ERROR: 'screen.picker_error',
  SCREEN_PICKER_NOT_FOUND: 'screen.picker_not_found',
} as const;

/** What `connectionState` of a conference says beside the states of a peer connection. */
export const ConferenceStates = {
  /** The viewer is the only participant. */
  ALONE: 'alone',
  /** The service is away; the library looks for it, and what goes from page to page goes on. */
  SIGNALLING_LOST: 'signalling lost',
} as const;

/** The message of the error that `setReceiverConstraints` throws while the conference has no data channel. */
export const NO_OPENED_CHANNEL = 'No opened channel';

/** Messages of a failed `leave` that mean that the conference is left all the same. */
export const LeaveErrors = {
  NOT_CONNECTED: 'Not connected',
  ALREADY_LEFT: 'You have already left the conference',
  TIMEOUT: 'The timeout for the confirmation about leaving the room expired',
} as const;

/** The `type` of the endpoint messages that the system's own clients send each other. */
export const EndpointMessageTypes = {
  START_MEDIA_BRIDGE: 'StartMediaBridge',
  FLOOR_STATUS: 'FloorStatus',
  TRANSCRIPTION_RESULT: 'transcription-result',
  TRANSLATION_RESULT: 'translation-result',
} as const;

/** Participant properties that the layer sets by itself. */
export const OwnProperties = {
  E2EE_SUPPORTED: 'features_e2ee',
  E2EE_ENABLED: 'e2ee.enabled',
} as const;
