/*
 * Shows a button that leads to the same start page for everybody; only its label depends on
 * whether the viewer is a guest, and the page using it supplies both labels.
 */
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';

/** Away from the meeting: to the dashboard, for those who have one. */
export function HomeButton({ guest, account }: { guest: MessageId; account: MessageId }) {
  const isGuest = useStore(Account, Account.isGuest);
  return (
    <Button size="large" onClick={() => RequestHelper.navigate(Paths.START)}>
      <Text id={isGuest ? guest : account} />
    </Button>
  );
}
