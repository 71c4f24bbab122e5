/*
 * Shows the signed-in person or guest at the top of a menu and, below, the entries that apply to
 * them. useOffers gathers account data, feature flags, hidden elements and platform facts into one
 * plain object, and menuEntries turns that object into two groups. Items draws each group, the
 * first under the person's name and the second below a dividing line. Since useOffers reads the
 * stores through hooks, a change there leads to a new set of entries.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { Site } from '@/session/site';
import { Avatar } from '@/ui/avatar/Avatar';
import { AppVersion } from '@/ui/brand/AppVersion';
import { useAccount, useHiddenElements } from '@/ui/contexts';
import { UI_MAP_IDS } from '@/ui/hideable';
import { PHONE_LAYOUT } from '@/ui/layout/breakpoints';
import { Menu, MenuItem, MenuLine, MenuSection } from '@/ui/menu';
import { Text, useMessage } from '@/ui/text';
import { type MenuEntry, type MenuOffers, menuEntries } from './menuEntries';
import './dashboard-menu.css';

type Props = Pick<MenuOffers, 'isGuest' | 'isAdmin' | 'isNewDashboard'>;

/** Where the places stand at the foot of the page. */
const isNarrow = () => window.matchMedia(PHONE_LAYOUT).matches;

/**
 * The three facts in the props pass through unchanged; the rest is worked out here, so that
 * menuEntries needs no hooks.
 */
function useOffers(who: Props): MenuOffers {
  const { public_username, organization_id } = useAccount();
  const { hiddenElements } = useHiddenElements();
  const hasApps = useStore(Site, Site.hasApps);
  // The names on the left match the flags by position, so a flag added or moved in the list needs
  // the same change on both sides.
  const [webinars, drive, profile, shows, downloads, isClosed] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_WEBINAR'),
    Features.enabled('FEATURE_FLAG_DRIVE'),
    Features.enabled('FEATURE_FLAG_PUBLIC_USERNAME'),
    Features.enabled('FEATURE_FLAG_SHOWS_MANAGER'),
    Features.enabled('FEATURE_FLAG_DOWNLOADS_PAGE'),
    Features.enabled('FEATURE_FLAG_NO_ACCOUNT_CREATION'),
  ]);
  // The window's width is read during render without a listener, so webinars and drive follow a
  // resize only when something else renders the menu again.
  return {
    ...who,
    hasWebinars: Boolean(webinars) && isNarrow(),
    hasDrive: Boolean(drive) && isNarrow(),
    hasContacts: !hiddenElements.includes(UI_MAP_IDS.DASHBOARD_CONTACT_MENU),
    hasShows: Boolean(shows),
    hasDownloads: Boolean(downloads) && hasApps && !Platform.isPhoneShell(),
    canCreateAccount: !isClosed,
    publicUsername: profile && public_username,
    organizationId: organization_id,
  };
}

/**
 * Without a person the guest text stands alone. The PIN needs both showPin and a PIN on the
 * person.
 */
function Who({ showPin }: { showPin: boolean }) {
  const { person } = useAccount();
  if (!person) return <Text id="conference_details.instructions.guest" />;
  return (
    <span className="dashboard-menu__who fs-exclude">
      <Avatar name={person.name} src={person.picture_url} />
      <span>
        <span className="dashboard-menu__name">{person.name}</span>
        {person.email}
        {showPin && person.pin && (
          <span className="dashboard-menu__pin">
            <Text id="how_to_join.pin" /> {person.pin}
          </span>
        )}
      </span>
    </span>
  );
}

/**
 * The label is taken out because MenuItem gets it as translated text; the id, icon and href or
 * onAction are handed on as they are.
 */
function Items({ entries }: { entries: readonly MenuEntry[] }) {
  const say = useMessage();
  return entries.map(({ label, ...entry }) => (
    <MenuItem key={entry.id} textValue={say(label)} {...entry}>
      <Text id={label} />
    </MenuItem>
  ));
}

/** Places and deeds that have no tab of their own, under the name of the signed-in person. */
export function DashboardMenu(props: Props) {
  const say = useMessage();
  const offers = useOffers(props);
  const [first, second] = menuEntries(offers);
  const isDeveloper = useStore(Features, () => Features.enabled('FEATURE_FLAG_DEVELOPER'));
  return (
    <Menu className="dashboard-menu" aria-label={say('dashboard.navbar.menu.title')}>
      <MenuSection title={<Who showPin={offers.hasShows} />}>
        <Items entries={first} />
      </MenuSection>
      <MenuLine />
      <Items entries={second} />
      {(isDeveloper || Platform.isPhoneShell()) && (
        <MenuItem id="git_tag" disabled textValue={AppVersion()}>
          <Text id="git_tag_version" />
          <AppVersion />
        </MenuItem>
      )}
    </Menu>
  );
}
