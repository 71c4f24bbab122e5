import type { Failure } from '@/core/requests';
import type { Message } from '@/locales';

/** A list's requests fail with the id of a text, or with the service's own words. */
export const failureText = (failure: Failure): Message => {
  const words = String(failure);
  return /\s/.test(words) ? { text: words } : (words as Message);
};
