import { lookup } from 'node:dns/promises';
import http, { type IncomingMessage } from 'node:http';
import https from 'node:https';
import ipaddr from 'ipaddr.js';
import { Refusal } from './Refusal';

/** Trackers of podcasts lead on to one another, often five or six in a row. */
const MOST_REDIRECTS = 10;
/** How long another server may keep silent. */
const SILENCE_MS = 30_000;

export interface Bounds {
  /** The most bytes that are read. */
  readonly most: number;
  readonly seconds: number;
  readonly signal?: AbortSignal;
}

const nowhere = () => new Refusal(422, 'Nothing was found at this address.');
const tooLarge = (most: number) =>
  new Refusal(422, `What lies at this address is larger than ${Math.floor(most / 1024 ** 2)} MB.`);

/** Whether anybody on the internet could ask there: no address of this machine, its network, or one's own provider. */
function isPublicAddress(address: string): boolean {
  const range = ipaddr.process(address).range();
  return range === 'unicast' || (range === 'loopback' && process.env.IMPORT_FROM_LOOPBACK === 'yes');
}

function webAddress(text: string): URL {
  const url = URL.canParse(text.trim()) ? new URL(text.trim()) : undefined;
  if (!url || !['http:', 'https:'].includes(url.protocol))
    throw new Refusal(422, 'This is no web address. One begins with "https://" or "http://".');
  return url;
}

/** Asks one server. The connection goes to the very addresses that were found public: a name may lead elsewhere a moment later. */
async function ask(url: URL, signal: AbortSignal): Promise<IncomingMessage> {
  const found = await lookup(url.hostname.replace(/^\[|\]$/g, ''), { all: true });
  signal.throwIfAborted();
  if (found.length === 0 || !found.every(({ address }) => isPublicAddress(address)))
    throw new Refusal(422, 'This address does not lead to the public internet.');
  return new Promise((resolve, reject) => {
    const request = (url.protocol === 'https:' ? https : http).get(
      url,
      {
        agent: false,
        signal,
        timeout: SILENCE_MS,
        headers: { 'user-agent': 'podcast-import/1.0', accept: '*/*', 'accept-encoding': 'identity' },
        lookup: (_, { all }, done) =>
          all ? done(null, found) : done(null, found[0]!.address, found[0]!.family),
      },
      resolve,
    );
    request.on('error', reject);
    request.on('timeout', () => request.destroy(new Error('The server keeps silent.')));
  });
}

async function follow(address: string, signal: AbortSignal): Promise<IncomingMessage> {
  let url = webAddress(address);
  for (let count = 0; count <= MOST_REDIRECTS; count++) {
    const answer = await ask(url, signal);
    const { statusCode: status = 0, headers } = answer;
    if (status === 200) return answer;
    answer.destroy();
    if (![301, 302, 303, 307, 308].includes(status) || !headers.location) {
      if (status === 404 || status === 410) throw nowhere();
      throw new Refusal(422, `The server at this address refuses to answer (${status}).`);
    }
    url = webAddress(URL.canParse(headers.location, url) ? new URL(headers.location, url).href : '');
  }
  throw nowhere();
}

/**
 * Reads what lies at an address that somebody has typed, or that a stranger's file names: on the public internet alone,
 * and no more than the bounds allow. What can't be had is a `Refusal` that people may read.
 */
export async function* readOutside(
  address: string,
  { most, seconds, signal }: Bounds,
): AsyncGenerator<Buffer, void> {
  const end = AbortSignal.any([AbortSignal.timeout(seconds * 1000), ...(signal ? [signal] : [])]);
  let length = 0;
  try {
    const answer = await follow(address, end);
    if (Number(answer.headers['content-length']) > most) {
      answer.destroy();
      throw tooLarge(most);
    }
    for await (const chunk of answer as AsyncIterable<Buffer>) {
      length += chunk.length;
      if (length > most) throw tooLarge(most);
      yield chunk;
    }
  } catch (error) {
    if (error instanceof Refusal) throw error;
    const { code } = error as { code?: string };
    throw code === 'ENOTFOUND' || code === 'ENODATA'
      ? nowhere()
      : new Refusal(422, 'The server at this address does not answer.');
  }
}
