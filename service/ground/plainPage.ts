import { randomBytes } from 'node:crypto';
import type { FastifyReply } from 'fastify';

export const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * A page outside the client: one thing to read or to fill in. `body` is markup; escape what others wrote. `isFramed`: our
 * own pages show it inside themselves.
 */
export function plainPage(
  reply: FastifyReply,
  title: string,
  body: string,
  { isFramed = false, language = 'en' } = {},
) {
  const nonce = randomBytes(16).toString('base64');
  return reply
    .type('text/html')
    .header('cache-control', 'no-store')
    .header(
      'content-security-policy',
      `default-src 'none'; style-src 'nonce-${nonce}'; form-action 'self'; frame-ancestors ${isFramed ? "'self'" : "'none'"}; base-uri 'none'`,
    )
    .send(`<!doctype html>
<html lang="${language}">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${escaped(title)}</title>
    <style nonce="${nonce}">
      :root { color-scheme: light dark; font: 1rem/1.5 system-ui, sans-serif; }
      body { max-width: 22rem; margin: 15vh auto 0; padding: 0 1.5rem; }
      h1 { font-size: 1.5rem; line-height: 1.25; }
      label { display: block; margin: 1rem 0; }
      input, button { box-sizing: border-box; width: 100%; padding: 0.7rem 0.8rem; font: inherit; border-radius: 0.5rem; }
      input { margin-top: 0.25rem; border: 1px solid #8889; background: Canvas; }
      button { border: 0; background: CanvasText; color: Canvas; font-weight: 600; }
      [role='alert'] { color: light-dark(#b3261e, #f2b8b5); }
      a { color: inherit; }
      th { padding: 0.25rem 1.5rem 0.25rem 0; font-weight: normal; text-align: left; }
    </style>
  </head>
  <body>
    <h1>${escaped(title)}</h1>
${body}
  </body>
</html>
`);
}
