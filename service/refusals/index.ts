import { escapeRegExp } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import { findAccount } from '../areas/people/accounts/rights';
import type { Data } from '../ground/area';
import type { Refusal } from '../ground/Refusal';
import { type Language, languageOf } from '../mails';
import { de } from './de';
import { es } from './es';
import { fr } from './fr';

/** Texts by the English ones, as those stand where a request is refused. A value has a place: "{most}". */
export type Refusals = Readonly<Record<string, string>>;
export const refusals = { de, es, fr } satisfies Partial<Record<Language, Refusals>>;

const PLACE = /\{(\w+)\}/g;

/** Says in one language what is refused in English. What the table lacks stays as it is. */
export function translator(table: Refusals): (text: string) => string {
  const texts = new Map(Object.entries(table));
  const forms = [...texts.keys()]
    .filter((text) => text.includes('{'))
    // One that begins with a value would take in the beginnings of others.
    .sort((a, b) => b.indexOf('{') - a.indexOf('{'))
    .map((text) => ({
      pattern: new RegExp(`^${text.split(PLACE).map(readPart).join('')}$`),
      said: texts.get(text)!,
    }));
  const say = (text: string): string => {
    const known = texts.get(text);
    if (known !== undefined) return known;
    for (const { pattern, said } of forms) {
      const values = pattern.exec(text)?.groups;
      // Some values have words of their own: what is wrong with one line of a file.
      if (values) return said.replace(PLACE, (_, place) => say(values[place] ?? ''));
    }
    return text;
  };
  return (text) => text.split('\n').map(say).join('\n');
}
/** The pattern for one part of a text that was split at its places: each second part is the name of one. */
const readPart = (part: string, index: number) => (index % 2 ? `(?<${part}>.+?)` : escapeRegExp(part));

const translators = { de: translator(de), es: translator(es), fr: translator(fr), en: undefined };

/** The language for the answer to a request: that of the account, or what the browser would like. */
export const languageAsked = (data: Data, { session, headers }: FastifyRequest) =>
  findAccount(data, session?.accountId)?.language ?? headers['accept-language'];

/** A refusal in this language, where the site offers it. */
export function refusalIn(data: Data, language: string | undefined, text: string): string {
  // Services that are made for a test have neither accounts nor a site.
  if (!data.accounts || !data.site) return text;
  return translators[languageOf({ data }, language)]?.(text) ?? text;
}

/** Why a request is refused, in the language of the person who reads it. */
export function toReader(data: Data, request: FastifyRequest, body: Refusal['body']): Refusal['body'] {
  if (!data.accounts) return body;
  const language = languageAsked(data, request);
  const say = (text: string) => refusalIn(data, language, text);
  if ('error' in body) return { error: say(body.error) };
  return {
    errors: Object.fromEntries(Object.entries(body.errors).map(([id, texts]) => [id, texts.map(say)])),
  };
}
