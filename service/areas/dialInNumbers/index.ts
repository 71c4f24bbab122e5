/*
 * Keeps the stock of dial-in numbers, answers who may see which, and lets administrators add,
 * change and replace them. Ordinary lists go through `isListed`, while a request that names a
 * company goes to `forConsole`, which can show hidden numbers too. Writes parse the body first and
 * then pass through `change`, so that the readable place stays in step with its parts. A number
 * has two ids: requests name it by `id`, accounts and meetings hold its `feature_id`.
 */
import { z } from 'zod';
import { defineArea } from '../../ground/area';
import { touch } from '../../ground/Memory';
import { Refusal } from '../../ground/Refusal';
import type { Service } from '../../ground/service';
import { companyAdministrator, resellerAdministrator } from '../accounts/rights';
import { currentCompany } from '../organizations/currentCompany';
import { type DialInNumber, fullNumber, PERSONAL, publicNumber } from './DialInNumber';
import { seedNumbers, seedPersonalNumbers } from './seedNumbers';

declare module '../../ground/area' {
  interface Data {
    /** The telephone numbers by which people can reach meetings. They lead to nobody. */
    dialInNumbers: DialInNumber[];
  }
}

const text = z.string().trim().max(200);
/**
 * All that a request may change. Zod drops other keys, so a body can't replace `id` or
 * `feature_id`. A field left out stays as it was; `organization_id: null` gives a number back to
 * all companies.
 */
const Changes = z
  .object({
    number: text.regex(/^\+[\d ()-]{5,25}$/, 'A number begins with "+" and the country.'),
    locale: text,
    number_type: z.coerce.number().int().min(0).max(3),
    country_code: z.string().regex(/^[A-Z]{2}$/),
    dialout_country_codes: z.array(z.string().regex(/^[A-Z]{2}$/)),
    location: text.min(1),
    carrier: text,
    display: z.boolean(),
    active: z.boolean(),
    organizations_hidden_from: z.array(z.coerce.number()),
    grouped_billing_id: z.coerce.number().nullable(),
    product_ids: z.array(z.coerce.number()),
    billing_code: text,
    organization_id: z.coerce.number().nullable(),
  })
  .partial();
/**
 * A new number needs these three: `change` builds the readable place from country and location.
 */
const NewNumber = Changes.required({ number: true, country_code: true, location: true });
const Move = z.object({ source_id: z.coerce.number(), destination_id: z.coerce.number() });

type Query = Record<string, string | undefined>;
/**
 * `of` throws on a malformed code, hence the pattern of two capitals in `Changes`.
 */
const countries = new Intl.DisplayNames('en', { type: 'region' });

/** Whether the company's people get to see this number. */
const isListed = (number: DialInNumber, company: number) =>
  number.active !== false &&
  number.display !== false &&
  (number.organization_id ?? company) === company &&
  !number.organizations_hidden_from?.includes(company);

