import { isRefusal, RequestHelper } from '@/core/requests';
import type { AccountRecord } from './AccountRecord';

/**
 * A request that ends the session, for good or for now. When its answer gets lost, it may have been done all the
 * same: then nobody is signed in any more, and asking it again would be refused. `isOver`: the status that says that
 * another window was faster, where that comes to the same.
 */
export async function leaving(request: Promise<unknown>, isOver?: number): Promise<void> {
  try {
    await request;
  } catch (error) {
    if (isRefusal(error) && error.status !== isOver) throw error;
    const now = await RequestHelper.getJSON<AccountRecord | null>('/accounts/').catch(() => undefined);
    if (now === undefined || now?.id !== undefined) throw error;
  }
}
