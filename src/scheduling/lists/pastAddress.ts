import { RequestHelper } from '@/core/requests';
import type { SearchSort } from '../past/MeetingSearch';

/** What the address says of a list of past meetings. */
export interface PastView {
  readonly search: string;
  readonly page: number;
  readonly sort: SearchSort;
  /** The meeting that is open beside the list. */
  readonly meeting?: number | undefined;
}

export function readPastView(query: string): PastView {
  const values = new URLSearchParams(query);
  const page = Number(values.get('page'));
  return {
    search: values.get('search') ?? '',
    page: page > 0 ? Math.trunc(page) : 1,
    sort: values.get('sort') === '_score' ? '_score' : 'start_time',
    meeting: Number(values.get('meeting')) || undefined,
  };
}

/** Goes to a view of the list; what isn't said starts anew. */
export const openPast = (pathname: string, view: Partial<PastView>): void =>
  RequestHelper.navigate(addressOf(pathname, view));

/** The same in place of a view that has nothing to show. */
export function correctPast(path: string, view: Partial<PastView>): void {
  const { pathname, search } = addressOf(path, view);
  RequestHelper.navigationReplace(pathname + search);
}

function addressOf(pathname: string, { search, page = 1, sort, meeting }: Partial<PastView>) {
  const query = new URLSearchParams();
  if (search) query.set('search', search);
  if (page > 1) query.set('page', String(page));
  if (sort === '_score') query.set('sort', sort);
  if (meeting) query.set('meeting', String(meeting));
  const text = String(query);
  return { pathname, search: text && `?${text}` };
}
