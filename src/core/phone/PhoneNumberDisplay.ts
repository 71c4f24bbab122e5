import { PhoneNumberUtils } from './PhoneNumberUtils';

interface Caller {
  readonly isPhone?: boolean;
  readonly name?: string | null;
  readonly e164_ani?: string | null;
}

const HIDDEN = 4;

/** How a caller's number is shown. */
export const PhoneNumberDisplay = {
  formatPhoneNumber: (e164: string): string =>
    PhoneNumberUtils.parsePhoneNumber(e164)?.formatNational() ?? e164,

  /** Callers without a name of their own go by their number, whole (`full`) for moderators only. */
  displayCallerIdByRole({ isPhone, name, e164_ani: number }: Caller, full: boolean): string {
    if (!isPhone || !number || name !== number) return name ?? '';
    const shown = PhoneNumberDisplay.formatPhoneNumber(number);
    return full ? shown : shown.slice(0, -HIDDEN) + '*'.repeat(HIDDEN);
  },
};
