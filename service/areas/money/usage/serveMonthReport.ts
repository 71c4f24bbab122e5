import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import { resellerAdministrator } from '../../people/accounts/rights';
import { answerRows, type Columns, wantedRows } from '../../people/console/lists';
import { type ExportColumns, serveCsvExport } from '../../people/csvExports/serveCsvExport';

/** At noon, so that it is the first of the month in every time zone. */
export const dateOf = (month: string) => `${month}-01T12:00:00.000Z`;

/** A report of what all companies together have used, month by month, with its file. */
export function serveMonthReport<R extends { id: string }>(
  service: Service,
  path: string,
  rows: () => Promise<R[]>,
  columns: Columns<R>,
  file: ExportColumns<R>,
): void {
  const { http, data } = service;
  http.get(path, async (request, reply) => {
    resellerAdministrator(data, request.session);
    return answerRows(request, reply, await rows(), columns);
  });
  const wanted = (request: FastifyRequest) => {
    resellerAdministrator(data, request.session);
    return (async function* () {
      yield* wantedRows(request, await rows(), columns);
    })();
  };
  serveCsvExport(service, path, file, wanted, { isAboutAll: true });
}
