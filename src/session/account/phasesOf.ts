import { AccountServerActions } from './AccountServerActions';
import type { AccountRequestType } from './accountRequests';

/** The two phases by which buttons show that a request about the account runs. */
export const phasesOf = (requestType: AccountRequestType) => ({
  starting: () => AccountServerActions.requestStarting(requestType),
  done: () => AccountServerActions.requestDone(requestType),
});
