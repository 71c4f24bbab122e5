import type { FastifyReply, FastifyRequest } from 'fastify';

/** One page of a list, as `page` and `per_page` of the query ask, with the paging headers. */
export function paged<Item>(
  request: FastifyRequest,
  reply: FastifyReply,
  items: readonly Item[],
  usual = 25,
) {
  const query = request.query as Record<string, string | undefined>;
  const number = (text: string | undefined, otherwise: number, most: number) =>
    Math.min(Math.max(Math.trunc(Number(text ?? otherwise)) || otherwise, 1), most);
  const size = number(query.per_page, usual, 500);
  const page = number(query.page, 1, Number.MAX_SAFE_INTEGER);
  reply.headers({ 'per-page': size, page, total: items.length });
  return items.slice((page - 1) * size, page * size);
}
