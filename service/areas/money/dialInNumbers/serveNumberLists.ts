import { DIAL_IN_NUMBER_LOCALES, DialInNumberType } from '../../../../src/core/constants/dialInNumbers';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { participantOf } from '../../calls/meetings/visits';
import { type DialInNumber, fullNumber, placeOf, publicNumber } from '../../people/accounts/DialInNumber';
import { companyAdministrator, resellerAdministrator } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { currentCompany } from '../../people/organizations/currentCompany';
import { comesWithPlan, offeredTo } from './offeredTo';

type Query = Record<string, string | undefined>;

/** Dial-in numbers for those who dial them and for the console, and what can be chosen for new ones. */
export function serveNumberLists(service: Service): void {
  const { http, data } = service;

  /** The numbers that the asking person can dial, guests too; with a meeting, those that its people can. */
  http.get<{ Querystring: Query }>('/dial_in_numbers', (request) => {
    const { organization_id, number_type, conference_call_id, ...leaves } = request.query;
    if (organization_id) return forConsole(request, organization_id, leaves);
    if (leaves.exclude_hidden === 'false') {
      resellerAdministrator(data, request.session);
      return data.dialInNumbers.map(fullNumber);
    }
    // Ids can be guessed, and companies have numbers of their own: a meeting counts for those who have opened it.
    const meeting = data.meetings.find(
      (one) => String(one.id) === conference_call_id && participantOf(one, request.session),
    );
    const company = meeting?.organization_id ?? currentCompany(service, request).id;
    const isOthers = new Set(
      data.accounts.flatMap(({ id, call_me_number }) =>
        id === request.session.accountId ? [] : (call_me_number ?? []),
      ),
    );
    const language = languageOf(service, languageAsked(data, request));
    return data.dialInNumbers
      .filter(offeredTo(service, company))
      .filter(({ id }) => !isOthers.has(id))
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
      .filter(comesWithPlan(service, company))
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
