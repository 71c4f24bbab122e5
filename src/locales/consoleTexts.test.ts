import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type ESTree, parseSync, Visitor } from 'vite';
import { expect, test } from 'vitest';
import { readTable } from './readTable';

const root = fileURLToPath(new URL('../..', import.meta.url));
const idsIn = (table: string) =>
  readdirSync(join(root, 'src/locales/en', table))
    .filter((file) => file.endsWith('.json'))
    .flatMap((file) => readTable(`en/${table}/${file}`).map(([id]) => id));
const loaded = new Set([...idsIn('console'), ...idsIn('common')]);
const others = idsIn('app').filter((id) => id.includes('.') && !loaded.has(id));

/** What the console is built of; what it shows of other rooms has no errors. */
const FLOORS = /^src\/(core|session|ui|billing|admin)\//;
/** The settings of one's own account, the way in and what is said of meetings: the console leaves them to the client. */
const ASKED_ELSEWHERE =
  /(session|people)\/(accounts?|session)\/|core\/(formats|validation\/(passcode|security|websiteUrl))|form\/fieldOf/;
const SAID_ELSEWHERE = /^validations\.(contact_details|users\.public_email)/;

/** The ids that a module names and the console doesn't load, and the modules that it imports, at once or later. */
function read(file: string) {
  const lacking: string[] = [];
  const imports: string[] = [];
  const follow = ({ source }: { source: ESTree.Node | null }) => {
    const name = source?.type === 'Literal' ? String(source.value) : '';
    if (!/^(@\/|\.)/.test(name)) return;
    const path = name.startsWith('@/') ? name.replace('@', 'src') : join(dirname(file), name);
    const found = ['.ts', '.tsx', '/index.ts']
      .map((end) => path + end)
      .find((one) => existsSync(join(root, one)));
    if (found) imports.push(found);
  };
  const note = (pattern: string) => {
    const parts = pattern.split('*').map((part) => part.replaceAll('.', '\\.'));
    const whole = new RegExp(`^${parts.join('[^.]+')}$`);
    lacking.push(...others.filter((id) => whole.test(id)));
  };
  new Visitor({
    ImportDeclaration: (node) => node.importKind === 'type' || follow(node),
    ExportNamedDeclaration: follow,
    ExportAllDeclaration: follow,
    ImportExpression: follow,
    Literal({ value }) {
      if (typeof value === 'string' && /^[\w-]+\.[\w.-]+$/.test(value)) note(value);
    },
    TemplateLiteral({ quasis }) {
      const pattern = quasis.map((part) => part.value.cooked).join('*');
      if (/^[\w-]+\.[\w.*-]+$/.test(pattern)) note(pattern);
    },
  }).visit(parseSync(file, readFileSync(join(root, file), 'utf8')).program);
  const wrong = ASKED_ELSEWHERE.test(file) ? [] : lacking.filter((id) => !SAID_ELSEWHERE.test(id));
  return { lacking: wrong.map((id) => `${file}: ${id}`), imports };
}

test('the console has the words for whatever its screens, its requests and the service may answer', () => {
  const files = new Set(['src/admin/ConsoleRoot.tsx']);
  const wrong: string[] = [];
  for (const file of files) {
    const { lacking, imports } = read(file);
    for (const each of imports) if (FLOORS.test(each)) files.add(each);
    wrong.push(...lacking);
  }
  expect(files.size).toBeGreaterThan(400);

  // What answers the console lies with the people and the money, or asks first who administers.
  const answering = readdirSync(join(root, 'service/areas'), { recursive: true, encoding: 'utf8' })
    .map((name) => join('service/areas', name))
    .filter((name) => /(?<!\.test)\.ts$/.test(name))
    .filter(
      (name) =>
        /areas\/(people|money)\//.test(name) ||
        readFileSync(join(root, name), 'utf8').includes('console/administration'),
    );
  expect(answering.length).toBeGreaterThan(100);
  for (const file of answering) wrong.push(...read(file).lacking);
  expect(wrong).toEqual([]);
});
