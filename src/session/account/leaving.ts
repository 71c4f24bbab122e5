import { isRefusal, RequestHelper } from '@/core/requests';
import type { AccountRecord } from './AccountRecord';

/**
 * A request that ends the session, for good or for now. When its answer gets lost, it may have been done all the
 * same: then nobody is signed in any more, and asking it again would be refused.
 */
export async function leaving(request: Promise<unknown>): Promise<void> {
  try {
    await request;
  } catch (error) {
    if (isRefusal(error)) throw error;
    const now = await RequestHelper.getJSON<AccountRecord | null>('/accounts/').catch(() => undefined);
    if (now === undefined || now?.id !== undefined) throw error;
  }
}
