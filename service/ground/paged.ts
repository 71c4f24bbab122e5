import type { FastifyReply, FastifyRequest } from 'fastify';
import type { Row, Selection, Table, Where } from './Table';

/** One page of a list, as `page` and `per_page` of the query ask, with the paging headers. */
export function paged<Item>(
  request: FastifyRequest,
  reply: FastifyReply,
  items: readonly Item[],
  usual = 25,
) {
  const { offset, limit } = pageAsked(request, reply, items.length, usual);
  return items.slice(offset, offset + limit);
}

/** The same for the records of a table: reads no more of them than it answers. */
export function pagedTable<R extends Row>(
  request: FastifyRequest,
  reply: FastifyReply,
  table: Table<R>,
  where: Where<R>,
  selection: Pick<Selection<R>, 'search' | 'any' | 'order'> = {},
  usual = 25,
) {
  const page = pageAsked(request, reply, table.count(where, selection), usual);
  return table.find(where, { ...selection, ...page });
}

function pageAsked(request: FastifyRequest, reply: FastifyReply, total: number, usual: number) {
  const query = request.query as Record<string, string | undefined>;
  const number = (text: string | undefined, otherwise: number, most: number) =>
    Math.min(Math.max(Math.trunc(Number(text ?? otherwise)) || otherwise, 1), most);
  const size = number(query.per_page, usual, 500);
  const page = number(query.page, 1, Number.MAX_SAFE_INTEGER);
  reply.headers({ 'per-page': size, page, total });
  return { limit: size, offset: (page - 1) * size };
}
