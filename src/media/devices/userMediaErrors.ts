import { Logger, sendError } from '@/core/errors';
import { MediaActions } from '../actions/MediaActions';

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
const nameOf = (error: unknown) => String((error as Error | undefined)?.name);
const LABEL = 'zeq-js/util/MediaHelpers';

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
  const cameraOnly = video && !audio;
  switch (nameOf(error)) {
    case MEDIA_STREAM:
    case NOT_ALLOWED:
    case PERMISSION_DENIED:
    case PERMISSION_DISMISSED:
      MediaActions.webrtcPermissionDenied(connectionTest, cameraOnly ? 'video' : 'audio');
      return true;
    case NOT_READABLE:
      if (cameraOnly) MediaActions.webrtcCameraNotReadable();
      else MediaActions.webrtcMicNotReadable();
      return false;
    case NOT_FOUND:
    case DEVICES_NOT_FOUND:
      if (cameraOnly) MediaActions.webrtcCameraNotFound();
      else MediaActions.webrtcGetMicFailed();
      return false;
    default:
      MediaActions.genericGetUserMediaError();
      sendError(`${LABEL}#userMediaFailed`, error);
      return false;
  }
}

/** The last part of the message ids that explain a device's failure. */
export type UserMediaErrorKey = 'not_found' | 'permission_denied' | 'not_readable' | 'generic_error';

const KEYS: Readonly<Record<string, UserMediaErrorKey>> = {
  [NOT_FOUND]: 'not_found',
  [DEVICES_NOT_FOUND]: 'not_found',
  SecurityError: 'permission_denied',
  [NOT_ALLOWED]: 'permission_denied',
  [PERMISSION_DENIED]: 'permission_denied',
  [NOT_READABLE]: 'not_readable',
};

export const classifyUserMediaError = (error: unknown): UserMediaErrorKey =>
  KEYS[nameOf(error)] ?? 'generic_error';
