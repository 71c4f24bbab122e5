import type { IncomingMessage } from 'node:http';

/**
 * Whether a request or socket comes from a page of this service. Browsers always name the page's origin on
 * what could change something; whoever names none is no browser and carries nobody's cookies.
 */
export function isOwnOrigin(request: IncomingMessage) {
  const { origin, host } = request.headers;
  if (origin === undefined) return true;
  return URL.canParse(origin) && new URL(origin).host === host;
}

/** Whether the caller sits at this machine and asked for it by a name that only this machine has. */
export function isLocal(request: IncomingMessage) {
  const name = (request.headers.host ?? '').replace(/:\d+$/, '');
  const address = request.socket.remoteAddress ?? '';
  return (
    /^(localhost|.+\.localhost|127\.\d+\.\d+\.\d+|\[::1\])$/.test(name) &&
    /^(127\.|::1$|::ffff:127\.)/.test(address) &&
    request.headers['x-forwarded-for'] === undefined
  );
}
