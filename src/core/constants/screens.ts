import type { ValueOf } from './ValueOf';

export const SupportModalTab = {
  CONNECT: 'SUPPORT_MODAL_CONNECT_TAB',
  DIAL_INS: 'SUPPORT_MODAL_DIAL_INS_TAB',
} as const;
export type SupportModalTab = ValueOf<typeof SupportModalTab>;

export const MeetingListTab = { TODAY: 'today', PAST: 'past', UPCOMING: 'upcoming' } as const;
export type MeetingListTab = ValueOf<typeof MeetingListTab>;

export const SettingsModalTab = {
  SELECT_DEVICE_TAB: 'SELECT_DEVICE_TAB',
  VIRTUAL_BACKGROUND_TAB: 'VIRTUAL_BACKGROUND_TAB',
  CONFERENCE_MODE_TAB: 'CONFERENCE_MODE_TAB',
} as const;
export type SettingsModalTab = ValueOf<typeof SettingsModalTab>;

export const SidebarTab = {
  POLL: 'POLL',
  CHAT: 'CHAT',
  PARTICIPANT_LIST: 'PARTICIPANT_LIST',
  INVITE_PARTICIPANTS: 'INVITE_PARTICIPANTS',
} as const;
export type SidebarTab = ValueOf<typeof SidebarTab>;

/** Classes that mark the page as a whole. */
export const PageClass = {
  IN_CALL_PAGE: 'body--in-call-page',
  /** On the root element and the body while the call page is dark. */
  DARK_THEME: 'dark-theme',
} as const;

export const PageSelector = {
  /** Scrolls where the window itself doesn't. */
  CONTENT: '.content',
  /** Holds the console's pages. */
  MAIN: '.main',
} as const;

export const ElementId = {
  /** The call page's root element while a recorder runs it. */
  RECORDER: '_recorder',
  TOGGLE_PARTICIPANTS: '_toggle_participants',
} as const;

/** Names of the channels between windows of the same origin. */
export const BroadcastName = { CONFERENCE_CALL_FEEDBACK: 'CONFERENCE_CALL_FEEDBACK' } as const;
export type BroadcastName = ValueOf<typeof BroadcastName>;
