import type { IntlShape } from 'react-intl';
import type { Message, ServerText } from '@/locales';

type Found<V> = ServerText | { id: string; values: V };

/** Finds what to say: the service's own words, a text that the tables hold, or what stands in for a missing one. */
export function resolve<V extends object>(
  intl: Pick<IntlShape, 'messages'>,
  message: Message,
  values?: V,
): Found<V> {
  if (typeof message === 'string') return { id: message, values: values ?? ({} as V) };
  if ('text' in message) return message;
  if (message.or && !(message.id in intl.messages)) return resolve(intl, message.or, values);
  return { id: message.id, values: { ...message.values, ...values } as V };
}
