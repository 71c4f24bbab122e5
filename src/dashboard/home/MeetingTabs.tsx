import { useStore } from '@/core/dispatcher';
import { UpcomingConferencesByMonth } from '@/scheduling/upcoming/UpcomingConferencesByMonth';
import { Account } from '@/session/account';
import { PartNotHereYet } from '../frame/NotHereYet';

/** The meetings that are over. */
export const PastMeetingsTab = () => <PartNotHereYet />;

/** The meetings to come, month by month. */
export function UpcomingMeetingsTab({ isPormielStudio = false }: { isPormielStudio?: boolean }) {
  const isNewDashboard = useStore(Account, () => Account.isDashboardVideo() || Account.isDashboardAudio());
  return <UpcomingConferencesByMonth isNewDashboard={isNewDashboard} isPormielStudio={isPormielStudio} />;
}
