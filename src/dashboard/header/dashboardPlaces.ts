import { Paths } from '@/core/constants';
import type { MessageId } from '@/locales';
import type { IconName } from '@/ui/icon/Icon';

export interface Place {
  readonly id: string;
  readonly to: string;
  readonly icon: IconName;
  readonly label: MessageId;
  /** Every address that belongs to it. */
  readonly paths: readonly string[];
  /** Not on phones, where the menu has it. */
  readonly wideOnly?: boolean;
}

export interface Offers {
  /** The account's kind of dashboard; neither is the classic one. */
  readonly isVideo: boolean;
  readonly isAudio: boolean;
  readonly isPodcastSite: boolean;
  readonly hasShows: boolean;
  readonly hasWebinars: boolean;
  readonly hasChat: boolean;
  readonly hasDrive: boolean;
  readonly hasContacts: boolean;
}

const place = (
  id: string,
  to: string,
  icon: IconName,
  label: MessageId,
  more: Partial<Place> = {},
): Place => ({ id, to, icon, label, paths: [to], ...more });

/**
 * Where a signed-in person can go from every page, in order. Whose home page is the podcasts finds their meetings while
 * one is in progress: it is their way back into it.
 */
export function dashboardPlaces(offers: Offers, isMeetingNow = false): readonly Place[] {
  const { isVideo, isAudio, isPodcastSite, hasShows, hasWebinars, hasChat, hasDrive, hasContacts } = offers;
  const shows = { paths: [Paths.SHOWS, Paths.SHOW] };
  const home = isVideo
    ? place('tab_conference', Paths.AGENDA, 'calendar', 'dashboard.navbar.meet', {
        paths: ['/conf/conferences'],
      })
    : place('tab_conference', Paths.AGENDA, 'video-camera', 'dashboard.navbar.conference', {
        paths: ['/conf/conferences'],
      });
  const podcasts = place(
    isPodcastSite ? 'tab_podcasts' : 'tab_shows',
    Paths.SHOWS,
    'podcast',
    'dashboard.navbar.podcasts',
    shows,
  );
  return [
    hasShows ? podcasts : home,
    isPodcastSite && place('tab_studio', Paths.STUDIO, 'video-camera', 'dashboard.navbar.studio'),
    isPodcastSite && place('tab_analytics', Paths.ANALYTICS, 'chart-pie', 'dashboard.navbar.analytics'),
    (isAudio || (hasShows && isMeetingNow)) &&
      place(
        'tab_meetings',
        hasShows && isMeetingNow ? Paths.MEETINGS_UPCOMING : Paths.MEETINGS,
        'calendar',
        // as all hosts know it
        isVideo ? 'dashboard.navbar.meet' : 'dashboard.navbar.meetings',
        { paths: [Paths.MEETINGS] },
      ),
    hasWebinars &&
      place('tab_webinars', Paths.WEBINARS, 'desktop', 'dashboard.navbar.menu.webinars', { wideOnly: true }),
    hasChat && place('tab_chat', Paths.CHAT, 'message-circle', 'dashboard.navbar.menu.chat'),
    hasContacts && place('tab_contacts', Paths.ADDRESS_BOOK, 'users', 'dashboard.navbar.menu.contacts'),
    isPodcastSite &&
      place('tab_settings', Paths.SETTINGS, 'gear', 'dashboard.navbar.menu.settings', { wideOnly: true }),
    hasDrive && place('tab_drive', Paths.DRIVE, 'cloud', 'dashboard.navbar.menu.drive', { wideOnly: true }),
  ].filter((one): one is Place => one !== false);
}

/** Whether the address is this path or lies below it. */
export const isAt = (pathname: string, path: string) => `${pathname}/`.startsWith(`${path}/`);
