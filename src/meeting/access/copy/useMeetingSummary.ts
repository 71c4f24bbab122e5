import { formatCallInfoClipboardText } from '@/core/formats';
import { Account } from '@/session/account';
import { productName } from '@/session/organization';
import { useMessage } from '@/ui/text';

/** Gives the function that words the invitation to the signed-in host's own room. */
export function useMeetingSummary(): () => string {
  const say = useMessage();
  return () =>
    formatCallInfoClipboardText(
      say,
      Account.getPrimaryDialInNumbers(),
      Account.getAccessCode(),
      Account.getURL(),
      Account.getSecurityCode(),
      null,
      productName(),
      Account.getSipURI(),
    );
}
