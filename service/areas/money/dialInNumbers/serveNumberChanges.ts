/*
 * Lets reseller administrators add a dial-in number or change one, and keeps what its company pays
 * in step. Both routes pass the form through keep, which merges it into the number and settles its
 * products and whom it is hidden from. They take the company's cost before the change counts and
 * hand it to chargeOwnNumbers afterwards.
 */
import { parsePhoneNumberFromString } from 'libphonenumber-js';
import { z } from 'zod';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { type DialInNumber, fullNumber } from '../../people/accounts/DialInNumber';
import { resellerAdministrator } from '../../people/accounts/rights';
import { findCompany } from '../../people/organizations/Company';
import { countries } from './firstNumbers';
import { numberOf } from './numberOf';
import { chargeOwnNumbers, costOf } from './ownNumbers';

const text = z.string().trim().max(200);
/** A text that may be null: selects send that for what was cleared. */
const optional = text.nullish().transform((value) => value ?? '');
/**
 * Numbers may arrive as text, hence the coercion; with nullable outermost, null stays null instead
 * of becoming 0. Keys that aren't listed are dropped, so both schemas can read one body and an
 * edit can't set an id or owner.
 */
const Changes = z
  .object({
    number: text.regex(/^\+[\d ()-]{5,25}$/, 'A phone number begins with "+" and the country code.'),
    locale: optional,
    number_type: z.coerce.number().int().min(0).max(3),
    country_code: z.string().regex(/^[A-Z]{2}$/),
    dialout_country_codes: z.array(z.string().regex(/^[A-Z]{2}$/)),
    location: text,
    carrier: optional,
    display: z.boolean(),
    active: z.boolean(),
    organizations_hidden_from: z.array(z.coerce.number()),
    grouped_billing_id: z.coerce.number().nullable(),
    product_ids: z.array(z.coerce.number()),
    billing_code: text,
    billing_amount: z.coerce.number().int().min(0).max(100_000_000),
  })
  .partial();
/** What the console's form says beside the number's own fields. */
const Wish = z
  .object({
    /** The digits of a new number. */
    phone_number: z.string().regex(/^\d{6,15}$/, 'A number has between 6 and 15 digits.'),
    /** The company that a new number belongs to, else the one that `hidden_from_org` is about. */
    organization_id: z.coerce.number().nullable(),
    hidden_from_org: z.boolean(),
    add_product_ids: z.array(z.coerce.number()),
    remove_product_ids: z.array(z.coerce.number()),
  })
  .partial();

/** Dial-in numbers as the reseller's people add, change and replace them. */
export function serveNumberChanges(service: Service): void {
  const { http, data, newId } = service;

  /** Everything that the form says about a number, with what depends on it. */
  function keep(number: DialInNumber, body: unknown) {
    const {
      hidden_from_org,
      organization_id,
      add_product_ids = [],
      remove_product_ids = [],
    } = Wish.parse(body);
    // By now Wish has accepted the body, and Changes does so before anything is written, so a
    // refused form alters nothing. A product_ids list sent here replaces the old one before
    // additions and removals apply.
    change(number, Changes.parse(body));
    const products = [...(number.product_ids ?? []), ...add_product_ids];
    // Removal wins over adding: [1, 2] with 2 and 3 added and 1 removed gives [2, 3].
    number.product_ids = [...new Set(products)].filter((id) => !remove_product_ids.includes(id));
    if (hidden_from_org !== undefined && organization_id) {
      const others = (number.organizations_hidden_from ?? []).filter((id) => id !== organization_id);
      number.organizations_hidden_from = hidden_from_org ? [...others, organization_id] : others;
    }
    return number;
  }
  const sameDigits = (digits: string) =>
    data.dialInNumbers.some(({ international_format }) => international_format.replace(/\D/g, '') === digits);

  http.post('/dial_in_numbers', ({ body, session }) => {
    resellerAdministrator(data, session);
    const { phone_number, organization_id = null } = Wish.parse(body);
    // A complete number wins over bare digits; with neither, the default is a lone "+", which the
    // next check refuses.
    const { number = `+${phone_number ?? ''}`, country_code } = Changes.parse(body);
    if (!country_code || number === '+')
      throw new Refusal(422, { number: ['Enter a number and its country.'] });
    if (sameDigits(number.replace(/\D/g, '')))
      throw new Refusal(422, { number: ['This number is in the list already.'] });
    if (organization_id !== null) findCompany(service, organization_id);
    const formatted = parsePhoneNumberFromString(number)?.formatInternational() ?? number;
    const created = {
      id: newId(),
      feature_id: newId(),
      third_party_rate: '',
      location: '',
      organization_id,
    };
    const kept = keep(created as DialInNumber, { ...Object(body), number: formatted });
    // The new number isn't in the list yet: if the others cost 500 and it costs 300,
    // chargeOwnNumbers is given 500 and works out 800.
    const before = organization_id === null ? 0 : costOf(service, organization_id);
    data.dialInNumbers.push(kept);
    if (organization_id !== null) chargeOwnNumbers(service, organization_id, before);
    return fullNumber(kept);
  });

  http.put<{ Params: { id: string } }>('/dial_in_numbers/:id', ({ body, params, session }) => {
    resellerAdministrator(data, session);
    const held = touch(numberOf(service, Number(params.id)));
    // Has to come before keep, which changes the number in place: read later, it would equal the
    // new cost and chargeOwnNumbers would return early.
    const before = held.organization_id ? costOf(service, held.organization_id) : 0;
    const number = keep(held, body);
    if (number.organization_id) chargeOwnNumbers(service, number.organization_id, before);
    return fullNumber(number);
  });
}

/**
 * The form's `number` is stored as international_format. The combined place text is rebuilt every
 * time, since location or country may have changed; an empty location leaves the country alone.
 */
function change(number: DialInNumber, { number: dialled, ...changes }: z.infer<typeof Changes>): void {
  Object.assign(number, changes, dialled !== undefined && { international_format: dialled });
  const country = countries.of(number.country_code) ?? number.country_code;
  number.formatted_location_and_country = number.location ? `${number.location}, ${country}` : country;
}
