import { defineArea } from '../../ground/area';
import { administeredCompany, administration } from '../people/console/administration';
import { fileOfForm } from '../people/imports/fileOfForm';
import { refuseLines } from '../people/imports/refuseLines';
import { TEMPLATES } from '../people/imports/templates';
import { contactsInFile, importContacts } from './addressBook/importContacts';
import { keysOf } from './addressBook/StoredContact';

/** The people whom a company keeps for all its hosts. They come from a file; a later one adds others and mends these. */
export default defineArea({
  start(service) {
    const { http, tables, limits, transaction } = service;
    const { contacts } = tables;

    for (const [name, text] of Object.entries(TEMPLATES))
      http.get(`/csv_templates/${name}.csv`, { config: { page: true } }, (_, reply) =>
        reply
          .type('text/csv; charset=utf-8')
          .header('content-disposition', `attachment; filename="${name}.csv"`)
          .send(text),
      );

    http.post('/organization_directory', async (request) => {
      // Before anything is read: the company is named by the form itself.
      const { account } = administration(service, request);
      const { bytes, fields } = await fileOfForm(request.parts(), 'uploaded_file');
      const company = administeredCompany(service, request, fields.organization_id);
      limits.count(`directories of company ${company.id}`, 20, 600);
      const kept = { account_id: null, organization_id: company.id };
      const found = await contactsInFile(service, account, bytes, 'csv');
      refuseLines(found.faults);
      const before = contacts.find(kept);
      const added = importContacts(service, kept, [], found.contacts);
      // Whoever was there already keeps their place: groups and meetings know them by it.
      const known = new Map(before.flatMap((contact) => keysOf(contact).map((key) => [key, contact])));
      transaction(() => {
        for (const contact of added) {
          const held = keysOf(contact)
            .map((key) => known.get(key))
            .find(Boolean);
          if (!held) continue;
          contacts.remove({ id: contact.id });
          // What the new file doesn't say is as it was.
          const said = Object.entries(contact).filter(([, value]) => value !== null);
          contacts.put({ ...held, ...Object.fromEntries(said), id: held.id });
        }
      });
      return { count: added.length };
    });
  },
});
