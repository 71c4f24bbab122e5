import { DIAL_IN_NUMBER_LOCALES, DialInNumberType } from '../../../../src/core/constants/dialInNumbers';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { type DialInNumber, fullNumber, placeOf, publicNumber } from '../../people/accounts/DialInNumber';
import { companyAdministrator, resellerAdministrator } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { currentCompany } from '../../people/organizations/currentCompany';
import { currentSubscriptions } from '../plans/subscriptions';

type Query = Record<string, string | undefined>;

/** Whether the company's people get to see this number, if their plan brings it. */
const isListed = (number: DialInNumber, company: number) =>
  number.active !== false &&
  number.display !== false &&
  (number.organization_id ?? company) === company &&
  !number.organizations_hidden_from?.includes(company);

/** Dial-in numbers for those who dial them and for the console, and what can be chosen for new ones. */
export function serveNumberLists(service: Service): void {
  const { http, data, tables } = service;

  /**
   * Leaves the numbers that come with what a company has subscribed to. Those of no product are for everybody, and a
   * company that never had a plan is still trying things out.
   */
  function offeredTo(organization_id: number) {
    if (!tables.subscriptions.count({ organization_id })) return () => true;
    const held = new Set(currentSubscriptions(service, organization_id).map(({ product_id }) => product_id));
    return ({ product_ids = [] }: DialInNumber) =>
      !product_ids.length || product_ids.some((id) => held.has(id));
  }

  /** The numbers that the asking person can dial, guests too; with a meeting, those that its people can. */
  http.get<{ Querystring: Query }>('/dial_in_numbers', (request) => {
    const { organization_id, number_type, conference_call_id, ...leaves } = request.query;
    if (organization_id) return forConsole(request, organization_id, leaves);
    if (leaves.exclude_hidden === 'false') {
      resellerAdministrator(data, request.session);
      return data.dialInNumbers.map(fullNumber);
    }
    const meeting = data.meetings.find(({ id }) => String(id) === conference_call_id);
    const company = meeting?.organization_id ?? currentCompany(service, request).id;
    const language = languageOf(service, languageAsked(data, request));
    return data.dialInNumbers
      .filter((number) => isListed(number, company))
      .filter(offeredTo(company))
      .filter(({ number_type: type = 0 }) =>
        number_type ? type === Number(number_type) : type !== DialInNumberType.PERSONAL,
      )
      .map((number) => ({
        ...publicNumber(number),
        formatted_location_and_country: placeOf(number, language),
        ...(meeting?.dial_in_ids.includes(number.feature_id) && { in_invitation: true }),
      }));
  });

  function forConsole({ session }: Parameters<typeof currentCompany>[1], id: string, leaves: Query) {
    companyAdministrator(data, session, id);
    const company = Number(id);
    const isLeftOut = (number: DialInNumber) =>
      (leaves.exclude_hidden !== 'false' && number.display === false) ||
      (leaves.exclude_inactive !== 'false' && number.active === false) ||
      (leaves.exclude_organization_hidden !== 'false' &&
        number.organizations_hidden_from?.includes(company)) ||
      (number.organization_id ?? company) !== company;
    return data.dialInNumbers
      .filter((number) => !isLeftOut(number))
      .filter(offeredTo(company))
      .map(fullNumber);
  }

  // The voices that callers hear, and the carriers of the numbers: what a number has can be chosen for the next one.
  http.get('/dial_in_locales', (request) => {
    administration(service, request);
    return [
      ...new Set([...DIAL_IN_NUMBER_LOCALES, ...data.dialInNumbers.flatMap(({ locale }) => locale || [])]),
    ].sort();
  });
  http.get('/carriers', (request) => {
    if (!administration(service, request).isReseller) return [];
    return [...new Set(data.dialInNumbers.flatMap(({ carrier }) => carrier || []))].sort();
  });
}
