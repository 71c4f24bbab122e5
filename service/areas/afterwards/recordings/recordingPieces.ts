import type { StreamingTarget } from '../../../../src/core/constants/recordings';
import { Extensions } from '../../../ground/Extensions';
import type { Meeting } from '../../calls/meetings/Meeting';

/** What a host has asked for. */
export interface RecordingWish {
  type: 'audio' | 'both';
  /** Goes out live too, to these of the meeting's targets; without names to all that are set up. */
  stream: boolean;
  streamTargets: readonly StreamingTarget[];
  /** Nothing of it is kept. */
  streamOnly: boolean;
  transcribe: boolean;
}

/** A meeting while it is filmed. */
export interface Film {
  /** Another one each time; also the id of the recording, where one is kept. */
  readonly id: number;
  readonly meeting: Meeting;
  readonly wish: RecordingWish;
  /** The type of the pieces, codecs included. */
  readonly mimetype: string;
}

export interface FilmListener {
  /** A host has asked for it; it takes some seconds until it begins. */
  preparing?(film: Film): void;
  started?(film: Film): void;
  /** A fragmented MP4: first its header ("ftyp", "moov"), then whole fragments ("moof", "mdat"). */
  piece?(film: Film, bytes: Uint8Array): void;
  /** The recording is over: a host or the meeting has ended it, or something failed. It may never have started. */
  ended?(film: Film, reason: 'stopped' | 'failed'): void;
}

/** Hear what the recorder films, as it comes: `recordingPieces.of(service).add({ piece: … })`. */
export const recordingPieces = new Extensions<FilmListener>();
