import type { MessageId } from '@/locales';
import { hasEmoji } from './emoji';
import { plainLine } from './plainLine';

const MAX_LENGTH = 320;
/** Signs that the tables count as emojis, and that are text all the same unless the next character says otherwise. */
const SIGNS = /[©®™](?!\uFE0F)/g;

export function validateName(name: string | null | undefined, company = false): MessageId | undefined {
  const subject = company ? 'company' : 'users';
  if (!name || !plainLine(name)) return `validations.${subject}.name_blank`;
  if (name.length > MAX_LENGTH) return `validations.${subject}.name_too_long`;
  if (/[<>]/.test(name) || hasEmoji(name.replace(SIGNS, '')))
    return `validations.${subject}.name_special_characters`;
  return undefined;
}

export const validateCompanyName = (name: string | null | undefined): MessageId | undefined =>
  validateName(name, true);

export const validateUsername = (name: string | null | undefined): MessageId | undefined =>
  name && !/^[\w\-+~.]+$/.test(name) ? 'validations.username.format' : undefined;
