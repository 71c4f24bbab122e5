import type { MouseEvent, ReactNode } from 'react';
import { Paths } from '@/core/constants';
import { QueryString, RequestHelper } from '@/core/requests';
import { Link } from '@/ui/link/Link';

type Props = {
  id?: string;
  pathname: string;
  /** Query keys of the scheduling page. */
  options?: object;
  className?: string;
  'aria-label'?: string;
  title?: string;
  children?: ReactNode;
};

/** Opens the scheduling page, or lets the page that embeds the client do it. */
export function ScheduleLink({ pathname, options, ...link }: Props) {
  const open = (event: MouseEvent) => {
    // Another tab or window is the browser's affair.
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    RequestHelper.goToSchedule(pathname, { ...options });
  };
  const to = options ? `${pathname}?${QueryString.stringify({ ...options })}` : pathname;
  return <Link to={to} onClick={open} {...link} />;
}

/** Opens the scheduling page for a meeting that is there: to change it, or as the model of a new one. */
export const goToScheduleOf = (id: number, isWebinar: boolean, options: { copyMeeting?: true } = {}) =>
  RequestHelper.goToSchedule(isWebinar ? Paths.SCHEDULE_WEBINAR : Paths.SCHEDULE, { id, ...options });
