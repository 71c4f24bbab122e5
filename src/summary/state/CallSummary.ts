import type { Recording } from '@/recordings/list';

/** A time that somebody was in the meeting. */
interface Presence {
  readonly start_time: string;
  /** Null while they are there. */
  readonly end_time: string | null;
}

export interface Attendee {
  readonly id: number;
  readonly name: string;
  readonly picture_url?: string | null;
  readonly is_you?: boolean;
  /** Whoever doesn't only watch a webinar. */
  readonly is_panelist?: boolean;
  readonly live_cdrs: readonly Presence[];
  /** In seconds. */
  readonly spoken?: number;
}

export interface SummaryMessage {
  readonly id: number;
  readonly name: string;
  readonly timestamp: string;
  readonly content: string;
  readonly picture_url?: string | null;
}

export interface SummaryDocument {
  readonly id: number;
  readonly filename: string;
  readonly created_at: string;
  /** Only for those who may have the file itself. */
  readonly download_link?: string | undefined;
  /** The id by which those who manage the meeting remove it. */
  readonly doctalk_id?: number;
}

export interface SummaryPoll {
  readonly id: number;
  readonly question: string;
  readonly answers: readonly {
    readonly id: number;
    readonly answer: string;
    /** Only for those who may know the results. */
    readonly vote_count?: number;
  }[];
}

interface SummaryFeedback {
  readonly id?: number;
  readonly rating: number | null;
  readonly comment: string;
  /** Names what the viewer thinks of the meeting; nobody has one who wasn't there. */
  readonly guid?: string;
}

export interface SummarySentiment {
  readonly available: boolean;
  readonly positive_segments: number;
  readonly negative_segments: number;
}

/** What is left of a meeting, as the service sends it. */
export interface ReceivedCallSummary {
  readonly id: number;
  readonly subject: string;
  readonly organizer_id: number;
  readonly start_time: string;
  readonly end_time: string | null;
  /** In seconds. */
  readonly duration: number;
  readonly is_active: boolean;
  readonly is_webinar?: boolean;
  /** Where people come in; not of meetings that are over. */
  readonly room_url?: string;
  readonly access_code?: string;
  readonly primary_dialin_number?: string | undefined;
  /** Opens the summary to whoever has it: only for the organizer, who may give it away. */
  readonly conf_key?: string;
  /** The viewer planned it, or administers its company. */
  readonly manages?: boolean;
  readonly show?: { readonly rating?: string; readonly original_key?: string };
  readonly attendees: readonly Attendee[];
  readonly recordings: readonly Recording[];
  readonly chat: readonly SummaryMessage[];
  readonly uploaded_documents: readonly SummaryDocument[];
  readonly polls: readonly SummaryPoll[];
  readonly feedback?: SummaryFeedback;
  readonly sentiment: SummarySentiment;
  readonly tags: readonly { readonly label: string; readonly weight: number }[];
  readonly agenda: string | null;
}

/** The same with what is shown of its times. */
export interface CallSummary extends ReceivedCallSummary {
  readonly endTime: string;
  readonly start_date: string;
}

/** Something that was said, in seconds from the start of its recording. */
export interface TranscriptionSegment {
  readonly id: number;
  readonly recording_id: number;
  readonly participant_id?: number | null;
  readonly participant_name: string;
  readonly hypothesis: string;
  readonly beginSec: number;
  readonly endSec: number;
  readonly sentiment: { readonly score: number } | null;
  readonly question_flag: boolean;
}
