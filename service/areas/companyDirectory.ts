import { defineArea } from '../ground/area';
import { Refusal } from '../ground/Refusal';
import { importContacts, textOfFile } from './addressBook/importContacts';
import { readCsv } from './addressBook/readCsv';
import { phonesOf, type StoredContact } from './addressBook/StoredContact';
import { administeredCompany, administration } from './console/administration';

const TEMPLATE = `Name,Email,Mobile Phone,Business Phone
Ada Blom,ada.blom@example.com,+49 30 555010,
Front desk,,,+1 415 555 0112
`;

const keysOf = (contact: StoredContact) =>
  [contact.email?.toLowerCase(), ...phonesOf(contact)].filter(Boolean);

/** The people whom a company keeps for all its hosts. They come from a file; a later one adds others and mends these. */
export default defineArea({
  start(service) {
    const { http, tables, limits, transaction } = service;
    const { contacts } = tables;

    http.get('/csv_templates/directory.csv', { config: { page: true } }, (_, reply) =>
      reply
        .type('text/csv; charset=utf-8')
        .header('content-disposition', 'attachment; filename="directory.csv"')
        .send(TEMPLATE),
    );

    http.post('/organization_directory', async (request) => {
      // Before anything is read: the company is named by the form itself.
      administration(service, request);
      const { text, fields } = await textOfFile(request.parts(), 'uploaded_file');
      const company = administeredCompany(service, request, fields.organization_id);
      limits.count(`directories of company ${company.id}`, 20, 600);
      const kept = { account_id: null, organization_id: company.id };
      const before = contacts.find(kept);
      const answer = importContacts(service, kept, [], readCsv(text));
      if ('error' in answer) throw new Refusal(422, answer.error);
      // Whoever was there already keeps their place: groups and meetings know them by it.
      const known = new Map(before.flatMap((contact) => keysOf(contact).map((key) => [key, contact])));
      transaction(() => {
        for (const contact of answer) {
          const held = keysOf(contact)
            .map((key) => known.get(key))
            .find(Boolean);
          if (!held) continue;
          contacts.remove({ id: contact.id });
          contacts.put({ ...contact, id: held.id });
        }
      });
      return { count: answer.length };
    });
  },
});
