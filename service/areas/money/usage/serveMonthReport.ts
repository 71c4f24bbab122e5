import type { FastifyRequest } from 'fastify';
import { startOfDay } from '../../../ground/clocks';
import type { Service } from '../../../ground/service';
import { resellerAdministrator } from '../../people/accounts/rights';
import { answerRows, type Columns, wantedRows, zoneIn } from '../../people/console/lists';
import { type ExportColumns, serveCsvExport } from '../../people/csvExports/serveCsvExport';

/**
 * A report of what all companies together have used, month by month, with its file. Months are those of the bills; the
 * `date` of each is its first day, where its reader lives.
 */
export function serveMonthReport<R extends { id: string; month: string }>(
  service: Service,
  path: string,
  sums: () => Promise<R[]>,
  columns: Columns<R & { date: string }>,
  file: ExportColumns<R>,
): void {
  const { http, data } = service;
  async function rowsFor(request: FastifyRequest) {
    const zone = zoneIn(request);
    return (await sums()).map((row) => ({ ...row, date: startOfDay(`${row.month}-01`, zone)! }));
  }
  http.get(path, async (request, reply) => {
    resellerAdministrator(data, request.session);
    return answerRows(request, reply, await rowsFor(request), columns);
  });
  const wanted = (request: FastifyRequest) => {
    resellerAdministrator(data, request.session);
    return (async function* () {
      yield* wantedRows(request, await rowsFor(request), columns);
    })();
  };
  serveCsvExport(service, path, file, wanted, { isAboutAll: true });
}
