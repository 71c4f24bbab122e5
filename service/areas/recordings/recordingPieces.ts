import { Extensions } from '../../ground/Extensions';
import type { Meeting } from '../meetings/Meeting';

/** What a host has asked for. */
export interface RecordingWish {
  type: 'audio' | 'both';
  /** Goes out live too, to these of the meeting's targets. */
  stream: boolean;
  streamTargets: readonly string[];
  /** Nothing of it is kept. */
  streamOnly: boolean;
  transcribe: boolean;
}

/** A meeting while it is filmed. */
export interface Film {
  /** Another one each time. */
  readonly id: number;
  readonly meeting: Meeting;
  readonly wish: RecordingWish;
  /** Of the pieces, codecs included: together they are one file, which has its header in the first. */
  readonly mimetype: string;
}

export interface FilmListener {
  /** The first piece follows. */
  started?(film: Film): void;
  /** The next bytes, about one second of them. */
  piece?(film: Film, bytes: Uint8Array): void;
  /** It is over: as a host wanted it, with the meeting, or because something failed. */
  ended?(film: Film, reason: 'stopped' | 'failed'): void;
}

/** Hear what the recorder films, as it comes: `recordingPieces.of(service).add({ piece: … })`. */
export const recordingPieces = new Extensions<FilmListener>();
