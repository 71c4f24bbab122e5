import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Mail } from './Mailbox';

const lines = (text: string) => Buffer.from(text).toString('base64').replace(/.{76}/g, '$&\r\n');
const word = (text: string) => `=?utf-8?B?${Buffer.from(text).toString('base64')}?=`;
const part = (type: string, content: string, more = '') =>
  `--part\r\nContent-Type: ${type}\r\n${more}Content-Transfer-Encoding: base64\r\n\r\n${lines(content)}\r\n`;

/** A mail as mail programs open it. What people wrote is encoded: none of it becomes a header of its own. */
export const mailFile = ({ to, subject, text, files = [], sentAt }: Mail) =>
  [
    `To: ${to.replace(/\s+/g, ' ')}`,
    `Subject: ${word(subject)}`,
    `Date: ${new Date(sentAt).toUTCString()}`,
    'MIME-Version: 1.0',
    'Content-Type: multipart/mixed; boundary="part"',
    '',
    part('text/plain; charset=utf-8', text) +
      files
        .map(({ name, type, content }) =>
          part(type, content, `Content-Disposition: attachment; filename="${name}"\r\n`),
        )
        .join('') +
      '--part--\r\n',
  ].join('\r\n');

/** Writes a mail into the folder, and takes away the one that is too many. Its owner alone reads them. */
export function keepAsFile(folder: string, mail: Mail, most: number): void {
  const path = (id: number) => join(folder, `${id}.eml`);
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    writeFileSync(path(mail.id), mailFile(mail), { mode: 0o600 });
    rmSync(path(mail.id - most), { force: true });
  } catch (error) {
    console.error('A mail could not be written:', error);
  }
}
