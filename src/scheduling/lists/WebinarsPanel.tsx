/*
 * Lays out the webinars page, with the path deciding which tab is shown. The tab in turn picks
 * both the control at the end of the tab bar and the list below, so month steps go with upcoming
 * webinars and the search field with past ones. Changing tabs navigates rather than setting state.
 */
import { Navigate, useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { buttonClasses } from '@/ui/button/Button';
import { Page, PageHead } from '@/ui/frames/Page';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { ScheduleLink, useMayPlan } from '../schedule-link';
import { MonthSteps } from './MonthSteps';
import { PastConferences } from './PastConferences';
import { PastSearch } from './PastSearch';
import { UpcomingConferencesByMonth } from './UpcomingConferencesByMonth';

/**
 * Each name serves as the end of a path, the name of a tab and part of a message id, so a new one
 * needs its own webinar.tabs message.
 */
const TABS = ['upcoming', 'past'] as const;
const pathOf = (tab: string) => `${Paths.WEBINARS}/${tab}`;

/** The webinars that somebody gives or speaks in, to come and past. */
export function WebinarsPanel() {
  const say = useMessage();
  const { pathname } = useLocation();
  const mayPlan = useMayPlan(true);
  // One slash at the end is ignored, so "/upcoming" and "/upcoming/" give the same tab; a deeper
  // or unknown path gives undefined.
  const tab = TABS.find((name) => pathname.replace(/\/$/, '') === pathOf(name));
  // Replacing the entry keeps the unmatched path out of the history; otherwise the back button
  // would lead to it and straight here again.
  if (!tab) return <Navigate replace to={pathOf('upcoming')} />;
  return (
    <Page kind="full" className="meetings-panel">
      <title>{say('webinar.heading')}</title>
      <PageHead title={<Text id="webinar.heading" />}>
        {mayPlan && (
          <ScheduleLink id="new-webinar" pathname={Paths.SCHEDULE_WEBINAR} className={buttonClasses({})}>
            <Text id="webinar.tabs.button.schedule" />
          </ScheduleLink>
        )}
      </PageHead>
      <Tabs
        initialTab={tab}
        aria-label={say('webinar.heading')}
        end={tab === 'upcoming' ? <MonthSteps /> : <PastSearch />}
        onChange={(name) => name !== tab && RequestHelper.navigate(pathOf(name))}
      >
        {TABS.map((name) => (
          <Tab key={name} name={name} id={`webinars_${name}`} aria-controls="panel_webinars">
            <Text id={`webinar.tabs.${name}`} />
          </Tab>
        ))}
      </Tabs>
      <div id="panel_webinars" role="tabpanel" aria-labelledby={`webinars_${tab}`}>
        {tab === 'upcoming' ? <UpcomingConferencesByMonth isWebinar /> : <PastConferences webinar />}
      </div>
    </Page>
  );
}
