/*
 * Switches between upcoming and past studio sessions on the same page. Unlike tabs that follow the
 * address, the choice is kept in component state, so it is lost on unmount and begins again with
 * the upcoming ones.
 */
import { useState } from 'react';
import { MeetingListTab } from '@/core/constants';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { MonthSteps, PastMeetingsTab, PastSearch, UpcomingMeetingsTab } from './MeetingTabs';

const { PAST, UPCOMING } = MeetingListTab;

/** The sessions of a podcast studio. */
export function StudioSessionsTabs() {
  const say = useMessage();
  // The tab row's end, the panel's label and its content all derive from this. Any value other
  // than UPCOMING shows the past sessions.
  const [tab, setTab] = useState<string>(UPCOMING);
  return (
    <section className="page__wide">
      <Tabs
        initialTab={tab}
        aria-label={say('dashboard.studio.title')}
        end={tab === UPCOMING ? <MonthSteps /> : <PastSearch />}
        onChange={setTab}
      >
        {[UPCOMING, PAST].map((name) => (
          <Tab key={name} name={name} id={`sessions_${name}`} aria-controls="panel_sessions">
            <Text id={`meetings.tabs.${name}`} />
          </Tab>
        ))}
      </Tabs>
      <div id="panel_sessions" role="tabpanel" aria-labelledby={`sessions_${tab}`}>
        {tab === UPCOMING ? <UpcomingMeetingsTab isPormielStudio /> : <PastMeetingsTab isPormielStudio />}
      </div>
    </section>
  );
}
