/*
 * Decides which entries the menu has, in which order, and what each one does. Small builders
 * (general, places, signIn) return lists in which an entry that doesn't apply is false, and
 * present removes those gaps. Guests get the general entries first and signing in second; everyone
 * else gets the places first, then the general entries with signing out at the end.
 */
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { AccountActions } from '@/session/account';
import type { IconName } from '@/ui/icon/Icon';
import { ModalActions } from '@/ui/modal';
import { LateSupportModal } from '../support/LateSupportModal';

/**
 * Entries made by the entry helper carry either href or onAction, not both.
 */
export interface MenuEntry {
  readonly id: string;
  readonly icon: IconName;
  readonly label: MessageId;
  /** Where it leads, or what it does. */
  readonly href?: string;
  readonly onAction?: () => void;
}

export interface MenuOffers {
  readonly isGuest: boolean;
  readonly isAdmin: boolean;
  readonly isNewDashboard: boolean;
  /** On phones the line of places has no room for these two. */
  readonly hasWebinars: boolean;
  readonly hasDrive: boolean;
  readonly hasContacts: boolean;
  readonly hasShows: boolean;
  readonly hasDownloads: boolean;
  readonly canCreateAccount: boolean;
  /**
   * Null, undefined, false and an empty string all mean that there is no entry for a public
   * profile.
   */
  readonly publicUsername: string | false | null | undefined;
  readonly organizationId: number | undefined;
}

/**
 * The type of the last argument decides: Paths.SETTINGS is a string and becomes href, while
 * openConnectionTest is a function and becomes onAction.
 */
const entry = (id: string, icon: IconName, label: MessageId, does: string | (() => void)): MenuEntry => ({
  id,
  icon,
  label,
  ...(typeof does === 'string' ? { href: does } : { onAction: does }),
});

/** The test is a page of its own, which the phone app shows in the system's browser. */
const openConnectionTest = () =>
  Platform.isPhoneShell()
    ? void RequestHelper.openWindow(Paths.CONNECTION_TEST, '_system')
    : RequestHelper.goToUrl(Paths.CONNECTION_TEST);

/**
 * Only false itself is dropped. A condition that may yield another falsy value, such as an empty
 * string or undefined, has to go through Boolean first, as publicUsername does, or that value
 * would stay in the list as if it were an entry.
 */
const present = (entries: readonly (MenuEntry | false)[]) =>
  entries.filter((one): one is MenuEntry => one !== false);

const general = ({ hasDownloads }: MenuOffers) => [
  hasDownloads && entry('downloads', 'download', 'dashboard.navbar.menu.downloads', Paths.DOWNLOADS),
  entry('connection_test', 'signal-high', 'dashboard.navbar.menu.connection_test', openConnectionTest),
  entry(
    'item_help',
    'support',
    'dashboard.navbar.menu.help',
    () => void RequestHelper.openWindow(Paths.SUPPORT, '_blank'),
  ),
];

/**
 * The order here is the order on screen. An admin without an organizationId is led to
 * Paths.SUPER_ADMIN instead of Paths.ADMIN. The public name is encoded, so that a name like "a/b"
 * stays one segment of the path, "a%2Fb".
 */
const places = (offers: MenuOffers) => [
  entry('item_settings', 'gear', 'dashboard.navbar.menu.settings', Paths.SETTINGS),
  offers.hasWebinars && entry('item_webinars', 'desktop', 'dashboard.navbar.menu.webinars', Paths.WEBINARS),
  offers.hasDrive && entry('item_drive', 'cloud', 'dashboard.navbar.menu.drive', Paths.DRIVE),
  // Companies are run from a computer.
  offers.isAdmin &&
    !Platform.isOnIos() &&
    !Platform.isOnAndroid() &&
    entry(
      'item_admin_control',
      'lock',
      offers.isNewDashboard ? 'dashboard.navbar.menu.admin_billing' : 'dashboard.navbar.menu.admin',
      offers.organizationId ? Paths.ADMIN : Paths.SUPER_ADMIN,
    ),
  Boolean(offers.publicUsername) &&
    entry(
      'item_public_profile',
      'globe',
      'dashboard.navbar.menu.public_profile',
      `/user/${encodeURIComponent(String(offers.publicUsername))}`,
    ),
  offers.hasContacts &&
    entry('item_address_book', 'group', 'dashboard.navbar.menu.contacts', Paths.ADDRESS_BOOK),
  entry('item_recordings', 'record', 'dashboard.navbar.menu.recordings', Paths.RECORDINGS),
  !offers.hasShows &&
    entry('item_conference_details', 'info', 'dashboard.navbar.menu.conference_details', () =>
      ModalActions.show(<LateSupportModal />),
    ),
];

/**
 * Both entries lead to the same page, so they need different ids to be told apart as keys.
 */
const signIn = ({ canCreateAccount }: MenuOffers) => [
  entry('item_sign_in', 'sign-in', 'dashboard.navbar.menu.sign_in', Paths.LOGIN),
  canCreateAccount &&
    entry('item_create_account', 'user-add', 'dashboard.navbar.menu.create_account', Paths.LOGIN),
];

/**
 * Depends on no offer, so one entry is made when the module loads and shared by all calls.
 */
const signOut = entry('item_sign_out', 'sign-out', 'dashboard.navbar.menu.sign_out', () => {
  void AccountActions.signOut();
});

/** What the menu offers, in two groups. */
export const menuEntries = (offers: MenuOffers): readonly [MenuEntry[], MenuEntry[]] =>
  offers.isGuest
    ? [present(general(offers)), present(signIn(offers))]
    : [present(places(offers)), present([...general(offers), signOut])];
