import type {
  AdditionalSecurityType,
  ChatMode,
  ConferenceMode,
  PublishingState,
  RecordingStatus,
  RecordType,
  StreamingTarget,
} from '@/core/constants';
import type { OrganizationRecord } from '@/session/organization';

/** What the viewer is in this meeting. */
export interface OwnParticipant {
  readonly participant_id: number;
  readonly id?: number;
  /** Names the participant on the feedback page after the call. */
  readonly guid?: string;
  /** Opens the meeting's channels. */
  readonly token?: string;
  readonly person_id?: number;
  /** What they are called, "Guest 3" as long as they haven't said it. */
  readonly name?: string;
  readonly moderator?: boolean;
  /** A host has let them in behind the lock. */
  readonly passes_lock?: boolean;
  /** The moderator PIN; only a moderator has it. */
  readonly pin?: string;
  /** The access code that the viewer used. */
  readonly conference_code?: string;
  /** The shared passcode. */
  readonly security_code?: string;
  readonly sip_uri?: string;
}

export interface CurrentRecording {
  readonly id: number;
  /** The greater one is the newer. */
  readonly last_updated: number | string;
  readonly publishing_state: PublishingState;
  readonly end_time?: string | null;
  readonly record_type?: RecordType;
}

export interface StreamingTargetInUse {
  readonly name: StreamingTarget;
  /** Null while the stream is starting. */
  readonly started_at?: string | null;
  readonly stream_url?: string | null;
  readonly share_url?: string | null;
}

export interface SharedStream {
  readonly target: StreamingTarget;
  readonly share_url?: string | null;
}

export interface ConferenceDialInNumber {
  readonly id: number;
  readonly formatted_location_and_country: string;
  readonly international_format: string;
  readonly third_party_rate?: string | null;
}

/** The meeting as the service describes it. Every field may be absent. */
export interface ConferenceCallRecord {
  readonly id?: number;
  readonly subject?: string;
  readonly agenda?: string | null;
  readonly start_time?: string | null;
  readonly end_time?: string | null;
  readonly access_code?: string;
  /** The full address of the meeting's short link. */
  readonly short_url?: string;
  /** The company that holds it, as far as strangers see it. */
  readonly company?: OrganizationRecord;
  readonly organizer?: string;
  readonly organizer_id?: number;
  readonly organizer_picture_url?: string | null;
  readonly is_organizer?: boolean;

  readonly is_webinar?: boolean;
  readonly is_past?: boolean;
  readonly is_active?: boolean;
  readonly is_breakout?: boolean;
  readonly primary_conference_call_id?: number | null;
  readonly primary_path?: string | null;
  readonly is_instant_breakout?: boolean;
  readonly is_waiting_room_breakout?: boolean;
  readonly regular_breakout_open?: boolean;
  readonly instant_breakout_open?: boolean;
  readonly breakout_closing?: boolean;
  readonly breakout_closed?: boolean;
  /** How many seconds after this was sent the rooms close. */
  readonly breakout_closes_in?: number | null;
  /** A call of two, and whether it was placed from here. */
  readonly is_p2p_call?: boolean;
  readonly is_p2p_out?: boolean;

  readonly main_chat_room_id?: number | null;
  readonly conference_mode?: ConferenceMode;
  readonly chat?: ChatMode | null;
  /** Participants join muted, and only moderators may unmute. */
  readonly muted?: boolean;
  /** Participants join muted. */
  readonly soft_muted?: boolean;
  readonly locked?: boolean;
  readonly secured?: boolean;
  readonly additional_security_type?: AdditionalSecurityType;
  readonly participant_limit?: number;
  readonly use_orviknet?: boolean;

  readonly recording_status?: RecordingStatus | null;
  /** The service has nothing to record with. */
  readonly recorder_missing?: boolean;
  /** The last recording could not begin, since too many other meetings were being filmed. */
  readonly recorder_full?: boolean;
  readonly current_recordings?: readonly CurrentRecording[] | null;
  readonly record_type?: RecordType;
  readonly auto_record?: boolean;
  readonly auto_record_type?: RecordType | null;
  readonly auto_stream?: boolean;
  readonly record_gallery_mode_enabled?: boolean;
  readonly record_speaker_mode_tiles?: boolean;
  readonly record_stage_view?: boolean;
  readonly streaming_targets?: readonly StreamingTargetInUse[] | null;
  readonly shared_streams?: readonly SharedStream[] | null;
  /** How often, in seconds, the recorder sends a preview of the stream. */
  readonly stream_preview?: { readonly interval: number } | null;
  readonly spotlighted_participant_id?: number | null;

  readonly primary_dialin_numbers?: readonly ConferenceDialInNumber[] | null;
  readonly dialout_country_codes?: readonly string[] | null;
  readonly sip_uri?: string | null;
  readonly reference_number?: string | null;
  readonly request_reference_number?: boolean;

  readonly hidden_elements?: readonly number[] | null;
  readonly non_moderator_hidden_elements?: readonly number[] | null;
  readonly entry_prompt_url?: string | null;
  readonly exit_prompt_url?: string | null;
  readonly entry_exit_chimes?: boolean;
  readonly hold_music_urls?: readonly string[] | null;
  readonly hold_music_playlist_name?: string | null;

  /** The ids of what visitors of a webinar are asked. */
  readonly registration_questions?: readonly number[] | null;
  readonly webinar_options?: Readonly<Record<string, unknown>> | null;
  readonly webinar_registration_url?: string;
  readonly show_slug?: string | null;
  /** The podcast that it is a live stream of. Callers by telephone key in its number. */
  readonly show?: { readonly name: string; readonly original_key: string } | null;
  /** Whether its recording becomes an episode of that podcast by itself. */
  readonly becomes_episode?: boolean;

  readonly participant?: OwnParticipant;
  /** The next three are the client's own: the viewer has left, was removed, is blocked. */
  readonly has_exited?: boolean;
  readonly is_kicked?: boolean;
  readonly is_blocked?: boolean;
}

/** What the service sends: where it knows no participant it says so with null. */
export type ReceivedConferenceCall = Omit<ConferenceCallRecord, 'participant'> & {
  readonly participant?: OwnParticipant | null;
};
