import { errorText, type Message } from '@/locales';
import { Text } from '../text';

/** What an error says: a text of the tables, or the service's own words. */
export function AlertMessage({ value }: { value: Message | string | Error | null | undefined }) {
  if (!value) return null;
  if (value instanceof Error) return value.message;
  return <Text id={typeof value === 'string' ? errorText(value) : value} />;
}
