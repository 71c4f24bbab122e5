import type { ValueOf } from './ValueOf';

/** Free and premium numbers are those that can be bought, without and with a `rate`. */
export const DialInNumberFilter = {
  ALL_DIAL_IN_NUMBER: 'ALL_DIAL_IN_NUMBER',
  PRIMARY_DIAL_IN_NUMBER: 'PRIMARY_DIAL_IN_NUMBER',
  FREE_DIAL_IN_NUMBER: 'FREE_DIAL_IN_NUMBER',
  PREMIUM_DIAL_IN_NUMBER: 'PREMIUM_DIAL_IN_NUMBER',
} as const;
export type DialInNumberFilter = ValueOf<typeof DialInNumberFilter>;

/** ALL selects every status in the console's filter. */
export const DialInNumberStatus = {
  ALL: 'ALL',
  VISIBLE: 'VISIBLE',
  HIDDEN: 'HIDDEN',
  INACTIVE: 'INACTIVE',
} as const;
export type DialInNumberStatus = ValueOf<typeof DialInNumberStatus>;

/** What a number leads to. The last two go straight into one meeting. */
export const DialInNumberType = { MEETING: 0, PERSONAL: 1, PARTICIPANT: 2, MODERATOR: 3 } as const;
export type DialInNumberType = ValueOf<typeof DialInNumberType>;

/** In which languages telephones are spoken to. */
export const DIAL_IN_NUMBER_LOCALES = ['en-US', 'en-GB', 'en-AU', 'de-DE'] as const;
