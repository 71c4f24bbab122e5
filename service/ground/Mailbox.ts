import { randomBytes, randomUUID } from 'node:crypto';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Files } from './Files';
import { linked } from './linked';
import { keepAsFile } from './mailFile';
import { escaped } from './plainPage';
import { Refusal } from './Refusal';

declare module './area' {
  interface Data {
    mails: Mail[];
  }
}

export interface Mail {
  id: number;
  to: string;
  subject: string;
  /** Plain text; addresses in it become links. */
  text: string;
  /** The same as markup, for mail programs that show it: `letterOf` (`areas/people/organizations`) writes it. */
  html?: string;
  /** The picture in it that it calls "cid:logo": the key of a file. */
  logo?: string | null;
  /** What is attached: plain text too, such as an entry for a calendar. */
  files?: { id: string; name: string; type: string; content: string }[];
  sentAt: number;
}

type NewMail = Omit<Mail, 'id' | 'sentAt' | 'files'> & {
  files?: Omit<NonNullable<Mail['files']>[number], 'id'>[];
};

const MOST_MAILS = 200;

/**
 * A mailbox that sends nothing, but shows all mails at "/mailbox", newest first. Where others reach the service there is
 * no such page, since its mails open accounts: they are files in a folder then, for whoever runs it.
 */
export class Mailbox {
  private readonly mails: Mail[];
  private readonly files: Files;
  private readonly folder: string | undefined;

  constructor(mails: Mail[], http: FastifyInstance, files: Files, folder?: string) {
    this.mails = mails.sort((a, b) => b.id - a.id);
    this.files = files;
    this.folder = folder;
    if (folder === undefined) this.serve(http);
  }

  private serve(http: FastifyInstance) {
    // Somebody may have put a proxy before the service and not said so. Most leave their mark.
    const checkWay = async ({ headers }: FastifyRequest) => {
      if (headers['x-forwarded-for'] ?? headers.forwarded ?? headers.via)
        throw new Refusal(404, 'There is no such page.');
    };
    http.get<{ Params: { id: string } }>(
      '/mailbox/files/:id',
      { config: { page: true }, onRequest: checkWay },
      (request, reply) => {
        const file = this.mails.flatMap(({ files = [] }) => files).find(({ id }) => id === request.params.id);
        if (!file) throw new Refusal(404, 'This mail is gone.');
        reply
          .type(file.type)
          .header('content-disposition', `attachment; filename="${file.name}"`)
          .send(file.content);
      },
    );
    http.get('/mailbox', { config: { page: true }, onRequest: checkWay }, (_, reply) => {
      const nonce = randomBytes(16).toString('base64');
      reply
        .type('text/html')
        .header(
          'content-security-policy',
          // mail programs read no style sheets: letters carry theirs at each element
          `default-src 'none'; style-src 'nonce-${nonce}'; style-src-attr 'unsafe-inline'; img-src 'self'; frame-ancestors 'none'`,
        )
        .send(page(this.mails, nonce, (key) => this.files.address(key)));
    });
  }

  send({ files, ...mail }: NewMail) {
    const sent: Mail = {
      id: (this.mails[0]?.id ?? 0) + 1,
      ...mail,
      ...(files && { files: files.map((file) => ({ id: randomUUID(), ...file })) }),
      sentAt: Date.now(),
    };
    this.mails.unshift(sent);
    this.mails.length = Math.min(this.mails.length, MOST_MAILS);
    if (this.folder !== undefined) keepAsFile(this.folder, sent, MOST_MAILS, this.files);
  }

  /** The newest mail to somebody, for tests. */
  latest(to: string) {
    return this.mails.find((mail) => mail.to === to);
  }
}

const page = (mails: Mail[], nonce: string, addressOf: (key: string) => string) => `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Mailbox</title>
    <style nonce="${nonce}">
      body { max-width: 44rem; margin: 2rem auto; padding: 0 1rem; font: 1rem/1.5 system-ui; color-scheme: light dark; overflow-wrap: anywhere; }
      article { margin: 1.5rem 0; padding: 1rem 1.25rem; border: 1px solid #8886; border-radius: 0.75rem; }
      h2 { margin: 0; font-size: 1.1rem; }
      .letter { margin: 1rem 0; border-radius: 0.5rem; overflow: hidden; }
      pre { margin: 0; font: inherit; white-space: pre-wrap; }
    </style>
  </head>
  <body>
    <h1>Mailbox</h1>
    <p>Mails that the service would have sent. Load the page again for newer ones.</p>
${mails
  .map(
    ({ to, subject, text, html, logo, files = [], sentAt }) => `    <article>
      <h2>${escaped(subject)}</h2>
      <p>To ${escaped(to)}, <time>${new Date(sentAt).toLocaleString('en-GB')}</time></p>
${
  html
    ? `      <div class="letter">${html.replace('cid:logo', () => (logo ? escaped(addressOf(logo)) : ''))}</div>
      <details><summary>The same as plain text</summary><pre>${linked(text)}</pre></details>`
    : `      <pre>${linked(text)}</pre>`
}
${files.map(({ id, name }) => `      <p><a href="/mailbox/files/${id}">${escaped(name)}</a></p>\n`).join('')}    </article>`,
  )
  .join('\n')}
  </body>
</html>
`;
