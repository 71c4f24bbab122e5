import type { MouseEvent, ReactNode } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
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

/** Whether somebody can plan a new one. Webinars that they have stay theirs, whatever their plan is by now. */
export const useMayPlan = (isWebinar: boolean) =>
  useStore(Features, () => !isWebinar || Features.enabled('FEATURE_FLAG_WEBINAR'));

/** Opens the scheduling page for a meeting that is there: to change it, or as the model of a new one. */
export const goToScheduleOf = (id: number, isWebinar: boolean, options: { copyMeeting?: true } = {}) =>
  RequestHelper.goToSchedule(isWebinar ? Paths.SCHEDULE_WEBINAR : Paths.SCHEDULE, { id, ...options });
