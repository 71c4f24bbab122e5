import { messageFor, serverText } from '@/locales';
import { Text } from '@/ui/text';

const BEGINNING = 'billing_groups.names.';

/** What a group of dial-in numbers is called: the brand's text, or the name that an administrator gave it. */
export function BillingGroupName({ description = '' }: { description?: string | undefined }) {
  const name = description.startsWith(BEGINNING) ? description.slice(BEGINNING.length) : description;
  return <Text id={messageFor(BEGINNING, name, serverText(name))} />;
}
