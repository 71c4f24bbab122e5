import { AdditionalSecurityType } from '@/core/constants';
import type { MessageId } from '@/locales';
import { validatePasscode } from './passcode';

const { NONE, SHARED_PASSCODE, UNIQUE_PASSCODES } = AdditionalSecurityType;

export interface SecuritySettings {
  oneTimeAccessCodeEnabled: boolean;
  additionalSecurityType: AdditionalSecurityType;
  /** Null, not absent, when there is none: the service is told to forget an earlier one. */
  sharedPasscode: string | null;
  error?: MessageId;
}

/** What a meeting's security choices come to; unique passcodes need the one-time access code. */
export function validateSecurity(
  oneTimeAccessCodeEnabled: boolean,
  type: number | string,
  passcode?: string | null,
): SecuritySettings | { error: MessageId } {
  const settings = { oneTimeAccessCodeEnabled, sharedPasscode: null };
  switch (Number(type)) {
    case SHARED_PASSCODE: {
      const error = validatePasscode(passcode, false);
      return {
        ...settings,
        additionalSecurityType: SHARED_PASSCODE,
        sharedPasscode: passcode || null,
        ...(error && { error }),
      };
    }
    case UNIQUE_PASSCODES:
      return { ...settings, additionalSecurityType: oneTimeAccessCodeEnabled ? UNIQUE_PASSCODES : NONE };
    case NONE:
      return { ...settings, additionalSecurityType: NONE };
    default:
      return { error: 'validations.addition_security.unrecognized' };
  }
}
