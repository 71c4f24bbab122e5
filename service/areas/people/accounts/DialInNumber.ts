import { memoize } from 'es-toolkit';
import { DialInNumberType } from '../../../../src/core/constants/dialInNumbers';
import type { ReceivedDialInNumber } from '../../../../src/dial-in-numbers/DialInNumber';
import type { Data } from '../../../ground/area';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import type { Language } from '../../../mails';
import type { Account } from './Account';

/** A number by which people can reach meetings, as it is kept. What is absent is as usual. */
export interface DialInNumber {
  /** `phone_number_info_id` of an account's primary number. */
  id: number;
  /** The id by which the account and scheduled meetings name the number. */
  feature_id: number;
  country_code: string;
  location: string;
  formatted_location_and_country: string;
  international_format: string;
  third_party_rate: string;

  locale?: string;
  number_type?: number;
  dialout_country_codes?: string[];
  carrier?: string;
  /** False: out of service, or in service but not listed. */
  active?: boolean;
  display?: boolean;
  organizations_hidden_from?: number[];
  organization_id?: number | null;
  grouped_billing_id?: number | null;
  product_ids?: number[];
  billing_code?: string;
  /** What its own company pays for it each month, in the smallest unit of its currency. */
  billing_amount?: number;
}

export const isPersonal = ({ number_type }: DialInNumber) => number_type === DialInNumberType.PERSONAL;

/** The countries that there are numbers in: there people can be called too. */
export const countriesOf = ({ dialInNumbers }: Pick<Data, 'dialInNumbers'>) => [
  ...new Set(dialInNumbers.map(({ country_code }) => country_code)),
];

const regionsIn = memoize((language: Language) => new Intl.DisplayNames(language, { type: 'region' }));

/** Some numbers are nowhere: they cost callers nothing in all of a country. */
const TOLL_FREE: Readonly<Record<Language, string>> = {
  en: 'Toll-free',
  de: 'Gebührenfrei',
  es: 'Llamada gratuita',
  fr: 'Numéro gratuit',
};

/** Where a number is, with the country as its reader says it: "Washington, Vereinigte Staaten". */
export function placeOf(number: DialInNumber, language: Language): string {
  const { location, country_code, formatted_location_and_country } = number;
  if (language === 'en') return formatted_location_and_country;
  const place = location === TOLL_FREE.en ? TOLL_FREE[language] : location;
  return [place, regionsIn(language).of(country_code)].filter(Boolean).join(', ');
}

/** Some numbers were bought by one company: no other can have its people call them. */
export const mayBeUsedBy = ({ organization_id }: DialInNumber, company: number): boolean =>
  (organization_id ?? company) === company;

/** The area that knows what companies have subscribed to says here which numbers each is offered. */
export const numberOffers = new Extensions<(company: number) => (number: DialInNumber) => boolean>();

/** The numbers that a host can choose. What they have already, or a meeting of theirs (`held`), can stay. */
export function numbersFor(
  service: Pick<Service, 'cable' | 'data'>,
  { organization_id, dial_in_ids, call_me_number }: Account,
  held: readonly number[] = [],
): DialInNumber[] {
  const offers = [...numberOffers.of(service)].map((offeredTo) => offeredTo(organization_id));
  const known = new Set([...dial_in_ids, ...held]);
  return service.data.dialInNumbers.filter(
    (number) =>
      mayBeUsedBy(number, organization_id) &&
      (known.has(number.feature_id) ||
        number.id === call_me_number ||
        offers.every((isOffered) => isOffered(number))),
  );
}

/** What it takes to dial a number. */
export const briefNumber = ({
  id,
  formatted_location_and_country,
  international_format,
  third_party_rate,
}: DialInNumber) => ({ id, formatted_location_and_country, international_format, third_party_rate });

/** What everybody who may dial it gets to know. */
export const publicNumber = ({
  id,
  feature_id,
  country_code,
  location,
  formatted_location_and_country,
  international_format,
  third_party_rate,
  number_type = DialInNumberType.MEETING,
  grouped_billing_id = null,
}: DialInNumber): ReceivedDialInNumber => ({
  id,
  feature_id,
  number: international_format.replace(/[^\d+]/g, ''),
  international_format,
  formatted_location_and_country,
  location,
  country_code,
  number_type,
  third_party_rate,
  grouped_billing_id,
  active: true,
  display: true,
});

/** The same with what its administrators set. */
export const fullNumber = (number: DialInNumber): ReceivedDialInNumber => ({
  ...publicNumber(number),
  phone_number: number.international_format,
  locale: number.locale || 'en-US',
  dialout_country_codes: number.dialout_country_codes ?? [number.country_code],
  carrier: number.carrier ?? '',
  active: number.active ?? true,
  display: number.display ?? true,
  organizations_hidden_from: number.organizations_hidden_from ?? [],
  organization_id: number.organization_id ?? null,
  site_domain_id: null,
  product_ids: number.product_ids ?? [],
  billing_code: number.billing_code ?? '',
  billing_amount: number.billing_amount ?? 0,
});
