import type { FastifyRequest } from 'fastify';
import type { Service } from '../../ground/service';
import type { Row, Selection, Table, Where } from '../../ground/Table';
import { administration } from '../console/administration';
import { answerTable, type Columns, selectionOf } from '../console/lists';
import { type ExportColumns, serveCsvExport } from '../csvExports/serveCsvExport';

type Field<R> = keyof R & string;

interface Report<R extends Row> {
  table: Table<R>;
  columns: Columns<R>;
  /** What belongs to a company. */
  organization: Field<R>;
  /** What stands in its file. */
  file: ExportColumns<R & { organization_name: string }>;
  /** What is summed for the page's figures and its chart, or of which the highest counts, for each day. */
  figures?: { by: readonly Field<R>[]; sum: readonly Field<R>[]; most?: readonly Field<R>[] };
}

/** Of more records than this nobody waits for the sums. */
const MOST_SUMMED = 300_000;

/**
 * A list of the console with its file, and with the figures of everything that the filters leave:
 * "/charges", "/charges/export_csv" and "/charges/figures".
 */
export function serveReport<R extends Row>(
  service: Service,
  path: string,
  { table, columns, organization, file, figures }: Report<R>,
): void {
  const { http, data } = service;
  const whereOf = (request: FastifyRequest) => {
    const { company } = administration(service, request);
    return (company ? { [organization]: company.id } : {}) as Where<R>;
  };
  const named = (row: R) => ({
    ...row,
    organization_name: data.organizations.find(({ id }) => id === row[organization])?.name ?? '',
  });

  http.get(path, (request, reply) =>
    answerTable(request, reply, table, whereOf(request), columns).map(named),
  );

  function* rows(where: Where<R>, selection: Selection<R>) {
    for (const row of table.each(where, selection)) yield named(row);
  }
  serveCsvExport(service, path, file, (request) => {
    const { conditions, order } = selectionOf(request, columns);
    return rows({ ...conditions, ...whereOf(request) }, order ? { order } : {});
  });

  if (figures)
    http.get(`${path}/figures`, (request) => {
      const where = { ...selectionOf(request, columns).conditions, ...whereOf(request) };
      return table.count(where) > MOST_SUMMED ? [] : table.totals(figures, where);
    });
}

/** An amount as programs read it: 1234 cents are "12.34". */
export function decimal(value: number | null | undefined, currency: string, added = 0): string {
  if (value === null || value === undefined) return '';
  const form = new Intl.NumberFormat('en', { style: 'currency', currency: currency.toUpperCase() });
  const digits = form.resolvedOptions().maximumFractionDigits ?? 2;
  return (value / 10 ** digits).toFixed(digits + added);
}
