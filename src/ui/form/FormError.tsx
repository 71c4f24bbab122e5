import type { Message, MessageId } from '@/locales';
import type { AccountError } from '@/session/account';
import { AlertMessage } from '../alert/AlertMessage';
import { useIntl, useMessage } from '../text';

export type FormErrorValue = AccountError | Message;

/**
 * Says what is wrong: a text of the tables, a lead phrase's id with those that complete it ("Passwords must include
 * at least one number and one special character"), or a record whose `message` is the service's own words, or the id of
 * a text that it names.
 */
export function FormError({ error }: { error: FormErrorValue }) {
  const say = useMessage();
  const { formatList } = useIntl();
  if (typeof error === 'object' && 'message' in error) return <AlertMessage value={error.message} />;
  if (!isList(error)) return <AlertMessage value={error} />;
  const [lead, ...missing] = error.map((id) => say(id as MessageId));
  return `${lead} ${formatList(missing)}`;
}

const isList = (error: FormErrorValue): error is readonly string[] => Array.isArray(error);
