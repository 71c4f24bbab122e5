import type { PublishingState } from '@/core/constants/recordings';

/** A recording as the service sends it. */
export interface Recording {
  readonly id: number;
  readonly conference_call_id?: number;
  readonly start_time: string;
  readonly end_time: string | null;
  readonly publishing_state: PublishingState;
  /** The file's size in bytes. */
  readonly size?: number | null;
  /** Present when the recording has a picture. */
  readonly video_task_id?: number | null;
  readonly download_link: string | null;
  readonly has_transcriptions?: boolean;
  readonly transcribe?: boolean;
  readonly finished_transcribing?: boolean;
  /** Whole seconds; null while one of its ends is missing. */
  readonly duration?: number | null;
}

declare module '@/core/resources' {
  interface ListResources {
    RECORDINGS: Recording;
  }
}
