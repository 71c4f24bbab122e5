import { escapeRegExp } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import { type Language, languageOf } from '../mails';
import { de } from './de';
import { es } from './es';
import { fr } from './fr';

/** What a refused request is answered: one reason, or those for each field. */
export type Reasons = { error: string } | { errors: Record<string, string[]> };

/** The service's data, as far as readers' languages need it. Services made for a test have neither part. */
interface Data {
  readonly accounts?: readonly { id: number; language: string; deleted_at: string | null }[];
  readonly site?: { readonly supported_locales: readonly string[] };
}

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
export const languageAsked = ({ accounts }: Data, { session, headers }: FastifyRequest) =>
  accounts?.find(({ id, deleted_at }) => id === session?.accountId && !deleted_at)?.language ??
  headers['accept-language'];

/** A refusal in this language, where the site offers it. */
export function refusalIn({ site }: Data, language: string | undefined, text: string): string {
  return (site && translators[languageOf({ data: { site } }, language)]?.(text)) ?? text;
}

/** Why a request is refused, in the language of the person who reads it. */
export function toReader(data: Data, request: FastifyRequest, body: Reasons): Reasons {
  const language = languageAsked(data, request);
  const say = (text: string) => refusalIn(data, language, text);
  if ('error' in body) return { error: say(body.error) };
  return {
    errors: Object.fromEntries(Object.entries(body.errors).map(([id, texts]) => [id, texts.map(say)])),
  };
}
