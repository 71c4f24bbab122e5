import { useIntl } from 'react-intl';
import type { Message } from '@/locales';
import { Text } from '../text';

/** What an error says: a text of the tables, or the service's own words. */
export function AlertMessage({ value }: { value: Message | string | null | undefined }) {
  const { messages } = useIntl();
  if (!value) return null;
  if (typeof value === 'string' && !(value in messages)) return value;
  return <Text id={value as Message} />;
}
