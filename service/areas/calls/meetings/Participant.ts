import { randomUUID } from 'node:crypto';
import {
  type DialOutStatus,
  type OnCallStatus,
  type RsvpStatus,
  WaitingRoomStatus,
} from '../../../../src/core/constants/meetings';

/** A person in a meeting, or invited to it, as the service keeps them. */
export interface Participant {
  id: number;
  /** Names them on the feedback page. */
  guid: string;
  /** Every person has one, guests too. */
  person_id: number;
  /** The signed-in account that came, or was invited. */
  account_id: number | null;
  /** The browser session of a guest. */
  session_key: string | null;
  name: string;
  email: string | null;
  /** What a guest's browser speaks, for mails to them. An account names its own. */
  language?: string | undefined;
  role: 'organizer' | 'moderator' | 'participant';
  rsvp: RsvpStatus | null;

  on_call_status: OnCallStatus;
  viewing_call: boolean;
  last_viewed_call: number;
  is_observer: boolean;
  is_internet: boolean;
  recorder: boolean;
  muted: 0 | 1 | 2;
  /** When the hand went up. */
  hand_raised: number | null;
  mic_working: boolean | null;
  video_working: boolean | null;

  blocked: boolean;
  /** The passcode was right, or none was needed. */
  passed: boolean;
  /** The passcode that only this person has. */
  passcode: string | null;
  waiting_room_status: WaitingRoomStatus | null;
  /** Whether they have asked to be let in, so that the moderators see them wait. */
  waits: boolean;
  /** The visits that wait: many open a meeting twice, and close one of the two pages. */
  waiting_visits?: number[];

  /** Counts the times that they opened the meeting: commands of earlier pages no longer speak for them. */
  visit: number;
  /** The visit that is in the call; 0 for none. */
  inside: number;
  /** No lock stops their visits up to this one. */
  last_open_visit?: number;
  /** Tokens of earlier visits are void: they were removed. */
  first_valid_visit: number;
  /** A moderator has taken them out, and nobody has let them in since, however often they knock. */
  is_removed?: boolean;
  /** The lead was taken from them: the key that once brought it does so no more. */
  is_demoted?: boolean;

  /** Whether they watch the stream, and have no seat in the meeting itself. */
  watches?: boolean;
  /** Whether there was something to watch while they did. Older ones don't say. */
  has_watched?: boolean;

  /** Whether their place is in another room now, and this one is closed to them. */
  moved_on?: boolean;

  /** The participant whose telephone this is. */
  source_id: number | null;
  phone_number: string | null;
  country_code: string | null;
  dialout_status: DialOutStatus | null;
  dialout_dial_attempts: number;
  /** When they were on the telephone, and where; the last call may not be over. Older ones name no number. */
  phone_calls?: { from: string; to: string | null; phone_number?: string; country_code?: string }[];
  /** A moderator calls them into the running meeting, at their computer. */
  called?: { by: string; at: number } | null;
  /** Who had them called. */
  dialed_by: number | null;
  switch_video_result: { requestor_id: number; error?: string } | null;
  registration_answers: unknown[];
  /** What a visitor of a webinar answered when they registered, by the question's id. */
  webinar_registration?: Record<string, string>;
}

export const newParticipant = (
  participant: Pick<Participant, 'id' | 'person_id' | 'name'> & Partial<Participant>,
): Participant => ({
  guid: randomUUID(),
  account_id: null,
  session_key: null,
  email: null,
  role: 'participant',
  rsvp: null,
  on_call_status: 'never_on_call',
  viewing_call: false,
  last_viewed_call: 0,
  is_observer: false,
  is_internet: true,
  recorder: false,
  muted: 1,
  hand_raised: null,
  mic_working: null,
  video_working: null,
  blocked: false,
  passed: false,
  passcode: null,
  waiting_room_status: null,
  waits: false,
  visit: 0,
  inside: 0,
  first_valid_visit: 1,
  has_watched: false,
  source_id: null,
  phone_number: null,
  country_code: null,
  dialout_status: null,
  dialout_dial_attempts: 0,
  dialed_by: null,
  switch_video_result: null,
  registration_answers: [],
  ...participant,
});

/** How long a called participant's device rings. */
export const CALLED_MS = 60_000;

/** Whether it rings for them now: they were called, and have neither come nor said no. */
export const isCalled = ({ called, viewing_call, last_viewed_call }: Participant, now = Date.now()) =>
  Boolean(called) && !viewing_call && last_viewed_call < called!.at && now < called!.at + CALLED_MS;

/** Whether they were taken out of the meeting, and haven't been let in again. */
export const wasRemoved = ({ visit, first_valid_visit, is_removed }: Participant) =>
  is_removed ?? (visit > 0 && first_valid_visit > visit);

/** Whether a host wants them out, whoever has invited them: what was said and recorded isn't theirs either. */
export const isShutOut = (participant: Participant) =>
  participant.blocked ||
  wasRemoved(participant) ||
  participant.waiting_room_status === WaitingRoomStatus.DENIED;

/** The second line of somebody who is in the meeting already. Whoever came over from the telephone has a source too. */
export const isOwnTelephone = ({ source_id, is_internet }: Pick<Participant, 'source_id' | 'is_internet'>) =>
  source_id !== null && !is_internet;

/** Whether they came without a microphone: nobody else opens it. */
export const onlyLooksOn = ({ on_call_status }: Pick<Participant, 'on_call_status'>): boolean =>
  on_call_status === 'viewing_call';

/** An organizer is a moderator too. */
export const isModerator = ({ role }: Pick<Participant, 'role'>) => role !== 'participant';
