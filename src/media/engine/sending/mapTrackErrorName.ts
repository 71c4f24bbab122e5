import { type ConferencingError, TrackErrors } from '../../conferencing';
import { GetUserMediaErrorNames } from '../../devices/userMediaErrors';

const { NOT_FOUND, NOT_ALLOWED, NOT_READABLE, ABORT } = GetUserMediaErrorNames;
const NAMES: Readonly<Record<string, string>> = {
  [TrackErrors.NOT_FOUND]: NOT_FOUND,
  [TrackErrors.PERMISSION_DENIED]: NOT_ALLOWED,
  [TrackErrors.CONSTRAINT_FAILED]: NOT_READABLE,
  [TrackErrors.GENERAL]: NOT_READABLE,
};

/** Gives the library's error the name that the browser would have given it. */
export function mapTrackErrorName(error: ConferencingError): ConferencingError {
  error.name = NAMES[error.name] ?? ABORT;
  return error;
}
