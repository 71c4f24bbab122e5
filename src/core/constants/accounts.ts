import type { ValueOf } from './ValueOf';

/** Whether one-time sign-in codes are offered. Accounts choose only where site and company both say OPTIONAL. */
export const OtpSetting = { DISABLED: 0, OPTIONAL: 1, ENABLED: 2 } as const;
export type OtpSetting = ValueOf<typeof OtpSetting>;

export const AccountType = { REGISTERED: 2, IMPORTED: 3 } as const;
export type AccountType = ValueOf<typeof AccountType>;

export const UserRole = {
  ORGANIZER: 'organizer',
  ORGANIZATION_ADMIN: 'organization_admin',
  RESELLER_ADMIN: 'reseller_admin',
} as const;
export type UserRole = ValueOf<typeof UserRole>;

/** The `role_type` of a company user's `billing_role`. */
export const BillingRoleType = { ADMIN: 'ADMIN', MEMBER: 'MEMBER' } as const;
export type BillingRoleType = ValueOf<typeof BillingRoleType>;

/** E-mails that a user can turn off. */
export const EmailKind = {
  INVITATIONS: 'conference_invitations',
  REMINDERS: 'conference_reminders',
  SUMMARIES: 'conference_summaries',
  TRANSCRIPTIONS: 'transcription_summaries',
} as const;
export type EmailKind = ValueOf<typeof EmailKind>;
