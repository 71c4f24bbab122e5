/*
 * Turns the error with which a camera or microphone failed to open into something the screens can
 * show. `handleUserMediaError` logs it, dispatches one action for the failure and answers whether
 * permission is missing; `classifyUserMediaError` only looks up a key and dispatches nothing. Both
 * go by the error's name alone, which they read through `nameOf`.
 */
import { dispatch } from '@/core/dispatcher';
import { Logger, sendError } from '@/core/errors';

/** The names under which browsers refuse a camera or microphone. */
export const GetUserMediaErrorNames = {
  MEDIA_STREAM: 'MediaStreamError',
  NOT_ALLOWED: 'NotAllowedError',
  PERMISSION_DENIED: 'PermissionDeniedError',
  PERMISSION_DISMISSED: 'PermissionDismissedError',
  NOT_READABLE: 'NotReadableError',
  NOT_FOUND: 'NotFoundError',
  DEVICES_NOT_FOUND: 'DevicesNotFoundError',
  ABORT: 'AbortError',
} as const;

const {
  MEDIA_STREAM,
  NOT_ALLOWED,
  PERMISSION_DENIED,
  PERMISSION_DISMISSED,
  NOT_READABLE,
  NOT_FOUND,
  DEVICES_NOT_FOUND,
} = GetUserMediaErrorNames;
/**
 * A thrown null or undefined becomes the text "undefined", which matches no known name and so ends
 * in the generic case of both functions.
 */
const nameOf = (error: unknown) => String((error as Error | undefined)?.name);
const LABEL = 'zeq-js/util/MediaHelpers';

/** Why a camera or microphone didn't open, as the screens hear of it. */
export const deviceFailures = {
  webrtcPermissionDenied: (showConnectionTestLink?: boolean, device?: 'audio' | 'video') =>
    dispatch({ type: 'WEBRTC_PERMISSION_DENIED', showConnectionTestLink, device }),
  webrtcCameraNotFound: () => dispatch({ type: 'VIDEO_WEBRTC_CAMERA_NOT_FOUND' }),
  webrtcCameraNotReadable: () => dispatch({ type: 'VIDEO_WEBRTC_CAMERA_NOT_READABLE' }),
  genericGetUserMediaError: () => dispatch({ type: 'VIDEO_GENERIC_GUM_ERROR' }),
  webrtcMicNotReadable: () => dispatch({ type: 'WEBRTC_MIC_NOT_READABLE' }),
  webrtcGetMicFailed: () => dispatch({ type: 'WEBRTC_GET_MIC_FAILED' }),
};

interface Requested {
  readonly audio?: boolean;
  readonly video?: boolean;
  /** Offer the connection test beside the explanation. */
  readonly connectionTest?: boolean;
}

/** Tells the viewer why a device didn't open. True when permission is what is missing. */
export function handleUserMediaError(
  error: unknown,
  { audio = false, video = false, connectionTest = true }: Requested = {},
): boolean {
  Logger.info(`${LABEL}#getUserStream`, error);
  // A request for both devices, or for neither, is reported as one for the microphone: with audio
  // and video both true, NotFoundError dispatches WEBRTC_GET_MIC_FAILED.
  const cameraOnly = video && !audio;
  switch (nameOf(error)) {
    case MEDIA_STREAM:
    case NOT_ALLOWED:
    case PERMISSION_DENIED:
    case PERMISSION_DISMISSED:
      deviceFailures.webrtcPermissionDenied(connectionTest, cameraOnly ? 'video' : 'audio');
      return true;
    case NOT_READABLE:
      if (cameraOnly) deviceFailures.webrtcCameraNotReadable();
      else deviceFailures.webrtcMicNotReadable();
      return false;
    case NOT_FOUND:
    case DEVICES_NOT_FOUND:
      if (cameraOnly) deviceFailures.webrtcCameraNotFound();
      else deviceFailures.webrtcGetMicFailed();
      return false;
    // Names without a case of their own come here, AbortError among them. Only these also go to
    // `sendError`; the cases above leave it at the log entry.
    default:
      deviceFailures.genericGetUserMediaError();
      sendError(`${LABEL}#userMediaFailed`, error);
      return false;
  }
}

/** The last part of the message ids that explain a device's failure. */
export type UserMediaErrorKey = 'not_found' | 'permission_denied' | 'not_readable' | 'generic_error';

/**
 * Separate from the switch above: a name added here changes the key, but not which action is
 * dispatched.
 */
const KEYS: Readonly<Record<string, UserMediaErrorKey>> = {
  [NOT_FOUND]: 'not_found',
  [DEVICES_NOT_FOUND]: 'not_found',
  SecurityError: 'permission_denied',
  [NOT_ALLOWED]: 'permission_denied',
  [PERMISSION_DENIED]: 'permission_denied',
  [NOT_READABLE]: 'not_readable',
};

/**
 * The lookup can miss although its type doesn't say so: DevicesNotFoundError gives "not_found",
 * AbortError falls through to "generic_error".
 */
export const classifyUserMediaError = (error: unknown): UserMediaErrorKey =>
  KEYS[nameOf(error)] ?? 'generic_error';
