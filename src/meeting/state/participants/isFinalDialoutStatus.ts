import { type DialOutStatus, FINAL_DIAL_OUT_STATUSES } from '@/core/constants';

/** Whether nothing more will happen with a call to somebody's telephone. */
export const isFinalDialoutStatus = (status: DialOutStatus | null | undefined): boolean =>
  status != null && FINAL_DIAL_OUT_STATUSES.includes(status);
