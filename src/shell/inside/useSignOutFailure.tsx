import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { SharedActivity } from '@/session/activity';
import { Text } from '@/ui/text';

async function tell(): Promise<void> {
  // An idle account is signed out again and again until it works.
  if (SharedActivity.owesSignOut()) return;
  const { Toasts } = await import('@/ui/toast/Toasts');
  Toasts.error(<Text id="errors.sign_out.request_failure" />, { toastId: 'sign_out' });
}

/** Warns when a sign-out fails, so that no account stays open unnoticed. One that works leaves the page. */
export function useSignOutFailure(): void {
  useStore(Account, null, { event: 'ACCOUNT_API_SIGN_OUT_DONE', onEvent: () => void tell() });
}
