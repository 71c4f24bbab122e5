import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Show } from './Show';

/** The podcast that a meeting is a live stream of: one of its own organizer's. */
export function showOfMeeting({ tables }: Pick<Service, 'tables'>, meeting: Meeting): Show | undefined {
  const { plan, organizer_id } = meeting;
  const show = plan?.show_id ? tables.shows.get(plan.show_id) : undefined;
  return show?.account_id === organizer_id ? show : undefined;
}
