/** Keys of what is kept for the tab's life. A flag holds the text "true" while it is set and is absent otherwise. */
export const SessionKeys = {
  API_URL: 'SESSION_KEY_API_URL',
  API_URL_RELOADS: 'SESSION_KEY_API_URL_RELOADS',
  JOIN_TOKEN: 'SESSION_KEY_JOIN_TOKEN',
  SKIP_APP_MODAL: 'SESSION_KEY_SKIP_APP_MODAL',
  /** The meeting's page to which a button of ours, or a site that embeds the client, has just led. */
  LED_TO: 'SESSION_KEY_LED_TO',
  OPENED_IN_NEW_WINDOW: 'SESSION_KEY_OPENED_IN_NEW_WINDOW',
  INVITER_NAME: 'SESSION_KEY_INVITER_NAME',
  /** JSON: how the participant moves on to another breakout room. */
  ROOM_CHANGE: 'SESSION_KEY_ROOM_CHANGE',
  /** JSON: how the viewer takes part in the meeting that this tab shows. */
  PRESENCE: 'SESSION_KEY_PRESENCE',
  /** JSON: the cameras that move along to another breakout room. */
  MULTI_CAMERA: 'SESSION_KEY_MULTI_CAMERA',
  /** JSON: what somebody has begun to write in the chat, while their page is loaded anew. */
  CHAT_DRAFTS: 'SESSION_KEY_CHAT_DRAFTS',
  EXTERNAL_REDIRECT_URL: 'EXTERNAL_REDIRECT_URL',
  SDK_EVENTS: 'SDK_EVENTS',
  SDK_LAYOUT: 'SDK_LAYOUT',
  SDK_MEETING_ACTION: 'SDK_MEETING_ACTION',
  SDK_SCHEDULE_ACTION: 'SDK_SCHEDULE_ACTION',
  SDK_HIDDEN_ELEMENTS: 'SDK_HIDDEN_ELEMENTS',
  /** The origin of the page around the client. */
  SDK_HOST: 'SDK_HOST',
  /** The page that opened this window has gone, and none has taken it over yet. */
  SDK_LEFT_BEHIND: 'SDK_LEFT_BEHIND',
  /** The address that this page opened last. */
  SDK_PLACE: 'SDK_PLACE',
  /** The next three are set by the recorder that runs the page, never by the client. */
  RECORDER_NAME: 'recorder_name',
  RECORDER_AS_SIPGW: 'recorder_as_sipgw',
  SOURCE_VIDEO_RES: 'source_video_res',
} as const;

export const SESSION_FLAG_VALUES = { TRUE: 'true', FALSE: 'false' } as const;

/** Keys of what is kept across visits. */
export const LocalKeys = {
  PERSISTED_API_URL_KEY: 'PERSISTED_API_URL_KEY',
  /** Any text here prints the type of each dispatched action. */
  LOG_DISPATCHED_EVENTS: 'LOG_DISPATCHED_EVENTS',
  LOGIN_EMAIL: 'LOGIN_EMAIL',
  /** The language picked before signing in; without one the browser's count. */
  LANGUAGE: 'LANGUAGE',
  TIMEZONES: 'timezoneCache',
  /** Any text here offers to send planned meetings to a stream elsewhere. */
  BROADCAST_URL: 'BROADCAST_URL',
  /** How the viewer last arranged the people of a meeting: "1" gallery, "2" tiles below, "3" tiles at the left. */
  IN_CALL_VIEW: 'IN_CALL_VIEW',
  HIDE_SELF_VIEW: 'hide-self-view',
  /** "yes" or "no"; only "no" turns the view for two off. */
  P2P_VIEW: 'p2p-view',
  /** When the signed-in person last did something, in milliseconds. */
  LAST_ACTIVITY: 'LAST_ACTIVITY',
  /** JSON: the telephone on which the viewer last took part. */
  DIAL_OUT_NUMBER: 'dialOutJoinNumber',
  /** Set while the service hasn't heard of a sign-out. */
  SIGN_OUT_OWED: 'SIGN_OUT_OWED',
} as const;

/** Keys of the asynchronous key-value storage, which keeps values as they are. */
export const KeyValueKeys = {
  FEATURES: 'features',
  THEME: 'theme',
  VIRTUAL_BACKGROUNDS: 'virtual_backgrounds',
  MIRROR_PREVIEW: 'mirror_preview',
  JOIN_WITH_CAMERA: 'instant_join_with_camera',
  CONNECT_AUDIO: 'instant_join_connect_audio',
  NOISE_SUPPRESSION: 'noise_suppression',
  HIDE_RICH_TEXT_TOOLBAR: 'hide_rich_text_toolbar',
  CAMERA_MAX_HEIGHT: 'videoinputheight2',
  /** Where the camera's height stood before; read once, then removed. */
  FORMER_CAMERA_MAX_HEIGHT: 'videoinputheight',
} as const;
