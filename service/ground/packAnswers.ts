import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { FastifyInstance } from 'fastify';

const brotli = promisify(brotliCompress);
const zip = promisify(gzip);

/** What fits into one packet arrives no sooner when it is smaller. */
const ONE_PACKET = 1400;

/**
 * Whoever can write something into an answer, and sees from the line how long it is, finds out by trying what else
 * stands there: the more alike the two, the shorter it gets.
 */
const SECRET = /(token|secret|password)("\s*:\s*"|=)\w/i;

/**
 * Packs the texts that pages ask for. Files are streams, and packed already where that helps. What other sites may open
 * in somebody's browser, as often as they like, goes as it is.
 */
export function packAnswers(http: FastifyInstance) {
  http.addHook('onSend', async ({ method, headers, routeOptions }, reply, payload) => {
    if (typeof payload !== 'string' || payload.length < ONE_PACKET || method === 'HEAD') return payload;
    if (routeOptions.config.page || reply.hasHeader('content-encoding')) return payload;
    if (String(reply.getHeader('content-type')).startsWith('text/html') || SECRET.test(payload))
      return payload;
    // A cache between us and people must not give one browser's packing to another.
    reply.header('vary', 'accept-encoding');
    const packing = /\b(br|gzip)\b(?!\s*;\s*q=0(\.0*)?\s*(,|$))/g;
    const accepted = String(headers['accept-encoding'] ?? '').match(packing) ?? [];
    const name = ['br', 'gzip'].find((one) => accepted.some((packed) => packed.startsWith(one)));
    if (!name) return payload;
    reply.header('content-encoding', name).removeHeader('content-length');
    return name === 'br'
      ? brotli(payload, { params: { [constants.BROTLI_PARAM_QUALITY]: 4 } })
      : zip(payload);
  });
}
