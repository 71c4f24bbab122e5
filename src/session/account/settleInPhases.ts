import { settle } from '../settle';
import { AccountServerActions } from './AccountServerActions';
import type { AccountRequestType } from './accountRequests';

/** As `settle`, between the two phases by which buttons show that a request runs. */
export async function settleInPhases<T>(
  requestType: AccountRequestType,
  send: () => Promise<T>,
  outcome: Parameters<typeof settle<T>>[1],
): Promise<void> {
  AccountServerActions.requestStarting(requestType);
  try {
    await settle(send(), outcome);
  } finally {
    AccountServerActions.requestDone(requestType);
  }
}
