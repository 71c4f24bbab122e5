import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import { startTestService, Visitor } from '../testing';
import { refusals } from './index';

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
  expect(await answerTo('en-US')).toEqual({ error: 'The show that you requested does not exist.' });
  await service.close();
});

test('every translated text is still said', () => {
  const areas = fileURLToPath(new URL('..', import.meta.url));
  const code = readdirSync(areas, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.ts') && !name.startsWith('refusals'))
    .map((name) => readFileSync(areas + name, 'utf8'))
    .join('\n');
  const texts = Object.values(refusals).flatMap((words) => Object.keys(words));
  expect(texts.filter((text) => !code.includes(text))).toEqual([]);
});
