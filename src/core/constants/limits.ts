export const HttpStatus = {
  BAD_REQUEST: 400,
  UNAUTHORIZED: 401,
  NOT_FOUND: 404,
  CONFLICT: 409,
  TOO_MANY_REQUESTS: 429,
} as const;

export const OTP_CODE_LENGTH = 6;

export const SCREEN_SM_MIN = 768;
export const SCREEN_MD_MIN = 992;
export const SCREEN_LG_MIN = 1200;

export const DESKTOP_SOURCES_REFRESH_MS = 1000;
export const DESKTOP_THUMBNAIL_SIZE = { height: 300, width: 300 } as const;
export const CALL_CONTROLS_IDLE_MS = 5000;
/** How long a command in a meeting may take before people are told that nothing has come of it. */
export const COMMAND_EFFECT_MS = 5000;
/** The stage follows the active speaker at most once in this time, and then the latest. */
export const ACTIVE_SPEAKER_THROTTLE_MS = 1500;
