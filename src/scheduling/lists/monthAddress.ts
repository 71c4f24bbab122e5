import { RequestHelper } from '@/core/requests';
import { CURRENT_MONTH } from '@/upcoming';

/** The month that the address names: "month" is absent for this one, then counts on. */
export function monthInAddress(search: string): number {
  const page = Number(new URLSearchParams(search).get('month'));
  return (page > 0 ? Math.trunc(page) : 0) + CURRENT_MONTH;
}

/** The meeting that is open beside the list. */
export const meetingInAddress = (search: string): number | undefined =>
  Number(new URLSearchParams(search).get('meeting')) || undefined;

/** Shows a month, and beside it a meeting; a step back leads to what was there before. */
export const openMonth = (pathname: string, monthIndex: number, meeting?: number): void =>
  RequestHelper.navigate({ pathname, search: searchOf(monthIndex, meeting) });

/** The month alone, in place of a meeting that isn't there any more. */
export const closeGone = (pathname: string, monthIndex: number): void =>
  RequestHelper.navigationReplace(pathname + searchOf(monthIndex));

function searchOf(monthIndex: number, meeting?: number): string {
  const query = new URLSearchParams();
  if (monthIndex !== CURRENT_MONTH) query.set('month', String(monthIndex - CURRENT_MONTH));
  if (meeting) query.set('meeting', String(meeting));
  const search = String(query);
  return search && `?${search}`;
}
