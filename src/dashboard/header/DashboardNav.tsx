/*
 * Draws the places in the header: a single sign-in link for guests, otherwise the tabs that
 * dashboardPlaces picks. useOffers gathers feature flags, account kind, site and hidden elements
 * into one Offers object, and DashboardTabs turns the resulting places into TopPlace elements.
 * Along the way it adds the counts of begun meetings and unread chat messages, and the active
 * place sets the document's title.
 */
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { useHiddenElements, useTheme } from '@/ui/contexts';
import { TopPlace } from '@/ui/frames/TopBar';
import { UI_MAP_IDS } from '@/ui/hideable';
import { Text, useMessage } from '@/ui/text';
import { UpcomingConferencesStore, useBegun } from '@/upcoming';
import { DashboardActions } from '../../session/dashboard';
import { dashboardPlaces, isAt, type Offers } from './dashboardPlaces';
import { useUnreadMessages } from './useUnreadMessages';

/**
 * The order of these keys matters: useOffers takes the values by position, so a flag added or
 * moved here has to move in its destructuring too.
 */
const FLAGS = {
  hasShows: 'FEATURE_FLAG_SHOWS_MANAGER',
  hasWebinars: 'FEATURE_FLAG_WEBINAR',
  hasChat: 'FEATURE_FLAG_ENTERPRISE_CHAT',
  hasDrive: 'FEATURE_FLAG_DRIVE',
} as const;

function useOffers(): Offers {
  const { hiddenElements } = useHiddenElements();
  const [hasShows = false, hasWebinars = false, hasChat = false, hasDrive = false] = useStore(Features, () =>
    Object.values(FLAGS).map((flag) => Features.enabled(flag)),
  );
  const [isVideo = false, isAudio = false] = useStore(Account, () => [
    Account.isDashboardVideo(),
    Account.isDashboardAudio(),
  ]);
  const isPodcastSite = useStore(Site, Site.isPormiel);
  const hasContacts = !hiddenElements.includes(UI_MAP_IDS.DASHBOARD_CONTACT_MENU);
  return { isVideo, isAudio, isPodcastSite, hasShows, hasWebinars, hasChat, hasDrive, hasContacts };
}

/** Only the menu leads to the settings; other pages are named by their place here. */
function SettingsTitle() {
  const say = useMessage();
  const { pathname } = useLocation();
  return isAt(pathname, Paths.SETTINGS) && <title>{say('dashboard.navbar.menu.settings')}</title>;
}

/** The places of somebody who is signed in. */
function DashboardTabs() {
  const say = useMessage();
  const { pathname } = useLocation();
  const { navbarHideLabels } = useTheme();
  const active = useStore(UpcomingConferencesStore, UpcomingConferencesStore.getActiveConferences);
  // Two different measures of the same list: any active conference can bring up the meetings place
  // for hosts with shows, but the number on it counts just those that useBegun returns.
  const inProgress = useBegun(active).length;
  const offers = useOffers();
  const unread = useUnreadMessages(offers.hasChat);
  // Picks the one place that carries the meeting count. An audio account without shows has both
  // tab_conference and tab_meetings, and the count then goes to tab_conference. With shows there
  // is no tab_conference, so tab_meetings takes it.
  const meetings = offers.hasShows ? 'tab_meetings' : 'tab_conference';
  return dashboardPlaces(offers, active.length > 0).map(({ id, to, icon, label, paths, wideOnly }) => {
    // Inside this callback the name means "this place is the current one" and hides the list of
    // conferences above. A place matches its paths and whatever lies below them:
    // "/conf/conferences/create" belongs to "/conf/conferences", "/conf/conferences2" does not.
    const active = paths.some((path) => isAt(pathname, path));
    return (
      <TopPlace
        key={id}
        id={id}
        to={to}
        icon={icon}
        active={active}
        wideOnly={wideOnly}
        iconOnly={navbarHideLabels && !offers.isPodcastSite}
        onClick={() => DashboardActions.toggleMenu(false)}
        {...(id === meetings && {
          count: inProgress,
          countLabel: `${inProgress} ${say('conferences_list.item.in_progress')}`,
        })}
        {...(id === 'tab_chat' && {
          count: unread,
          countLabel: say('dashboard.navbar.unread_messages', { count: unread }),
        })}
      >
        {active && <title>{say(label)}</title>}
        <Text id={label} />
      </TopPlace>
    );
  });
}

export function DashboardNav({ isGuest }: { isGuest: boolean }) {
  const { navbarHideLabels } = useTheme();
  if (!isGuest)
    return (
      <>
        <SettingsTitle />
        <DashboardTabs />
      </>
    );
  return (
    <TopPlace id="tab_sign_in" to={Paths.LOGIN} icon="sign-in" active={false} iconOnly={navbarHideLabels}>
      <Text id="dashboard.navbar.menu.sign_in" />
    </TopPlace>
  );
}
