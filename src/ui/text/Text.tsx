import { use } from 'react';
import type { Message } from '@/locales';
import { fillText } from './fillText';
import { plainTags, type TextValues } from './plainTags';
import { resolve } from './resolve';
import { TextsUnderWay } from './underWay';
import { useIntl } from './useIntl';

export interface TextProps {
  /** A message id, a filled message, or the service's own words. */
  id: Message;
  /** A value or an element for each placeholder, a renderer for each tag. Line breaks and plain marks are given. */
  values?: TextValues;
}

/**
 * Says a text on the screen: `<Text id="waiting_room.header" values={{ name }} />`. A screen that opens before its
 * texts have come shows its loading view until then.
 */
export function Text({ id, values }: TextProps) {
  const intl = useIntl();
  const underWay = use(TextsUnderWay);
  const wanted = typeof id === 'string' ? id : 'id' in id && id.id;
  if (underWay && wanted && !(wanted in intl.messages)) use(underWay());
  const found = resolve(intl, underWay, id, values);
  if ('text' in found) return found.text;
  return fillText(intl, found.id, { ...plainTags, ...found.values });
}
