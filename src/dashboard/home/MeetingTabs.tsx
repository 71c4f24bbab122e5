import { useStore } from '@/core/dispatcher';
import { UpcomingConferencesByMonth } from '@/scheduling/upcoming';
import { Account } from '@/session/account';
import { PartNotBuiltYet } from '../frame/NotBuiltYet';

/** The meetings that are over. */
export const PastMeetingsTab = () => <PartNotBuiltYet />;

/** The meetings to come, month by month. */
export function UpcomingMeetingsTab({ isPormielStudio = false }: { isPormielStudio?: boolean }) {
  const isNewDashboard = useStore(Account, () => Account.isDashboardVideo() || Account.isDashboardAudio());
  return <UpcomingConferencesByMonth isNewDashboard={isNewDashboard} isPormielStudio={isPormielStudio} />;
}
