import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';

const lists = () => import('@/scheduling/lists');
const meanwhile = <Loading centered delay={300} />;

/** The meetings that are over. */
export const PastMeetingsTab = late(async () => (await lists()).PastConferences, { meanwhile });
/** The meetings to come, month by month. */
export const UpcomingMeetingsTab = late(async () => (await lists()).UpcomingConferencesByMonth, {
  meanwhile,
});

/** What stands at the end of the tabs above each: the words to look for, and the ways to other months. */
export const PastSearch = late(async () => (await lists()).PastSearch);
export const MonthSteps = late(async () => (await lists()).MonthSteps);
