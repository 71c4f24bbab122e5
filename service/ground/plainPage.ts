/*
 * Sends a small, complete HTML page through the reply, with its style inside it and a content
 * policy that admits that style and, where one is given, a single script. The title comes in as
 * plain text and is escaped here, while the body goes in as it is, so `escaped` is exported for
 * whoever builds one. One random value per call ties the header to the tags it allows.
 */
import { randomBytes } from 'node:crypto';
import type { FastifyReply } from 'fastify';

/**
 * Goes over the text once, so an ampersand that it writes itself isn't replaced again: `a<b`
 * becomes `a&#60;b`. Both kinds of quotes are covered, so the result can also stand in a quoted
 * attribute.
 */
export const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * A page outside the client: one thing to read or to fill in. `body` is markup; escape what others wrote. `isFramed`: our
 * own pages show it inside themselves. `script`: what only the reader's browser knows, written by ourselves alone.
 */
export function plainPage(
  reply: FastifyReply,
  title: string,
  body: string,
  { isFramed = false, language = 'en', script = '' } = {},
) {
  const nonce = randomBytes(16).toString('base64');
  // Without a script both `&&` yield an empty string: no `script-src` is written, `default-src
  // 'none'` then forbids scripts, and no script tag is sent. A style or script inside `body` lacks
  // the nonce, so browsers ignore it.
  return reply
    .type('text/html')
    .header('cache-control', 'no-store')
    .header(
      'content-security-policy',
      `default-src 'none'; style-src 'nonce-${nonce}'; ${script && `script-src 'nonce-${nonce}'; `}form-action 'self'; frame-ancestors ${isFramed ? "'self'" : "'none'"}; base-uri 'none'`,
    )
    .send(`<!doctype html>
<html lang="${language}">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${escaped(title)}</title>
    <style nonce="${nonce}">
      :root {
        --ground: light-dark(#fdfdfc, #121110); --ink: light-dark(#1b1a17, #f2f1ee);
        --quiet: light-dark(#605e59, #b0aea8); --edge: light-dark(#8f8d88, #7a7873);
        color-scheme: light dark; color: var(--ink); background: var(--ground);
        font: 1rem/1.5 'Hanken Grotesk', system-ui, sans-serif;
      }
      body { max-width: 24rem; margin: 15vh auto 0; padding: 0 1.5rem; overflow-wrap: anywhere; }
      h1 { font-size: 2rem; font-weight: 500; line-height: 1.15; letter-spacing: -0.02em; text-wrap: balance; }
      p { white-space: pre-line; }
      label { display: block; margin: 1rem 0; }
      form > p { margin: 0.5rem 0; }
      input, button { box-sizing: border-box; width: 100%; padding: 0.7rem 0.8rem; font: inherit; border-radius: 6px; }
      input { margin-top: 0.25rem; border: 1px solid var(--edge); background: none; }
      button { border: 1px solid var(--ink); background: var(--ink); color: var(--ground); font-weight: 600; cursor: pointer; }
      button.other { border-color: var(--edge); background: none; color: inherit; }
      [role='alert'] { color: light-dark(#b3261e, #f2b8b5); }
      a { color: inherit; }
      ul { padding: 0; border-top: 1px solid light-dark(#e3e2df, #35332e); list-style: none; }
      ul > li { border-bottom: 1px solid light-dark(#e3e2df, #35332e); }
      ul > li > a { display: block; padding: 0.75rem 0; }
      ol { padding-left: 1.25rem; }
      th { padding: 0.25rem 1.5rem 0.25rem 0; font-weight: normal; text-align: left; color: var(--quiet); }
    </style>
  </head>
  <body>
    <main>
      <h1>${escaped(title)}</h1>
${body}
    </main>
${script && `    <script nonce="${nonce}">${script}</script>`}
  </body>
</html>
`);
}
