import type { Failure } from '@/core/requests';
import type { MessageId } from '@/locales';
import { FormError } from '@/ui/form/FormError';
import { Toasts } from '@/ui/toast';
import type { Contact } from '../contacts/Contact';
import { ContactActions } from '../contacts/ContactActions';
import { ContactStore } from '../contacts/ContactStore';
import type { Mailbox } from './addressList';

/** Says in a toast what went wrong: by then people may look at something else. */
const tell = (address: string, error: Failure) =>
  Toasts.error(
    <>
      <strong className="fs-exclude">{address}</strong> <FormError error={error} />
    </>,
  );

/**
 * The contacts behind typed addresses. Who isn't in the address book comes into it, and can be chosen before the
 * service has answered; when it refuses them, people are told, and the contact is gone again.
 */
export function peopleByAddress(mailboxes: readonly Mailbox[]): { people: Contact[]; fault?: MessageId } {
  let refused: MessageId | undefined;
  const people = mailboxes.flatMap(({ name, address }) => {
    const known = ContactStore.findByEmail(address);
    if (known) return known;
    const { created, outcome, fault } = ContactActions.begin({ name, email: address });
    refused ??= fault;
    if (!created) return [];
    void outcome.then(({ error }) => error && tell(address, error));
    return ContactStore.findCreated(created._uuid) ?? [];
  });
  return refused ? { people, fault: refused } : { people };
}
