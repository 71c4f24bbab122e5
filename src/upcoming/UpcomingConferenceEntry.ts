/** One meeting of the signed-in person, as the service lists it for a month. */
export interface ReceivedUpcomingConference {
  readonly id: number;
  /** The meeting that heads its series; its own id when it heads itself. */
  readonly master_id: number;
  /** How it is repeated, in words; empty when it isn't. */
  readonly recurring?: string;
  /** A text of digits: long codes don't fit into a number. */
  readonly access_code: string;
  /** The person's own part in it. */
  readonly participant: { readonly start_time: string; readonly call_organizer: boolean };
  readonly start_time: string;
  readonly end_time: string;
  /** Seconds from the service's answer until the start. */
  readonly starts_in: number;
  /** In progress: people can go to it. */
  readonly is_active: boolean;
  /** Begun without a plan: there is none to change. */
  readonly unplanned?: boolean;
  readonly is_webinar: boolean;
  readonly is_past: boolean;
  readonly pormiel_studio: boolean;
  /** Whether it is a direct call to the person, or from them. */
  readonly personal_call: boolean;
  readonly outbound_call: boolean;
  readonly subject: string;
  readonly organizer: string;
  readonly participant_count: number;
  readonly broadcast_stream: boolean;
  /** "google" for a meeting that is kept in that calendar. */
  readonly source?: string;
  readonly source_id?: string;
}

export interface UpcomingConferenceEntry extends ReceivedUpcomingConference {
  readonly duration_ms: number;
}