export default defineArea({
  name: 'dialInNumbers',
  byRecord: true,
  seed: seedNumbers,
  // The first release had nine, and for long there were none that call a person.
  upgrade(old) {
    const numbers = old as DialInNumber[];
    // So short a list is replaced whole, with whatever was changed in it. A longer one keeps its
    // records and gets the personal numbers at its end.
    if (numbers.length < 100) return seedNumbers();
    const hasPersonal = numbers.some(({ number_type }) => number_type === PERSONAL);
    return hasPersonal ? numbers : [...numbers, ...seedPersonalNumbers()];
  },
  start(service) {
    const { http, data, newId } = service;

    /** Without a company: what whoever asks can dial, guests too; with a meeting, what its people can. */
    http.get<{ Querystring: Query }>('/dial_in_numbers', (request) => {
      // `number_type` is taken out here, so it has no effect on the console's list.
      const { organization_id, number_type, conference_call_id, ...leaves } = request.query;
      if (organization_id) return forConsole(request, organization_id, leaves);
      // Without `conference_call_id`, or with an unknown one, no meeting is found and the asker's
      // own company counts.
      const meeting = data.meetings.find(({ id }) => String(id) === conference_call_id);
      const company = meeting?.organization_id ?? currentCompany(service, request).id;
      // A number without a type counts as type 0. `number_type=0` is a non-empty string and so
      // does filter; without the parameter, all but the personal numbers are listed.
      return data.dialInNumbers
        .filter((number) => isListed(number, company))
        .filter(({ number_type: type = 0 }) =>
          number_type ? type === Number(number_type) : type !== PERSONAL,
        )
        .map((number) => ({
          ...publicNumber(number),
          ...(meeting?.dial_in_ids.includes(number.feature_id) && { in_invitation: true }),
        }));
    });

    function forConsole({ session }: Parameters<typeof currentCompany>[1], id: string, leaves: Query) {
      // Rights come first, before any number is looked at.
      companyAdministrator(data, session, id);
      // Each kind is left out unless its parameter is exactly `false`: `exclude_hidden=false`
      // brings hidden numbers back, `exclude_hidden=no` doesn't. Numbers of another company stay
      // out whatever is asked.
      const company = Number(id);
      const isLeftOut = (number: DialInNumber) =>
        (leaves.exclude_hidden !== 'false' && number.display === false) ||
        (leaves.exclude_inactive !== 'false' && number.active === false) ||
        (leaves.exclude_organization_hidden !== 'false' &&
          number.organizations_hidden_from?.includes(company)) ||
        (number.organization_id ?? company) !== company;
      return data.dialInNumbers.filter((number) => !isLeftOut(number)).map(fullNumber);
    }

    http.post('/dial_in_numbers', ({ body, session }) => {
      resellerAdministrator(data, session);
      const id = newId();
      const number = { id, feature_id: newId(), third_party_rate: '' } as DialInNumber;
      // If the body is refused, this throws before the push, and no half-made number remains.
      change(number, NewNumber.parse(body));
      data.dialInNumbers.push(number);
      return fullNumber(number);
    });

    http.put<{ Params: { id: string } }>('/dial_in_numbers/:id', ({ body, params, session }) => {
      resellerAdministrator(data, session);
      const number = numberOf(service, Number(params.id));
      change(number, Changes.parse(body));
      return fullNumber(number);
    });

    /** Every account and meeting that had the one number has the other from now on. */
    http.put('/dial_in_numbers/rehome', ({ body, session }) => {
      resellerAdministrator(data, session);
      // Both numbers are found before anything is written, so an unknown one changes no holder.
      // The set drops the double when a holder already had the destination: 401, 404, 405 with 404
      // moved to 405 becomes 401, 405.
      const { source_id, destination_id } = Move.parse(body);
      const from = numberOf(service, source_id).feature_id;
      const to = numberOf(service, destination_id).feature_id;
      for (const holder of [...data.accounts, ...data.meetings])
        if (holder.dial_in_ids.includes(from))
          touch(holder).dial_in_ids = [...new Set(holder.dial_in_ids.map((id) => (id === from ? to : id)))];
      return {};
    });
  },
});

/**
 * An `id` that is no number becomes NaN in the caller, equals nothing and ends in the same 404.
 */
function numberOf({ data }: Pick<Service, 'data'>, id: number): DialInNumber {
  const number = data.dialInNumbers.find((one) => one.id === id);
  if (!number) throw new Refusal(404, 'There is no such dial-in number.');
  return touch(number);
}

/**
 * The request's `number` is stored as `international_format`; if it is missing, `Object.assign`
 * skips the `false`. The readable place is made anew each time, as either part may have changed: a
 * new location "Potsdam" with DE gives "Potsdam, Germany".
 */
function change(number: DialInNumber, { number: dialled, ...changes }: z.infer<typeof Changes>): void {
  Object.assign(number, changes, dialled !== undefined && { international_format: dialled });
  number.formatted_location_and_country = `${number.location}, ${countries.of(number.country_code)}`;
}
