import { readdirSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

/*
 * Sheets stay when their screen has gone: what two of them mean by one name depends on where people have been before.
 * Lines without an indent lie outside the layers; the kit's parts, which screens may refine, lie within them.
 */
const source = fileURLToPath(new URL('..', import.meta.url));
const sheets = readdirSync(source, { recursive: true, encoding: 'utf8' }).filter((file) =>
  file.endsWith('.css'),
);

/** What may stand behind a name that a rule is about, such as ":hover". With more behind it, it only says where. */
const END = String.raw`(?::[\w-]+(?:\([^)\n]*\))?)*(?:,| \{)`;

/** The sheets that begin a rule with each of these names. */
function homesOf(names: RegExp) {
  const homes = new Map<string, string[]>();
  for (const file of sheets) {
    const found = readFileSync(`${source}/${file}`, 'utf8').matchAll(names);
    for (const name of new Set([...found].map((match) => match[1]!)))
      homes.set(name, [...(homes.get(name) ?? []), file]);
  }
  expect(homes.size).toBeGreaterThan(100);
  return [...homes].filter(([, files]) => files.length > 1);
}

test('two screens never give a class of the same name different looks', () => {
  expect(homesOf(new RegExp(`^\\.([\\w-]+)(?=${END})`, 'gm'))).toEqual([]);
});

test('a block and its elements lie in one folder, so that no two screens are called the same', () => {
  const isOneFolder = (files: string[]) => {
    const [top = '', ...others] = files.map(dirname).sort((a, b) => a.length - b.length);
    return others.every((folder) => `${folder}/`.startsWith(`${top}/`));
  };
  expect(
    homesOf(new RegExp(`^\\.([\\w-]+?)(?=__|${END})`, 'gm')).filter(([, files]) => !isOneFolder(files)),
  ).toEqual([]);
});
