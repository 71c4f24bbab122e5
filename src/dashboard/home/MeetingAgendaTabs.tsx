/*
 * Shows the meetings of an agenda under three tabs, with the open tab taken from the displayTab
 * prop and not from state of its own. CONTENT and END are both keyed by tab and give the list and
 * the element at the end of the tab row. Choosing another tab only navigates; the new address has
 * to come back as displayTab before the panel changes.
 */
import { MeetingListTab, Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { Clock, TodaysMeetings } from '../today';
import { MonthSteps, PastMeetingsTab, PastSearch, UpcomingMeetingsTab } from './MeetingTabs';

/**
 * The values double as address segments, element ids and message keys, so changing one changes all
 * three.
 */
const { PAST, TODAY, UPCOMING } = MeetingListTab;
const TABS = [PAST, TODAY, UPCOMING];
type ContentProps = { type: 'video' | 'audio' };
const CONTENT = {
  [TODAY]: ({ type }: ContentProps) => (
    <TodaysMeetings type={type} className={`dashboard-${type}`} dashboardRefresh />
  ),
  [UPCOMING]: () => <UpcomingMeetingsTab />,
  [PAST]: () => <PastMeetingsTab />,
};
const END = { [TODAY]: Clock, [UPCOMING]: MonthSteps, [PAST]: PastSearch };

/**
 * Today's tab has the bare agenda address, which fits the fallback to TODAY when no tab is named.
 */
const open = (tab: string) => RequestHelper.navigate(tab === TODAY ? Paths.AGENDA : `${Paths.AGENDA}/${tab}`);

/** What was, is and will be; the address says which. */
export function MeetingAgendaTabs({ type, displayTab }: ContentProps & { displayTab?: string }) {
  const say = useMessage();
  // A missing or unknown displayTab falls back to TODAY, so the lookups in CONTENT and END can't
  // miss.
  const shown = TABS.find((tab) => tab === displayTab) ?? TODAY;
  const Content = CONTENT[shown];
  const End = END[shown];
  return (
    <UiMapElement id={UI_MAP_IDS.DASHBOARD_MEETING_TABS}>
      <section className="page__wide">
        <Tabs
          initialTab={shown}
          aria-label={say('meetings.heading')}
          end={<End />}
          onChange={(tab) => tab !== shown && open(tab)}
        >
          {TABS.map((tab) => (
            <Tab key={tab} name={tab} id={`agenda_${tab}`} aria-controls="agenda_panel">
              <Text id={`meetings.tabs.${tab}`} />
            </Tab>
          ))}
        </Tabs>
        <div id="agenda_panel" role="tabpanel" aria-labelledby={`agenda_${shown}`}>
          <Content type={type} />
        </div>
      </section>
    </UiMapElement>
  );
}
