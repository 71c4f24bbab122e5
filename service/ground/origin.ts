import type { IncomingMessage } from 'node:http';
import { isIPv6 } from 'node:net';

/**
 * Whether a request or socket comes from a page of this service. Browsers always name the page's origin on
 * what could change something; whoever names none is no browser and carries nobody's cookies.
 */
export function isOwnOrigin(request: IncomingMessage) {
  const { origin, host } = request.headers;
  if (origin === undefined) return true;
  return URL.canParse(origin) && new URL(origin).host === host;
}

const isLocalName = (name: string) => /^(localhost|.+\.localhost|127\.\d+\.\d+\.\d+|\[::1\])$/.test(name);
const nameOf = ({ headers }: IncomingMessage) => (headers.host ?? '').replace(/:\d+$/, '').toLowerCase();

/**
 * Whether the caller asked for this service by one of its names. A page elsewhere can have its own name lead to this
 * machine, and would then count as ours: a service that only this machine reaches knows its names.
 */
export function isOwnName(request: IncomingMessage, publicUrl = process.env.PUBLIC_URL) {
  const name = nameOf(request);
  const own = publicUrl ? new URL(publicUrl).hostname : 'localhost';
  return name === '' || isLocalName(name) || name === own || name.endsWith(`.${own}`);
}

const isThisMachine = (address: string) => /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/.test(address);

/**
 * Where an address is at home. With the newer ones each customer of a provider has a network of their own, with more
 * addresses than anybody could count: all of them are one caller, as a household behind one older address is.
 */
export function homeOf(address: string): string {
  // older ones can be written as a part of a newer one: "::ffff:203.0.113.7"
  if (!isIPv6(address) || address.includes('.')) return address;
  const [start = [], end = []] = address.split('::').map((half) => half.split(':').filter(Boolean));
  const zeros = Array<string>(8 - start.length - end.length).fill('0');
  const network = [...start, ...zeros, ...end].slice(0, 4);
  return `${network.map((part) => Number.parseInt(part, 16).toString(16)).join(':')}::`;
}

/**
 * The address that a request comes from. Behind a proxy on this machine it is the last one that the proxy names: what
 * stands before it the caller may have written.
 */
export function callerOf({ headers, socket }: Pick<IncomingMessage, 'headers' | 'socket'>): string {
  const { remoteAddress = '' } = socket;
  if (!isThisMachine(remoteAddress)) return homeOf(remoteAddress);
  const named = String(headers['x-forwarded-for'] ?? '').split(',');
  return homeOf(
    named.map((one) => one.trim()).findLast((one) => one && !isThisMachine(one)) ?? remoteAddress,
  );
}

/** Whether only programs of this machine reach a service that listens there. */
export const isLoopback = (host: string) => ['localhost', '127.0.0.1', '::1'].includes(host);

/**
 * Whether people come from elsewhere, straight or by a proxy. By a proxy all of them seem to sit at this machine, and
 * whatever a caller's headers say of it the caller may have written.
 */
export const isOpenToOthers = (host: string, publicUrl = process.env.PUBLIC_URL) =>
  !isLoopback(host) || Boolean(publicUrl);
