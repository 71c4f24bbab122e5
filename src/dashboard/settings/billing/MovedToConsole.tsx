/*
 * Tells whether billing belongs in the console for this site and account, and draws the bar that
 * leads there.
 */
import type { To } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { NotificationBar } from '@/ui/bar/NotificationBar';
import { Text } from '@/ui/text';

/** On one brand, companies pay in the console now. */
export function useMovedToConsole(): boolean {
  // Read on its own line because a hook to the right of && would be skipped whenever the left side
  // is false.
  const hasCompany = useStore(Account, () => Boolean(Account.organizationID()));
  return useStore(Site, () => Site.isDunvale()) && hasCompany;
}

export const MovedToConsole = ({ text, view, to }: { text: MessageId; view: MessageId; to: To }) => (
  <NotificationBar
    icon={false}
    message={<Text id={text} />}
    button={<Text id={view} />}
    onButtonClick={() => RequestHelper.navigate(to)}
  />
);
