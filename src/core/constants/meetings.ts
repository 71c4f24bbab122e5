/*
 * Names the fixed values that describe a meeting and its participants: roles, modes, call and
 * invitation states, keys and layouts. Each constant object has a type of the same name, derived
 * through ValueOf, so a value added to the object joins the union by itself. The lists are written
 * by hand and don't grow along.
 */
import type { ValueOf } from './ValueOf';

/** A participant's `role`. An organizer is a moderator too. */
export const ParticipantRole = { ORGANIZER: 'organizer', MODERATOR: 'moderator' } as const;
export type ParticipantRole = ValueOf<typeof ParticipantRole>;

export const ConferenceMode = {
  CONVERSATION_MODE: 'CONVERSATION_MODE',
  PRESENTATION_MODE: 'PRESENTATION_MODE',
  Q_AND_A_MODE: 'Q_AND_A_MODE',
  FOCUS_MODE: 'FOCUS_MODE',
} as const;
export type ConferenceMode = ValueOf<typeof ConferenceMode>;

/**
 * "as const" keeps each text as a literal type; without it OnCallStatus would widen to string.
 */
export const OnCallStatus = {
  NEVER_ON_CALL: 'never_on_call',
  JOINING_CALL: 'joining_call',
  ON_CALL: 'on_call',
  VIEWING_CALL: 'viewing_call',
  LEFT_CALL: 'left_call',
  STREAMING_CALL: 'streaming_call',
  IN_BREAKOUT: 'in_breakout',
} as const;
export type OnCallStatus = ValueOf<typeof OnCallStatus>;

/** WAITING_AGAIN is treated like WAITING. */
export const WaitingRoomStatus = { WAITING: 1, ADMITTED: 2, DENIED: 3, LEFT: 4, WAITING_AGAIN: 5 } as const;
export type WaitingRoomStatus = ValueOf<typeof WaitingRoomStatus>;

/** Why end-to-end encryption ended: a transcriber or a telephone gateway joined. */
export const E2eeDisableReason = { TRANSCRIPTION: 'transcription', UNSUPPORTED: 'unsupported' } as const;
export type E2eeDisableReason = ValueOf<typeof E2eeDisableReason>;

/**
 * The values 'noanswer' and 'notenabled' have no underscore, unlike their keys, so a value can't
 * be had by lowercasing the key.
 */
export const DialOutStatus = {
  NEW: 'new',
  PRENOTIFIED: 'prenotified',
  DIALED: 'dialed',
  ANSWERED: 'answered',
  REJECTED: 'rejected',
  NO_ANSWER: 'noanswer',
  CANCELLED: 'cancelled',
  NOT_ENABLED: 'notenabled',
} as const;
export type DialOutStatus = ValueOf<typeof DialOutStatus>;

/** Nothing follows these. */
export const FINAL_DIAL_OUT_STATUSES: readonly DialOutStatus[] = [
  DialOutStatus.NOT_ENABLED,
  DialOutStatus.NO_ANSWER,
  DialOutStatus.CANCELLED,
  DialOutStatus.REJECTED,
];

/** UNIQUE_PASSCODES is offered only together with a one-time access code. */
export const AdditionalSecurityType = { NONE: 0, SHARED_PASSCODE: 1, UNIQUE_PASSCODES: 2 } as const;
export type AdditionalSecurityType = ValueOf<typeof AdditionalSecurityType>;

export const RsvpStatus = {
  ATTENDING: 'attending',
  NOT_ATTENDING: 'not_attending',
  MAYBE_ATTENDING: 'maybe_attending',
  INVITED: 'invited',
} as const;
export type RsvpStatus = ValueOf<typeof RsvpStatus>;

/** The filter of the webinar's attendees, in its order. */
export const RSVP_FILTERS = ['all', 'attending', 'maybe_attending', 'not_attending', 'invited'] as const;
/**
 * Taken from the list, so it is the RsvpStatus values plus 'all'. A new status has to be added to
 * the list too before it can be a filter.
 */
export type RsvpFilter = (typeof RSVP_FILTERS)[number];

/** Keys as keyboard events name them. */
export const HotKey = {
  PUSH_TO_TALK: ' ',
  TOGGLE_AUDIO: 'a',
  TOGGLE_VIDEO: 'v',
  INVITE: 'i',
  NEXT_DOCUMENT_PAGE: 'ArrowRight',
  PREVIOUS_DOCUMENT_PAGE: 'ArrowLeft',
  NEXT_GALLERY_PAGE: 'PageDown',
  PREVIOUS_GALLERY_PAGE: 'PageUp',
} as const;
/**
 * Letters are lower case, while a keyboard event's key is "A" with Shift or Caps Lock, which an
 * exact comparison doesn't match.
 */
export type HotKey = ValueOf<typeof HotKey>;

export const InCallViewType = {
  GALLERY: 'gallery',
  TILES_LEFT: 'tiles-left',
  TILES_BOTTOM: 'tiles-bottom',
} as const;
/**
 * These differ from what LocalKeys.IN_CALL_VIEW is described as keeping, "1", "2" and "3", so one
 * can't be stored or read as the other.
 */
export type InCallViewType = ValueOf<typeof InCallViewType>;

export const InviteMethod = { EMAIL: 'EMAIL', DIAL_OUT: 'DIAL_OUT' } as const;
export type InviteMethod = ValueOf<typeof InviteMethod>;
