import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import mime from 'mime';
import type { Files } from './Files';
import type { Mail } from './Mailbox';

const lines = (bytes: string | Buffer) =>
  Buffer.from(bytes as string)
    .toString('base64')
    .replace(/.{76}/g, '$&\r\n');
const word = (text: string) => `=?utf-8?B?${Buffer.from(text).toString('base64')}?=`;
const part = (type: string, content: string | Buffer, more = '') =>
  `Content-Type: ${type}\r\n${more}Content-Transfer-Encoding: base64\r\n\r\n${lines(content)}\r\n`;
const together = (kind: 'mixed' | 'alternative' | 'related', parts: readonly string[]) =>
  `Content-Type: multipart/${kind}; boundary="${kind}"\r\n\r\n${parts
    .map((one) => `--${kind}\r\n${one}`)
    .join('')}--${kind}--\r\n`;

const document = (html: string) => `<!doctype html>
<html>
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <meta name="color-scheme" content="light" />
  </head>
  <body style="margin: 0">${html}</body>
</html>
`;

/** What a mail says: as markup with its picture, and as plain text for programs that show no other. */
function content({ text, html, logo: key }: Mail, logo: Buffer | undefined): string {
  const plain = part('text/plain; charset=utf-8', text);
  if (!html) return plain;
  const markup = part('text/html; charset=utf-8', document(html));
  return together('alternative', [
    plain,
    key && logo
      ? together('related', [markup, part(mime.getType(key) ?? '', logo, 'Content-ID: <logo>\r\n')])
      : markup,
  ]);
}

/** A mail as mail programs open it. What people wrote is encoded: none of it becomes a header of its own. */
export const mailFile = (mail: Mail, logo?: Buffer) =>
  [
    `To: ${mail.to.replace(/\s+/g, ' ')}`,
    `Subject: ${word(mail.subject)}`,
    `Date: ${new Date(mail.sentAt).toUTCString()}`,
    'MIME-Version: 1.0',
    together('mixed', [
      content(mail, logo),
      ...(mail.files ?? []).map(({ name, type, content }) =>
        part(type, content, `Content-Disposition: attachment; filename="${name}"\r\n`),
      ),
    ]),
  ].join('\r\n');

/** Writes a mail into the folder, and takes away the one that is too many. Its owner alone reads them. */
export function keepAsFile(folder: string, mail: Mail, most: number, files: Files): void {
  const path = (id: number) => join(folder, `${id}.eml`);
  try {
    const logo = mail.logo ? readFileSync(files.path(mail.logo)) : undefined;
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    writeFileSync(path(mail.id), mailFile(mail, logo), { mode: 0o600 });
    rmSync(path(mail.id - most), { force: true });
  } catch (error) {
    console.error('A mail could not be written:', error);
  }
}
