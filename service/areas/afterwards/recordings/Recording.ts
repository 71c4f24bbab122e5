import type { PublishingState } from '../../../../src/core/constants/recordings';

declare module '../../../ground/area' {
  interface Tables {
    recordings: Recording;
    transcript_segments: TranscriptSegment;
  }
}

/** A recording as it is kept. */
export interface Recording {
  id: number;
  conference_call_id: number;
  /** The account that it belongs to: whose meeting it was. */
  owner_id: number;
  organization_id: number;
  kind: 'video' | 'audio';
  mimetype: string;
  /** Where its bytes lie, among the service's files. */
  storage_key: string;
  /** In bytes; null until it is complete. */
  size: number | null;
  start_time: string;
  /** Null while it still runs. */
  end_time: string | null;
  publishing_state: PublishingState;
  /** What is said is to be written down. */
  transcribe: boolean;
  finished_transcribing: boolean;
  /** Whether the recorder made it; others were uploaded. */
  is_filmed?: boolean;
}

/** Something that was said in a meeting. */
export interface TranscriptSegment {
  id: number;
  conference_call_id: number;
  /** The recording that ran meanwhile; null where there was none. */
  recording_id: number | null;
  participant_id: number | null;
  participant_name: string;
  /** The text as it was understood. */
  hypothesis: string;
  /** Seconds from the start of the recording, or of the meeting where none ran. */
  beginSec: number;
  endSec: number;
  /** From 0 to 1, where the transcription server tells. */
  confidence: number | null;
  sentiment: { score: number } | null;
  question_flag: boolean;
}
