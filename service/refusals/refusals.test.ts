/*
 * Checks the translation of refusals from two sides: a running service answers requests in several
 * languages, and the tables are compared with the service's own source code. For the comparison
 * the sources are read from disk and parsed, and texts found where refusals are made must be keys
 * of each table; the other way round, each key must occur in the sources. Both directions reduce
 * values to "{}", because code has an expression where a table has a named place.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { type ESTree, parseSync, Visitor as SyntaxVisitor } from 'vite';
import { describe, expect, it, test } from 'vitest';
import { startTestService, Visitor } from '../testing';
import { refusals, translator } from './index';

test('people read in their own language why they are refused', async () => {
  const service = await startTestService();
  const answerTo = async (language: string) => {
    const visitor = new Visitor(service);
    const answer = await visitor.fetch('/shows/none', { headers: { 'accept-language': language } });
    return answer.json();
  };
  expect(await answerTo('fr-CA,fr;q=0.9')).toEqual({
    error: "L'émission que vous avez demandée n'existe pas.",
  });
  expect(await answerTo('de')).toEqual({ error: 'Die gesuchte Show gibt es nicht.' });
  expect(await answerTo('en-US')).toEqual({ error: 'The show that you requested does not exist.' });

  const help = await new Visitor(service).fetch('/support', {
    headers: { 'accept-language': 'nl,de;q=0.9' },
  });
  expect(await help.text()).toMatch(/<html lang="de">[\s\S]*<h1>Hilfe<\/h1>/);

  const host = await Visitor.open(service, 'oskar@northlight.example');
  // From here the account's language decides, before any header.
  await host.put('/accounts/', { language: 'es' });
  expect(await host.put('/accounts/', { person: { about: 'a'.repeat(3000) } })).toMatchObject({
    status: 422,
    body: { errors: { person: ['Utilice 2500 caracteres como máximo.'] } },
  });
  await service.close();
});

test('values keep their places, and what is wrong with each line of a file is said, too', () => {
  const say = translator(refusals.de);
  expect(say('There is room for 20 backgrounds. Delete one first.')).toBe(
    'Es ist Platz für 20 Hintergründe. Bitte löschen Sie zuerst einen.',
  );
  // The second line matches a form with places, and its reason is translated by itself. In a
  // replacement string "$&" would stand for the matched text, so it shows that values are put in
  // by a function. "constructor" has no translation, though a lookup in a plain object would find
  // an inherited member.
  const lines = [
    'No one has been added yet.',
    'Line 2 (Ada $&: x): An access code must have between 7 and 19 digits.',
    'Line 3: constructor',
  ];
  expect(say(lines.join('\n')).split('\n')).toEqual([
    'Es wurde noch niemand hinzugefügt.',
    'Zeile 2 (Ada $&: x): Ein Zugangscode muss 7 bis 19 Ziffern haben.',
    'Zeile 3: constructor',
  ]);
});

describe('the tables', () => {
  const folder = fileURLToPath(new URL('..', import.meta.url));
  // The tables have to stay out of the sources, or each key would be found in its own table.
  const sources = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /(?<!\.test)\.ts$/.test(name) && !/^(refusals|mails|testing)/.test(name))
    .map((name) => readFileSync(folder + name, 'utf8'));
  /** A text whose values are left open, as code and tables have it. */
  const open = (text: string) => text.replace(/\{\w+\}/g, '{}');

  it('hold every text that is thrown as a refusal, or that a schema has for a field', () => {
    const said = sources.filter((code) => /new Refusal|from 'zod'/.test(code)).flatMap(refusalsIn);
    // Without this, a search that finds nothing would pass the comparison below.
    expect(said.length).toBeGreaterThan(200);
    for (const words of Object.values(refusals)) {
      const known = new Set(Object.keys(words).map(open));
      expect([...new Set(said)].filter((text) => !known.has(text))).toEqual([]);
    }
  });

  it('hold nothing that is no longer said, and no place without its value', () => {
    // One level of braces inside an expression is taken in: "${count({ a: 1 })} left" becomes "{}
    // left".
    const code = sources.join('\n').replace(/\$\{(?:[^{}]|\{[^{}]*\})*\}/g, '{}');
    const placesOf = (text: string) => text.match(/\{\w+\}/g)?.sort() ?? [];
    for (const words of Object.values(refusals))
      for (const [text, translated] of Object.entries(words)) {
        expect(code).toContain(open(text));
        // Sorted, because a translation may order its values differently.
        expect(placesOf(translated), text).toEqual(placesOf(text));
      }
  });
});

/** Checks of a schema that take what people read, and this service's own helpers around them. */
const CHECKS = /^(refine|regex|min|max|int|number|url|datetime|rule|code|title)$/;

/** The texts in `new Refusal(…)` and in the checks of schemas. Ids of the client's own texts have no blanks. */
function refusalsIn(code: string): string[] {
  const found: string[] = [];
  // Spans and texts are gathered apart and joined at the end, so a text counts however deep it
  // stands in a refusal, as in a condition.
  const spans: [number, number][] = [];
  const texts: [number, string][] = [];
  const note = (node: ESTree.Node) => {
    // A function given to a check opens no span, so strings inside it aren't taken for refusals.
    if (node.type === 'ObjectExpression')
      for (const property of node.properties)
        if (property.type === 'Property' && 'name' in property.key && property.key.name === 'error')
          spans.push([property.start, property.end]);
    if (node.type === 'Literal' || node.type === 'TemplateLiteral') spans.push([node.start, node.end]);
  };
  new SyntaxVisitor({
    NewExpression({ callee, start, end }) {
      if (callee.type === 'Identifier' && callee.name === 'Refusal') spans.push([start, end]);
    },
    CallExpression({ callee, arguments: given }) {
      // `z.string().max(…)` is known by its property, a helper such as `title(…)` by its own name.
      const name = callee.type === 'MemberExpression' ? callee.property : callee;
      if (name.type === 'Identifier' && CHECKS.test(name.name)) given.forEach(note);
    },
    Literal({ value, start }) {
      if (typeof value === 'string') texts.push([start, value]);
    },
    TemplateLiteral({ quasis, start }) {
      texts.push([start, quasis.map((part) => part.value.cooked).join('{}')]);
    },
  }).visit(parseSync('service.ts', code).program);
  for (const [at, text] of texts)
    if (text.includes(' ') && spans.some(([start, end]) => start <= at && at < end)) found.push(text);
  return found;
}
