import type { FastifyRequest } from 'fastify';
import { findAccount } from '../areas/accounts/rights';
import type { Data } from '../ground/area';
import type { Refusal } from '../ground/Refusal';
import { type Language, languageOf } from '../mails';
import { fr } from './fr';

/** What languages have words for. The rest is said in English. */
export const refusals: Partial<Record<Language, Readonly<Record<string, string>>>> = { fr };

/** Why a request is refused, in the language of whoever reads it. */
export function toReader(data: Data, request: FastifyRequest, body: Refusal['body']): Refusal['body'] {
  // Services that are made for a test have neither accounts nor a site.
  if (!data.accounts || !data.site) return body;
  const asked = findAccount(data, request.session?.accountId)?.language ?? request.headers['accept-language'];
  const words = refusals[languageOf({ data }, asked)];
  if (!words) return body;
  const said = (text: string) => words[text] ?? text;
  if ('error' in body) return { error: said(body.error) };
  return {
    errors: Object.fromEntries(Object.entries(body.errors).map(([id, texts]) => [id, texts.map(said)])),
  };
}
