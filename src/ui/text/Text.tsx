import { useIntl } from 'react-intl';
import type { Message } from '@/locales';
import { plainTags, type TextValues } from './plainTags';
import { resolve } from './resolve';

export interface TextProps {
  /** A message id, a filled message, or the service's own words. */
  id: Message;
  /** A value or an element for each placeholder, a renderer for each tag. Line breaks and plain marks are given. */
  values?: TextValues;
}

/** Says a text on the screen: `<Text id="waiting_room.header" values={{ name }} />`. */
export function Text({ id, values }: TextProps) {
  const intl = useIntl();
  const found = resolve(intl, id, values);
  if ('text' in found) return found.text;
  return intl.formatMessage({ id: found.id }, { ...plainTags, ...found.values } as never);
}
