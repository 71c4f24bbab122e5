import { createWriteStream } from 'node:fs';
import { rename, rm } from 'node:fs/promises';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { exportAddress } from '../../../../src/core/requests/exportAddress';
import { plainLine } from '../../../../src/core/validation';
import { CSV_START, csvLines } from '../../../ground/csv';
import type { Service } from '../../../ground/service';
import { administration } from '../console/administration';

export interface CsvExportRecord {
  id: number;
  /** None where it is about all companies: then only the reseller's people get it. */
  organization_id: number | null;
  /** Holds what the company's own administrators don't get to read. */
  for_reseller?: boolean;
  file_name: string;
  created_at: string;
  generated_by: string;
  status: 'pending' | 'completed' | 'failed';
  storage_key: string;
}

/** The columns of the file: what stands above them, and how a row fills them. */
export type ExportColumns<R> = Readonly<Record<string, (row: R) => unknown>>;

const Wish = z.object({ file_name: z.string().trim().max(200).default('') });
const AT_ONCE = 500;

/**
 * Lets administrators have a list as a file for spreadsheets: a POST to "/hosts_list/export_csv" with the filters of
 * the list in its address. `rowsOf` looks at them and at who asks, then gives the rows one after another; the file is
 * written in the background, and never held as a whole. The administrators of the company that `administration` finds
 * in the request can have it too: the rows are to be that company's, or the file `isAboutAll` of them. Where the
 * reseller's people read more in the list than they do, `tellsResellerMore` keeps such files from them.
 *
 *   serveCsvExport(service, '/charges', { 'Charge ID': ({ id }) => id }, (request) => charges.each(whereOf(request)));
 */
export function serveCsvExport<R>(
  service: Service,
  path: string,
  columns: ExportColumns<R>,
  rowsOf: (request: FastifyRequest) => Iterable<R> | AsyncIterable<R>,
  { isAboutAll = false, tellsResellerMore = false } = {},
): void {
  const { http, tables, files, newId } = service;
  http.post(exportAddress(path), (request) => {
    const { account, company: named, isReseller } = administration(service, request);
    const company = isAboutAll ? undefined : named;
    const rows = rowsOf(request);
    const storage_key = files.newKey('export.csv');
    const record = tables.csvExports.put({
      id: newId(),
      organization_id: company?.id ?? null,
      for_reseller: isReseller && tellsResellerMore,
      file_name: plainLine(Wish.parse(request.body ?? {}).file_name).replace(/\.csv$/i, '') || 'Export',
      created_at: new Date().toISOString(),
      generated_by: account.person.email,
      status: 'pending',
      storage_key,
    });
    void write(files.path(storage_key), columns, rows).then(
      // whoever deleted it meanwhile wants the file gone too
      () =>
        tables.csvExports.change(record.id, { status: 'completed' }) ? undefined : files.delete(storage_key),
      (error) => {
        console.error(`${path}/export_csv:`, error);
        tables.csvExports.change(record.id, { status: 'failed' });
      },
    );
    return { id: record.id, status: record.status };
  });
}

async function write<R>(
  path: string,
  columns: ExportColumns<R>,
  rows: Iterable<R> | AsyncIterable<R>,
): Promise<void> {
  const part = `${path}.part`;
  async function* lines() {
    yield CSV_START + csvLines([Object.keys(columns)]);
    let some: string[][] = [];
    for await (const row of rows) {
      some.push(Object.values(columns).map((read) => String(read(row) ?? '')));
      if (some.length < AT_ONCE) continue;
      yield csvLines(some);
      some = [];
      // Others are answered between two pieces.
      await new Promise(setImmediate);
    }
    yield csvLines(some);
  }
  try {
    await pipeline(Readable.from(lines()), createWriteStream(part));
    await rename(part, path);
  } catch (error) {
    await rm(part, { force: true });
    throw error;
  }
}
