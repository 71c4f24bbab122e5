/*
 * Takes an uploaded CSV or vCard file into the account's address book. The file is read and
 * checked first, then its good contacts are imported against those already known. The answer holds
 * the added ones and the lines left out, worded in the asker's language. The two uploads differ
 * only in path, form field and reader.
 */
import { Paths } from '../../../../src/core/constants/paths';
import type { MessageId } from '../../../../src/locales';
import type { Service } from '../../../ground/service';
import { languageAsked, refusalIn } from '../../../refusals';
import { signedIn } from '../../people/accounts/rights';
import { fileOfForm } from '../../people/imports/fileOfForm';
import { tellLines } from '../../people/imports/refuseLines';
import { contactDocuments, contactsOf } from './contactsOf';
import { contactsInFile, importContacts } from './importContacts';

/** Contacts that people bring from elsewhere. */
export function serveImports(service: Service): void {
  const { http, data, limits } = service;

  for (const [path, field, kind] of [
    ['csv_file_upload', 'csv_file', 'csv'],
    ['vcard_file_upload', 'vcard', 'vcard'],
  ] as const)
    http.post(`/address_book/${path}`, async (request) => {
      const account = signedIn(data, request.session);
      // Counted before the upload is read, so a refused request costs no parsing.
      limits.count(`imported files of ${account.id}`, 20, 600);
      const { bytes } = await fileOfForm(request.parts(), field);
      const { contacts, faults, hasWrongPhone } = await contactsInFile(service, account, bytes, kind);
      // Looked up after the last await, so no other request can change the address book between
      // this and the import.
      const known = contactsOf(service, account);
      const added = importContacts(service, { account_id: account.id }, known, contacts);
      // Only when nothing at all was added; otherwise wrong numbers are told among `left_out`.
      if (!added.length && hasWrongPhone)
        return { error: 'address_book.error.invalid_phone_numbers' satisfies MessageId };
      const language = languageAsked(data, request);
      return {
        contacts: contactDocuments(service, account, added),
        left_out: tellLines(faults).map((line) => refusalIn(data, language, line)),
      };
    });

  // No outside address book is connected: people read it where they came from.
  for (const provider of ['outlook', 'gmail'])
    http.get(`/contacts/${provider}`, { config: { page: true } }, (_, reply) =>
      reply.redirect(`${Paths.ADDRESS_BOOK}/contacts/import?import_failed=not_connected`),
    );
}
