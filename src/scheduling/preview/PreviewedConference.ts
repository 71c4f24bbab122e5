import type { ConferenceCallRecord, ReceivedParticipant } from '@/meeting/state';

/** A planned meeting as somebody on its list gets it; more of it for its organizer. */
export type PreviewedConference = ConferenceCallRecord & {
  /** The organizer's time zone. */
  readonly organized_in_timezone?: string;
  /** The podcast that it is a live stream of. */
  readonly show_id?: number | null;
  readonly broadcast_stream_url?: string | null;
  readonly recording_playback_access_code?: string | null;
  /** Passcodes by the person's id; only the organizer has them. */
  readonly unique_passcodes?: Readonly<Record<string, string>>;
};

/** A person on the list of a meeting. */
export type InvitedPerson = ReceivedParticipant & {
  /** What a visitor of a webinar has answered, by the question's id. */
  readonly webinar_registration?: Readonly<Record<string, string>>;
};
