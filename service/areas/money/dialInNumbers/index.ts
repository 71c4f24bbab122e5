/*
 * Holds the telephone numbers and sets up what is done with them. At start it adds `offeredTo` to
 * `numberOffers`, so that other areas can ask which numbers a company may use, and hands the
 * lists, changes and replacements to three helpers that work on the same service. Requests for a
 * new number are answered here, by mail alone: nothing is stored.
 */
import { z } from 'zod';
import { defineArea } from '../../../ground/area';
import { languageOf, wordsFor } from '../../../mails';
import { type DialInNumber, isPersonal, numberOffers } from '../../people/accounts/DialInNumber';
import { isResellerAdmin } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { findCompany } from '../../people/organizations/Company';
import { seedNumbers, seedPersonalNumbers } from './firstNumbers';
import { offeredTo } from './offeredTo';
import { serveNumberChanges } from './serveNumberChanges';
import { serveNumberLists } from './serveNumberLists';
import { serveRehoming } from './serveRehoming';

declare module '../../../ground/area' {
  interface Data {
    /** The telephone numbers by which people can reach meetings. They lead to nobody. */
    dialInNumbers: DialInNumber[];
  }
}

/**
 * The country is checked for its form only, two capital letters.
 */
const Request = z.object({
  country_code: z.string().regex(/^[A-Z]{2}$/, 'Choose a country.'),
  greeting: z.string().trim().max(200).default(''),
  notes: z.string().trim().max(5000).default(''),
});

export default defineArea({
  name: 'dialInNumbers',
  byRecord: true,
  seed: seedNumbers,
  // The first release had nine, and for long there were none that call a person.
  upgrade(old) {
    const numbers = old as DialInNumber[];
    // A list this short is replaced as a whole, with any changes made to it. A longer one is kept,
    // and at most gains the personal numbers.
    if (numbers.length < 100) return seedNumbers();
    const hasPersonal = numbers.some(isPersonal);
    return hasPersonal ? numbers : [...numbers, ...seedPersonalNumbers()];
  },
  start(service) {
    const { http, data, limits, mailbox } = service;
    numberOffers.of(service).add((company) => offeredTo(service, company));
    serveNumberLists(service);
    serveNumberChanges(service);
    serveRehoming(service);

    /** A company would like a number of its own: the reseller's people see to it. */
    http.post('/dial_in_number_requests', (request) => {
      const { account, company } = administration(service, request);
      const own = company ?? findCompany(service, account.organization_id);
      const { country_code, greeting, notes } = Request.parse(request.body);
      // The count is kept for the company, not the person, and comes after parsing, so a malformed
      // request doesn't use it up.
      limits.count(`numbers that company ${own.id} asks for`, 20, 3600);
      const wish = { ...account.person, company: own.name, greeting, notes };
      for (const to of data.accounts.filter((one) => isResellerAdmin(one) && !one.deleted_at)) {
        const words = wordsFor(service, to);
        // The country is named anew for each reader: `SE` becomes `Sweden (SE)` in an English
        // mail.
        const names = new Intl.DisplayNames(languageOf(service, to.language), { type: 'region' });
        const country = `${names.of(country_code)} (${country_code})`;
        mailbox.send({
          to: to.person.email,
          subject: words.numberFor(own.name),
          text: words.numberWish({ ...wish, country }),
        });
      }
      return {};
    });
  },
});
