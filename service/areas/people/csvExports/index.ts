/*
 * Lists, hands out and deletes the CSV files that serveCsvExport records and writes in the
 * background. The two share the csvExports table, whose status tells how far a file has got. At
 * the start, records still pending are marked as failed, since their writing ended with the
 * earlier process. Download and deletion both go through find, which decides who gets at a record.
 */
import type { FastifyRequest } from 'fastify';
import { defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import { administration } from '../console/administration';
import type { CsvExportRecord } from './serveCsvExport';

declare module '../../../ground/area' {
  interface Tables {
    csvExports: CsvExportRecord;
  }
}

type ById = { Params: { id: string } };

/** The files that administrators had made of the console's lists. */
export default defineArea({
  tables: {
    csvExports: { by: ['organization_id'] },
  },
  start(service) {
    const { http, files, tables } = service;

    // What was being written when the service ended is never finished.
    for (const broken of tables.csvExports.find({ status: 'pending' }))
      tables.csvExports.put({ ...broken, status: 'failed' });

    const document = ({ id, file_name, created_at, generated_by, status }: CsvExportRecord) => ({
      id,
      file_name,
      created_at,
      generated_by,
      status,
    });

    // A reseller's administrator who names no company gets the files with organization_id null,
    // those about all companies, and not every company's files.
    http.get('/csv_exports', (request) => {
      const { company, isReseller } = administration(service, request);
      return tables.csvExports
        .find({ organization_id: company?.id ?? null }, { order: '-id' })
        .filter(({ for_reseller }) => isReseller || !for_reseller)
        .map(document);
    });

    function find(request: FastifyRequest<ById>): CsvExportRecord {
      const found = tables.csvExports.get(Number(request.params.id));
      // The record is looked up first, so that the rights are checked against its own company and
      // not against one named in the request. An unknown id, or a file about all companies, passes
      // undefined, and the request's own naming applies.
      const { isReseller, company } = administration(service, request, found?.organization_id ?? undefined);
      if (!found || (!isReseller && (found.for_reseller || company?.id !== found.organization_id)))
        throw new Refusal(404, 'There is no such file.');
      return found;
    }

    http.get<ById>('/export_csv/download/:id', { config: { page: true } }, (request, reply) => {
      const { status, storage_key, file_name } = find(request);
      if (status !== 'completed') throw new Refusal(404, 'This file is not ready.');
      return reply.redirect(files.address(storage_key, `${file_name}.csv`));
    });

    http.delete<ById>('/csv_exports/:id', async (request) => {
      const found = find(request);
      // The record goes before the file: a write still under way then finds no record to complete
      // and deletes its file itself.
      tables.csvExports.remove({ id: found.id });
      await files.delete(found.storage_key);
      return document(found);
    });
  },
});
