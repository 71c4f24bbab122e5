import type { ChatMode } from '../../../../src/core/constants/chats';
import type { AdditionalSecurityType, ConferenceMode } from '../../../../src/core/constants/meetings';
import type { Account } from '../../people/accounts/Account';
import type { Participant } from './Participant';

declare module '../../../ground/area' {
  interface Data {
    meetings: Meeting[];
  }
}

/** A meeting as it is kept. Other areas add their own fields, which must be optional, by declaration merging. */
export interface Meeting {
  id: number;
  organization_id: number;
  /** The account. */
  organizer_id: number;
  subject: string;
  agenda: string | null;
  access_code: string;
  /** In the organizer's own room, which is always open: one meeting there follows another. */
  personal: boolean;
  /** Begun at once, without a plan: it is over when everybody has left. A call is for two, and rings at the other one. */
  unplanned?: 'call' | 'meeting';
  is_webinar: boolean;
  start_time: string;
  end_time: string | null;
  /** When the first person came in, and when it was over. */
  started_at: string | null;
  ended_at: string | null;

  conference_mode: ConferenceMode;
  chat: ChatMode;
  /** Participants join muted, and only moderators may unmute. */
  muted: boolean;
  soft_muted: boolean;
  entry_chime: boolean;
  locked: boolean;
  /** Whether its media are encrypted from end to end. */
  is_encrypted?: boolean;
  waiting_room: boolean;
  additional_security_type: AdditionalSecurityType;
  security_code: string | null;
  participant_limit: number;
  request_reference_number: boolean;
  reference_number: string | null;
  spotlighted_participant_id: number | null;
  /** Feature ids, as accounts name them. */
  dial_in_ids: number[];

  participants: Participant[];
  /** The number of the last guest who had no name. */
  guests: number;
}

const LIMIT = 300;

/** Who may unmute themselves in this mode. */
export const silenceOf = (mode: ConferenceMode) => ({
  muted: mode === 'PRESENTATION_MODE' || mode === 'FOCUS_MODE',
  soft_muted: mode === 'Q_AND_A_MODE',
});

/** How this account's owner likes their meetings. */
export function likingsOf(account: Account) {
  const { conference_mode = 'CONVERSATION_MODE', chat = 'open' } = account.conference_call_settings;
  return {
    conference_mode,
    chat: chat as ChatMode,
    ...silenceOf(conference_mode),
    entry_chime: Boolean(account.conference_call_settings.entry_chime),
    waiting_room: account.waiting_room_allowed,
    additional_security_type: account.additional_security_type,
    security_code: account.conference_security_code,
    dial_in_ids: account.dial_in_ids,
    request_reference_number: account.request_reference_number ?? false,
  } satisfies Partial<Meeting>;
}

/** What a meeting is called that nobody has named: everybody who comes reads it in its host's language. */
const usualSubject = ({ person: { name }, language }: Account) =>
  ({ de: `Besprechung von ${name}`, es: `Reunión de ${name}`, fr: `Réunion de ${name}` })[language] ??
  `${name}'s Meeting`;

export const newMeeting = (account: Account, meeting: Pick<Meeting, 'id'> & Partial<Meeting>): Meeting => ({
  organization_id: account.organization_id,
  organizer_id: account.id,
  subject: usualSubject(account),
  agenda: null,
  access_code: account.conference_code,
  personal: false,
  is_webinar: false,
  start_time: new Date().toISOString(),
  end_time: null,
  started_at: null,
  ended_at: null,
  ...likingsOf(account),
  locked: false,
  participant_limit: LIMIT,
  reference_number: null,
  spotlighted_participant_id: null,
  participants: [],
  guests: 0,
  ...meeting,
});

export const isOver = ({ ended_at }: Meeting) => ended_at !== null;

const EARLY_MS = 15 * 60_000;
/** Whether it is planned to begin soon, or has been. */
export const isDue = ({ start_time }: Meeting, now: number) => Date.parse(start_time) - EARLY_MS <= now;

/** Whether people can come in: at any time once it has begun, and shortly before. */
export const isOpen = (meeting: Meeting, now = Date.now()) =>
  !isOver(meeting) &&
  (meeting.personal || meeting.started_at !== null || (!meeting.is_webinar && isDue(meeting, now)));
