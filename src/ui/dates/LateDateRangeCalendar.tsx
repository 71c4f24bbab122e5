import { Loading } from '../loading/Loading';
import { late } from '../loading/late';

/** A `DateRangeCalendar` in a window that few people open. */
export const DateRangeCalendar = late(async () => (await import('./DateRangeCalendar')).DateRangeCalendar, {
  meanwhile: <Loading />,
});
