import type { FastifyRequest } from 'fastify';
import { onClock } from '../../../ground/clocks';
import { pagedTable } from '../../../ground/paged';
import type { Service } from '../../../ground/service';
import type { Row, Table, Where } from '../../../ground/Table';
import { administration } from '../../people/console/administration';
import { type Columns, selectionOf, zoneIn } from '../../people/console/lists';
import { type ExportColumns, serveCsvExport } from '../../people/csvExports/serveCsvExport';

type Field<R> = keyof R & string;

interface Report<R extends Row> {
  table: Table<R>;
  columns: Columns<R>;
  /** What belongs to a company. */
  organization: Field<R>;
  /** What only the reseller's people get to read. */
  forReseller?: readonly Field<R>[];
  /** Brings what people choose from into the form that the table keeps. */
  asked?: (query: Readonly<Record<string, unknown>>) => object;
  /** Widens or narrows what the filters say. */
  meant?: (conditions: Where<R>) => Where<R>;
  /** What stands in its file. */
  file: ExportColumns<R & { organization_name: string }>;
  /** The moments that stand there as the reader's clock shows them. */
  moments?: readonly Field<R>[];
  /** What is summed for the page's figures and its chart, or of which the highest counts, also for each day of a moment. */
  figures?: {
    dayOf?: Field<R>;
    by: readonly Field<R>[];
    sum: readonly Field<R>[];
    most?: readonly Field<R>[];
  };
}

/** The most records that are summed: the sums of more take too long. */
const MOST_SUMMED = 300_000;

/**
 * A list of the console with its file, and with the figures of everything that the filters leave:
 * "/charges", "/charges/export_csv" and "/charges/figures".
 */
export function serveReport<R extends Row>(
  service: Service,
  path: string,
  {
    table,
    columns,
    organization,
    forReseller = [],
    asked = (query) => query,
    meant = (conditions) => conditions,
    file,
    moments = [],
    figures,
  }: Report<R>,
): void {
  const { http, data } = service;
  /** The rows that are asked for, of those that may be seen, and how they are shown. */
  function wishOf(request: FastifyRequest) {
    const { company, isReseller } = administration(service, request);
    const query = asked(request.query as Readonly<Record<string, unknown>>);
    const { conditions, order } = selectionOf({ query }, columns);
    const hidden = isReseller ? {} : Object.fromEntries(forReseller.map((field) => [field, null]));
    const named = (row: R) => ({
      ...row,
      ...hidden,
      organization_name: data.organizations.find(({ id }) => id === row[organization])?.name ?? '',
    });
    const own = (company ? { [organization]: company.id } : {}) as Where<R>;
    return { where: { ...meant(conditions), ...own }, selection: order ? { order } : {}, named };
  }

  http.get(path, (request, reply) => {
    const { where, selection, named } = wishOf(request);
    return pagedTable(request, reply, table, where, selection).map(named);
  });

  const rowsOf = (request: FastifyRequest) => {
    const { where, selection, named } = wishOf(request);
    const zone = zoneIn(request);
    const timed = (row: R) => {
      const times = moments.map((field) => [field, row[field] && onClock(String(row[field]), zone)]);
      return { ...named(row), ...Object.fromEntries(times) };
    };
    return (function* () {
      for (const row of table.each(where, selection)) yield timed(row);
    })();
  };
  serveCsvExport(service, path, file, rowsOf, { tellsResellerMore: forReseller.length > 0 });

  if (figures)
    http.get(`${path}/figures`, (request) => {
      const { where } = wishOf(request);
      const { dayOf, ...sums } = figures;
      const days = dayOf && { of: dayOf, zone: zoneIn(request) };
      return table.count(where) > MOST_SUMMED ? [] : table.totals({ ...sums, ...(days && { days }) }, where);
    });
}

/** An amount as programs read it: 1234 cents are "12.34". */
export function decimal(value: number | null | undefined, currency: string, added = 0): string {
  if (value === null || value === undefined) return '';
  const form = new Intl.NumberFormat('en', { style: 'currency', currency: currency.toUpperCase() });
  const digits = form.resolvedOptions().maximumFractionDigits ?? 2;
  return (value / 10 ** digits).toFixed(digits + added);
}
