import { RequestHelper } from '@/core/requests';
import { CURRENT_MONTH } from '../upcoming';

/** The month that the address names: "month" is absent for this one, then counts on. */
export function monthInAddress(search: string): number {
  const page = Number(new URLSearchParams(search).get('month'));
  return (page > 0 ? Math.trunc(page) : 0) + CURRENT_MONTH;
}

/** The meeting that is open beside the list. */
export const meetingInAddress = (search: string): number | undefined =>
  Number(new URLSearchParams(search).get('meeting')) || undefined;

/** Shows a month, and beside it a meeting; a step back leads to what was there before. */
export function openMonth(pathname: string, monthIndex: number, meeting?: number): void {
  const query = new URLSearchParams();
  if (monthIndex !== CURRENT_MONTH) query.set('month', String(monthIndex - CURRENT_MONTH));
  if (meeting) query.set('meeting', String(meeting));
  const search = String(query);
  RequestHelper.navigate({ pathname, search: search && `?${search}` });
}
