import { formatCallInfoClipboardText } from '@/core/formats';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Site } from '@/session/site';
import { useMessage } from '@/ui/text';

/** Whose meetings an invitation names: the company's, else the brand's. */
export const productName = () =>
  (Organization.loaded() && Organization.get('name')) || Site.get('display_name');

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
