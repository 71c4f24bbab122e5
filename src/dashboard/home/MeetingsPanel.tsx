/*
 * Shows upcoming or past meetings on a full page, with a link for scheduling a new one in its
 * head. The address alone decides which list is open: the pathname is matched against TABS, and
 * choosing the other tab navigates to its path. An address that matches neither is redirected to
 * the past meetings.
 */
import { Navigate, useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { buttonClasses } from '@/ui/button/Button';
import { Page, PageHead } from '@/ui/frames/Page';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { MonthSteps, PastMeetingsTab, PastSearch, UpcomingMeetingsTab } from './MeetingTabs';
import './dashboard-main.css';

/**
 * Used in both directions: from address to tab when rendering, and from tab to address when one is
 * chosen.
 */
const TABS = { upcoming: Paths.MEETINGS_UPCOMING, past: Paths.MEETINGS_PAST } as const;

/** All meetings, for those whose home page shows only today's. */
export function MeetingsPanel() {
  const say = useMessage();
  const { pathname } = useLocation();
  // A prefix is enough, so an address that goes on after the tab's path still opens that tab. With
  // no match the result is undefined.
  const tab = (['upcoming', 'past'] as const).find((name) => pathname.startsWith(TABS[name]));
  // Replacing the history entry matters: otherwise the Back button would return to the address
  // that redirects and land here again.
  if (!tab) return <Navigate replace to={Paths.MEETINGS_PAST} />;
  return (
    <Page kind="full" className="meetings-panel">
      <title>{say('meetings.heading')}</title>
      <PageHead title={<Text id="meetings.heading" />}>
        <ScheduleLink id="new-meeting" pathname={Paths.SCHEDULE} className={buttonClasses({})}>
          <Text id="meetings.tabs.button.new_meeting" />
        </ScheduleLink>
      </PageHead>
      <Tabs
        initialTab={tab}
        aria-label={say('meetings.heading')}
        end={tab === 'upcoming' ? <MonthSteps /> : <PastSearch />}
        onChange={(name) => name !== tab && RequestHelper.navigate(TABS[name as keyof typeof TABS])}
      >
        <Tab name="upcoming" id="meetings_upcoming" aria-controls="panel_meetings">
          <Text id="meetings.tabs.upcoming" />
        </Tab>
        <Tab name="past" id="meetings_past" aria-controls="panel_meetings">
          <Text id="meetings.tabs.past" />
        </Tab>
      </Tabs>
      <div id="panel_meetings" role="tabpanel" aria-labelledby={`meetings_${tab}`}>
        {tab === 'upcoming' ? <UpcomingMeetingsTab /> : <PastMeetingsTab />}
      </div>
    </Page>
  );
}
