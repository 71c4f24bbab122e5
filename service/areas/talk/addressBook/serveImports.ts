import { Paths } from '../../../../src/core/constants/paths';
import type { Service } from '../../../ground/service';
import { signedIn } from '../../people/accounts/rights';
import { readCsv } from '../../people/imports/readCsv';
import { readVcards } from '../../people/imports/readVcards';
import { textOfFile } from '../../people/imports/textOfFile';
import { contactDocuments, contactsOf } from './contactsOf';
import { importContacts } from './importContacts';

/** Contacts that people bring from elsewhere. */
export function serveImports(service: Service): void {
  const { http, data, limits } = service;

  for (const [path, field, read] of [
    ['csv_file_upload', 'csv_file', readCsv],
    ['vcard_file_upload', 'vcard', readVcards],
  ] as const)
    http.post(`/address_book/${path}`, async (request) => {
      const account = signedIn(data, request.session);
      limits.count(`imported files of ${account.id}`, 20, 600);
      const found = read((await textOfFile(request.parts(), field)).text);
      const answer = importContacts(
        service,
        { account_id: account.id },
        contactsOf(service, account),
        found,
        account.country,
      );
      return 'error' in answer ? answer : contactDocuments(service, answer);
    });

  // No outside address book is connected: people read it where they came from.
  for (const provider of ['outlook', 'gmail'])
    http.get(`/contacts/${provider}`, { config: { page: true } }, (_, reply) =>
      reply.redirect(`${Paths.ADDRESS_BOOK}/contacts/import?import_failed=not_connected`),
    );
}
