import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { SharedActivity } from '@/session/activity';
import { Text } from '@/ui/text';

async function tell(): Promise<void> {
  // An idle account is signed out again and again until it works.
  if (SharedActivity.owesSignOut()) return;
  const { Toasts } = await import('@/ui/toast');
  Toasts.error(<Text id="errors.sign_out.request_failure" />, { toastId: 'sign_out' });
}

/** Nobody may walk away from an account that is still open. A sign-out that works leaves the page, and has no end here. */
export function useSignOutFailure(): void {
  useStore(Account, null, { event: 'ACCOUNT_API_SIGN_OUT_DONE', onEvent: () => void tell() });
}
