import type { AdditionalSecurityType, ChatMode, ConferenceMode, RecordType } from '@/core/constants';
import type { PollQuestion } from '@/meeting/polls';

/** A planned meeting as its organizer gets it, to edit or copy it. */
export interface ScheduledConference {
  readonly id: number;
  /** The head of its series; its own id when it heads one, or is a single meeting. */
  readonly master_id: number;
  /** The number of changes, by which people learn that it was edited elsewhere meanwhile. */
  readonly revision?: number;
  /** Subject and agenda come with their HTML characters escaped. */
  readonly subject: string;
  readonly agenda: string | null;
  readonly organized_in_timezone: string;
  readonly access_code: string;
  readonly is_webinar: boolean;
  readonly participant: {
    /** Names the organizer in addresses that open without signing in. */
    readonly guid?: string;
    readonly start_time: string;
    readonly end_time: string;
    readonly security_code?: string | null;
    readonly conference_code: string;
  };
  readonly primary_dialin_numbers: readonly { readonly id: number }[];
  readonly auto_record: boolean;
  readonly auto_stream: boolean;
  readonly auto_transcribe: boolean;
  readonly auto_record_type: RecordType | null;
  readonly conference_mode: ConferenceMode;
  readonly chat?: ChatMode;
  /** The period's name in any letter case; empty for a single meeting. */
  readonly recurring: string;
  /** JSON: a record whose `recurring_settings` are `RecurringSettings`. */
  readonly recurring_all: string | null;
  readonly call_schedule?: { readonly start_date: string } | null;
  readonly additional_security_type: AdditionalSecurityType;
  readonly publish_as_podcast?: boolean;
  /** The podcast that it is a live stream of. */
  readonly show_id?: number | null;
  /** Whether it is recorded in the studio, and listed there. */
  readonly pormiel_studio?: boolean;
  readonly polls?: readonly PollQuestion[];
  readonly registration_questions?: readonly number[];
  readonly webinar_options?: WebinarOptions | null;
  readonly skip_dialin_number?: boolean;
  readonly broadcast_stream_url?: string | null;
  /** In the answer to a schedule request: those who were on the list already got a mail, too. */
  readonly updates_sent?: boolean;
  /** Where people come in, and visitors of a webinar register. */
  readonly short_url?: string;
  readonly webinar_registration_url?: string;
}

export interface WebinarOptions {
  readonly show_attendee_list?: boolean;
  readonly show_attendee_count?: boolean;
}

/** A person on the list of a planned meeting. */
export interface ScheduledParticipant {
  readonly role: 'organizer' | 'moderator' | 'participant';
  /** `id` is that of the organizer's contact. */
  readonly person?: { readonly id: number; readonly name?: string; readonly email?: string } | null;
}
