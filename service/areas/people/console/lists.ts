import type { FastifyReply, FastifyRequest } from 'fastify';
import { startOfDay } from '../../../ground/clocks';
import { isTimeZone } from '../../../ground/isTimeZone';
import { paged } from '../../../ground/paged';
import type { Row, Selection, Where } from '../../../ground/Table';

type Field<R> = keyof R & string;
/**
 * Which field of its rows a column of the client's table shows: `{ 'people[email]': 'email' }`. A text is found by any
 * part of it. Numbers, ids above all, are meant as a whole: `{ minutes: { whole: 'minutes' } }`.
 */
export type Columns<R> = Readonly<Record<string, Field<R> | { readonly whole: Field<R> }>>;

interface Wish<R> {
  readonly field: Field<R>;
  /** What the value must be. */
  readonly is?: string;
  /** What the value must contain. */
  readonly has?: string;
  /** The first moment, and the first one after the last, of the days that are asked for. */
  readonly from?: string;
  readonly below?: string;
}

/** The time zone in which a table shows its times, and means its days. Those that name none show them in GMT. */
export function zoneIn({ query }: Pick<FastifyRequest, 'query'>): string {
  const { time_zone } = Object(query) as Record<string, unknown>;
  return typeof time_zone === 'string' && isTimeZone(time_zone) ? time_zone : 'UTC';
}

/** "January 31, 2027 EST" is that day. Its zone isn't read: three letters name several, or none. */
const withoutZone = (text: unknown) => String(text ?? '').replace(/ \S+$/, '');

/** "people[email]" is one column's name, though a query nests it. */
const valueAt = (query: unknown, id: string) =>
  id
    .split(/[[\]]+/)
    .filter(Boolean)
    .reduce((held, key) => (Object(held) as Record<string, unknown>)[key], query);

const fieldOf = <R>(column: Columns<R>[string]) => (typeof column === 'string' ? column : column.whole);

/** The filters and the order that a table of the console asks for. What is no column counts for nothing. */
function wishesIn<R>({ query }: Pick<FastifyRequest, 'query'>, columns: Columns<R>) {
  const zone = zoneIn({ query });
  const filters = Object.entries(columns).flatMap(([id, column]): Wish<R>[] => {
    const field = fieldOf(column);
    const value = valueAt(query, id);
    if (typeof value === 'string') {
      const text = value.trim().toLowerCase();
      if (!text) return [];
      return [typeof column === 'string' ? { field, has: text } : { field, is: text }];
    }
    const { start_range, end_range } = Object(value) as Record<string, unknown>;
    const [from, below] = [
      startOfDay(withoutZone(start_range), zone),
      startOfDay(withoutZone(end_range), zone, 1),
    ];
    return from || below ? [{ field, ...(from && { from }), ...(below && { below }) }] : [];
  });
  const rules: unknown[] = Object.values(Object((query as Record<string, unknown>).sorted));
  const sorted = rules.flatMap((rule) => {
    const { id, desc } = Object(rule) as Record<string, unknown>;
    const column = Object.hasOwn(columns, String(id)) && columns[String(id)];
    return column ? [{ field: fieldOf(column), isDown: String(desc) === 'true' }] : [];
  });
  return { filters, sorted };
}

const words = new Intl.Collator('en', { numeric: true, sensitivity: 'base' });

function compare(a: unknown, b: unknown) {
  if (a == null || b == null) return Number(a != null) - Number(b != null);
  return typeof a === 'number' && typeof b === 'number' ? a - b : words.compare(String(a), String(b));
}

/** The rows that a table asks for, all pages of them: for its export too. */
export function wantedRows<R extends object>(
  request: Pick<FastifyRequest, 'query'>,
  rows: readonly R[],
  columns: Columns<R>,
): R[] {
  const { filters, sorted } = wishesIn(request, columns);
  const found = rows.filter((row) =>
    filters.every(({ field, is, has, from, below }) => {
      const value = row[field];
      if (is !== undefined) return String(value ?? '').toLowerCase() === is;
      if (has !== undefined)
        return String(value ?? '')
          .toLowerCase()
          .includes(has);
      return value != null && String(value) >= (from ?? '') && (!below || String(value) < below);
    }),
  );
  if (!sorted.length) return found;
  return found.sort((a, b) => {
    for (const { field, isDown } of sorted) {
      const order = compare(a[field], b[field]);
      if (order) return isDown ? -order : order;
    }
    return 0;
  });
}

/** One page of rows that lie in memory, as `useServerTable` asks for it. */
export const answerRows = <R extends object>(
  request: FastifyRequest,
  reply: FastifyReply,
  rows: readonly R[],
  columns: Columns<R>,
) => paged(request, reply, wantedRows(request, rows, columns));

/** The database tells numbers from texts. What is no number is found nowhere. */
const numberIn = (text: string) => (Number.isFinite(Number(text)) ? Number(text) : text);

/** What a table asks for, as the database's tables take it: for exports and sums. */
export function selectionOf<R extends Row>(request: Pick<FastifyRequest, 'query'>, columns: Columns<R>) {
  const { filters, sorted } = wishesIn(request, columns);
  const conditions = Object.fromEntries(
    filters.map(({ field, is, ...wish }) => [field, is === undefined ? wish : numberIn(is)]),
  ) as Where<R>;
  const order =
    sorted[0] && ((sorted[0].isDown ? `-${sorted[0].field}` : sorted[0].field) as Selection<R>['order']);
  return { conditions, order };
}
