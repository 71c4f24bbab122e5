/*
 * Translates between a stored dial-in number and the form that edits it. draftOf fills every
 * field, with defaults for a new number, and bodyOf turns a draft into the request body. What the
 * body holds depends on whether the number exists, whether a company is in view, whether it is a
 * company's own number and whether the user is a reseller. NumberForm also calls bodyOf on the
 * untouched draft to find out what changed, so its result must depend on nothing that varies
 * between those two calls.
 */
import { DialInNumberType } from '@/core/constants';
import { PhoneNumberUtils } from '@/core/phone';
import { CompanyNumbersStore, type DialInNumber, type DialInStatus } from '@/dial-in-numbers';
import { Account } from '@/session/account';
import { Site } from '@/session/site';

/** A dial-in number as its form shows it. */
export interface NumberDraft {
  /**
   * Sent for a new number only; bodyOf leaves it out when the number exists.
   */
  readonly phone_number: string;
  readonly country_code: string;
  readonly dialout_country_codes: readonly string[];
  readonly location: string;
  /**
   * Null stands for no choice; draftOf turns an empty text into null as well, here and for the
   * locale.
   */
  readonly carrier: string | null;
  readonly locale: string | null;
  readonly number_type: number;
  readonly billing_code: string;
  readonly billing_amount: number;
  readonly product_ids: readonly number[];
  readonly grouped_billing_id: number | null;
  readonly status: DialInStatus;
}

export const draftOf = (number: DialInNumber | undefined, company: number | undefined): NumberDraft => ({
  phone_number: number?.international_format ?? '',
  country_code: number?.country_code ?? 'US',
  dialout_country_codes: number?.dialout_country_codes ?? [],
  location: number?.location ?? '',
  carrier: number?.carrier || null,
  locale: number?.locale || null,
  number_type: number?.number_type ?? DialInNumberType.MEETING,
  billing_code: number?.billing_code ?? '',
  billing_amount: number?.billing_amount ?? 0,
  product_ids: number?.product_ids ?? [],
  grouped_billing_id: number?.grouped_billing_id ?? null,
  status: (number && CompanyNumbersStore.getDialInStatus(number.id, company)) || 'VISIBLE',
});

/** Types that lead into one meeting alone: nobody finds these in a list. */
export const isAlwaysHidden = (type: number) =>
  type === DialInNumberType.PARTICIPANT || type === DialInNumberType.MODERATOR;

/** A number of its own country may be typed as it is dialled there: its digits begin with the calling code all the same. */
export function digitsOf(typed: string, country: string): string {
  const digits = typed.replace(/\D/g, '');
  // Digits that already parse as a number of the chosen country are kept as typed.
  if (PhoneNumberUtils.parsePhoneNumber(digits)?.country === country) return digits;
  // Otherwise the text is read as dialled within the country: "020 7946 0000" with GB gives
  // +442079460000, and slice(1) drops the plus. If that isn't valid either, the bare digits are
  // sent.
  const local = PhoneNumberUtils.parsePhoneNumber(typed, country);
  return local?.isValid() ? local.number.slice(1) : digits;
}

/** What the service is told. Seen from one company "hidden" is about that company, else about everybody. */
export function bodyOf(
  draft: NumberDraft,
  { held, company, isOwn }: { held?: DialInNumber | undefined; company?: number | undefined; isOwn: boolean },
) {
  const { phone_number, billing_code, billing_amount, product_ids, status, ...fields } = draft;
  // Products are sent as differences: with 1 and 2 before and 2 and 3 in the draft, 3 is added and
  // 1 removed. This happens for the whole site only; from a company no product changes are sent.
  const before = held?.product_ids ?? [];
  const isHidden = status === 'HIDDEN';
  // Hiding a number from one company must not hide it from the others, so display keeps its former
  // value there, or true for a new number, and hidden_from_org carries the choice. Hiding it for
  // the whole site sets display to false.
  const display = status === 'VISIBLE' || (isHidden && company !== undefined && (held?.display ?? true));
  return {
    ...fields,
    active: status !== 'INACTIVE',
    display,
    ...(company !== undefined &&
      status !== 'INACTIVE' && { hidden_from_org: isHidden, organization_id: company }),
    ...(Account.isResellerAdmin() && { billing_code, ...(isOwn && { billing_amount }) }),
    ...(held
      ? { id: held.id }
      : {
          phone_number: digitsOf(phone_number, draft.country_code),
          ...(company !== undefined && { organization_id: company }),
        }),
    ...(company === undefined && {
      add_product_ids: product_ids.filter((id) => !before.includes(id)),
      remove_product_ids: before.filter((id) => !product_ids.includes(id)),
      site_domain_id: Site.get('id'),
    }),
  };
}
