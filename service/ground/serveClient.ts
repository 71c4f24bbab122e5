import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import fastifyStatic from '@fastify/static';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { frameAncestors } from './frameAncestors';
import { pageGlobals } from './pageGlobals';
import type { Service } from './service';
import { supportChat } from './supportChat';

declare module 'fastify' {
  interface FastifyContextConfig {
    /** A GET that people open in the browser itself: a page, a download, a redirect. */
    page?: boolean;
  }
}

/** Addresses with a page of their own; every other one belongs to the client's routes. */
const PAGES: [RegExp, string][] = [
  [/^\/(system\/(test|styles|messages)|loading)(\/|$)/, 'system.html'],
  [/^\/phone$/, 'phone.html'],
  [/^\/transcriber$/, 'transcriber.html'],
  [/^\/embedding$/, 'embedding.html'],
];

/** Where administrators press what counts: no other site's page lays itself over it. */
const CONSOLE = /^\/admin(\/|$)/i;

/** What the client needs to know of this deployment. */
const deployment = (chat: ReturnType<typeof supportChat>) => ({
  browserUpdateUrl: 'https://support.google.com/chrome/answer/95414',
  browserDownloadUrl: 'https://www.google.com/chrome/',
  ...(chat && { supportChat: { host: chat.host, scriptUrl: chat.scriptUrl, frameId: chat.frameId } }),
});

/** The page's globals, as a script of its own since the page admits none inside it. */
const config = (
  environment: string,
  globals: Readonly<Record<string, string>>,
  facts: ReturnType<typeof deployment>,
) => `Object.assign(window, ${JSON.stringify(globals)});
window.rails_env = '${environment}';
window.doc_host = location.origin;
window.video_host = '/video_config';
window.deployment = ${JSON.stringify(facts)};
`;

/**
 * What the page may load: its own origin, nothing inline; React Aria's few style rules carry the nonce. `guests`: the
 * origins of a support chat, which draws itself.
 */
const policy = (
  request: FastifyRequest,
  nonce: string,
  ancestors: readonly string[],
  guests: string,
  devServer?: string,
) =>
  Object.entries({
    'default-src': "'self'",
    'script-src': `'self' 'wasm-unsafe-eval'${devServer ? ` 'nonce-${nonce}'` : ''}${guests}`,
    'style-src': `'self' 'nonce-${nonce}'${guests}`,
    'img-src': `'self' data: blob:${guests}`,
    'media-src': "'self' blob: data: mediastream:",
    // Films that people link to; their player brings nothing into our page.
    'frame-src': `'self' https://www.youtube-nocookie.com${guests}`,
    'worker-src': "'self' blob:",
    'connect-src': `'self' blob: ws://${request.host} wss://${request.host}${devServer ? ` ${devServer.replace('http', 'ws')}` : ''}${guests}`,
    'object-src': "'none'",
    'base-uri': "'none'",
    'form-action': "'self'",
    'frame-ancestors': ["'self'", ...ancestors].join(' '),
  })
    .map(([name, value]) => `${name} ${value}`)
    .join('; ');

/**
 * Serves the built client. Client routes and requests share addresses ("/conf/…", "/summary/…"): what a person
 * opens in the browser asks for HTML and gets the start page, unless the request is marked as a page itself.
 */
export function serveClient(
  { http, sessions, cable }: Pick<Service, 'http' | 'sessions' | 'cable'>,
  dist: string,
  devServer?: string,
) {
  const chat = supportChat();
  const guests = chat ? ` ${new URL(chat.scriptUrl).origin} ${new URL(chat.host).origin}` : '';
  const wantsPage = ({ method, headers }: FastifyRequest) =>
    method === 'GET' && (headers.accept ?? '').includes('text/html');

  async function startPage(request: FastifyRequest, reply: FastifyReply) {
    const path = request.url.replace(/\?.*/, '');
    const file =
      PAGES.find(
        ([pattern, name]) => pattern.test(path) && (devServer || existsSync(join(dist, name))),
      )?.[1] ?? 'index.html';
    sessions.open(request, reply);
    const ancestors = CONSOLE.test(path)
      ? []
      : [...frameAncestors.of({ cable })].flatMap((tell) => tell(request.host));
    const nonce = devServer ? 'dev' : randomBytes(16).toString('base64');
    const html = devServer
      ? await (await fetch(`${devServer}/${file}`)).text()
      : readFileSync(join(dist, file), 'utf8');
    return reply
      .type('text/html')
      .header('cache-control', 'no-store')
      .header(
        'content-security-policy',
        policy(request, nonce, ancestors, CONSOLE.test(path) ? '' : guests, devServer),
      )
      .send(
        html
          .replace(
            '<meta name="csrf-token" content=""',
            `<meta name="csrf-token" content="${sessions.csrfToken(request.session)}"`,
          )
          .replace('<meta property="csp-nonce" nonce=""', `<meta property="csp-nonce" nonce="${nonce}"`)
          .replace(
            '<meta name="signed-in" content=""',
            `<meta name="signed-in" content="${request.session.accountId ? 'true' : ''}"`,
          ),
      );
  }

  http.addHook('onRequest', async (request, reply) => {
    if (!request.is404 && wantsPage(request) && !request.routeOptions.config.page)
      return startPage(request, reply);
  });
  http.get('/', { config: { page: true } }, startPage);
  http.get('/config.js', { config: { page: true, embedded: true } }, ({ host }, reply) =>
    reply
      .type('text/javascript')
      .header('cache-control', 'no-cache')
      .send(
        config(
          devServer ? 'development' : 'production',
          Object.assign({}, ...[...pageGlobals.of({ cable })].map((tell) => tell(host))),
          deployment(chat),
        ),
      ),
  );
  http.setNotFoundHandler(async (request, reply) => {
    if (wantsPage(request)) return startPage(request, reply);
    if (devServer && request.method === 'GET') {
      const answer = await fetch(devServer + request.url, {
        headers: { accept: request.headers.accept ?? '*/*' },
      });
      return reply
        .status(answer.status)
        .type(answer.headers.get('content-type') ?? 'text/plain')
        .header('cache-control', 'no-cache')
        .send(Buffer.from(await answer.arrayBuffer()));
    }
    return reply.status(404).send({ error: 'Not found' });
  });
  if (!devServer)
    http.register(fastifyStatic, {
      root: dist,
      index: false,
      decorateReply: false,
      cacheControl: false,
      preCompressed: true,
      dotfiles: 'ignore',
      setHeaders(response, path) {
        const hashed = path.startsWith(join(dist, 'assets'));
        // A cache between us and people must not give one browser's packing to another.
        response.setHeader('vary', 'accept-encoding');
        response.setHeader('cache-control', hashed ? 'public, max-age=31536000, immutable' : 'no-cache');
      },
    });
}
