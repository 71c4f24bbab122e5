import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const here = fileURLToPath(new URL('.', import.meta.url));

/** The ids and texts of one file, such as "en/app/room.json", as they are written. */
export function readTable(file: string): [id: string, text: string][] {
  const path = here + file;
  if (!existsSync(path)) return [];
  // Line by line: a parsed object would hide an id that stands twice.
  return readFileSync(path, 'utf8')
    .split('\n')
    .filter((line) => line.startsWith('  '))
    .map((line) => Object.entries<string>(JSON.parse(`{${line.replace(/,$/, '')}}`))[0] as [string, string]);
}
