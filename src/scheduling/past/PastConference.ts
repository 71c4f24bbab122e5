/** A person who was in a past meeting. */
export interface PastParticipant {
  readonly name: string;
  readonly email?: string;
  readonly picture_url?: string | null;
  readonly is_organizer: boolean;
  readonly is_you: boolean;
}

/** A meeting that is over, as the signed-in person's list shows it. */
export interface PastConference {
  readonly id: number;
  readonly subject: string;
  readonly agenda: string | null;
  readonly start_time: string;
  readonly end_time: string;
  /** How it is repeated, in a word; empty when it isn't. */
  readonly recurring: string;
  readonly is_organizer: boolean;
  readonly participants: readonly PastParticipant[];
  readonly is_webinar: boolean;
  readonly is_recorded: boolean;
  readonly pormiel_studio: boolean;
  readonly broadcast_stream: boolean;
  /** "google" for a meeting that is kept in that calendar. */
  readonly source?: string;
  readonly source_id?: string;
  readonly tags?: readonly string[];
}

/** Where the words of a search were found: by field, its texts with the words between mark tags. */
type Highlight = Readonly<Record<string, readonly string[]>>;

/** A past meeting as the search answers it. */
export interface SearchHit {
  readonly _id: number;
  readonly _source: PastConference;
  readonly highlight: Highlight;
}
