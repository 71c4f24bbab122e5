import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

const source = fileURLToPath(new URL('..', import.meta.url));

// Sheets stay when their screen has gone: what two of them mean by one name depends on where people have been before.
test('two screens never give a class of the same name different looks', () => {
  const sheets = new Map<string, string[]>();
  for (const file of readdirSync(source, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.css')) continue;
    const names = readFileSync(`${source}/${file}`, 'utf8').matchAll(/^\.([\w-]+)(?=[,:]| \{)/gm);
    for (const name of new Set([...names].map((found) => found[1]!)))
      sheets.set(name, [...(sheets.get(name) ?? []), file]);
  }
  expect([...sheets].filter(([, files]) => files.length > 1)).toEqual([]);
  expect(sheets.size).toBeGreaterThan(100);
});
