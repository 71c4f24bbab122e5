const MEETINGS = '/conf/meetings';
const SETTINGS = '/conf/settings/general';

/** The client's own paths. A screen appends "/" and its part: a meeting's code, a record's id, a tab. */
export const Paths = {
  START: '/',
  SITE_ADDRESS: '/url?back=1',
  LOGIN: '/login',
  LOGIN_FORM: '/login/login',
  LOGIN_SIGN_IN: '/login/sign-in?back=1',
  LOGIN_SIGN_UP: '/login/sign-up',
  LOGIN_RESET_PASSWORD: '/login/reset-password',
  LOGIN_ACCESS_CODE: '/login/access-code',
  LOGIN_CHILD_DOMAIN_LOGOUT: '/login/child_domain_logout',

  DASHBOARD: '/conf',
  AGENDA: '/conf/conferences/create',
  MEETINGS,
  MEETINGS_PAST: `${MEETINGS}/past`,
  MEETINGS_UPCOMING: `${MEETINGS}/upcoming`,
  RECORDINGS: '/conf/apps/recordings',
  DOWNLOADS: '/conf/apps/downloads',
  SETTINGS,
  SETTINGS_RECORDING: `${SETTINGS}/recording`,

  SCHEDULE: '/conf/conferences/schedule',
  WEBINARS: '/conf/webinars',
  SCHEDULE_WEBINAR: '/conf/webinars/schedule',
  SCHEDULE_STUDIO: '/conf/studio/schedule',

  CALL: '/conf/call',
  WEBINAR_VIEWER: '/webinar',
  LIVE_STREAM_VIEWER: '/livestream',
  DIAL_IN_NUMBERS: '/participant_call_in_numbers',
  CONNECTION_TEST: '/system/test',

  CHAT: '/conf/chat',
  ADDRESS_BOOK: '/conf/address_book',
  DRIVE: '/conf/drive',
  CONTENT_LIBRARY: '/conf/drive/content_library',

  DASHBOARD_SUMMARY: '/conf/summary',
  SUMMARY: '/summary',

  STUDIO: '/conf/studio',
  ANALYTICS: '/conf/analytics',
  SHOWS: '/conf/shows',
  SHOW: '/conf/show',
  ADD_SHOW: '/conf/shows/add',
  IMPORT_SHOW: '/conf/shows/import',
  PUBLIC_SHOW: '/show',
  PUBLIC_EPISODE: '/episode',
  BROWSE: '/browse',

  ADMIN: '/admin/',
  SUPER_ADMIN: '/super-admin/',

  SUPPORT: '/support',
  PRIVACY_POLICY: '/privacy_policy',
  TERMS: '/terms_and_conditions',
  ADD_TO_SLACK: '/addtoslack',
  ADD_TO_TEAMS: '/addtoteams',
} as const;

/** Where somebody meets others, or watches them. Each goes on with the meeting's number. */
export const MEETING_PATHS: readonly string[] = [
  Paths.CALL,
  '/breakout',
  '/studio',
  Paths.WEBINAR_VIEWER,
  Paths.LIVE_STREAM_VIEWER,
];
/** At the end of a meeting's address: it is over, at least for whoever looks at this page. */
export const MEETING_ENDED = '#ended';

/** Articles among the service's own help pages. */
export const HelpLinks = {
  SCREEN_SHARING_INACTIVE: '/support/articles/screen-sharing-inactive',
  NOBODY_HEARS_ME: '/support/articles/participants-cannot-see-or-hear-me',
  END_TO_END_ENCRYPTION: '/support/articles/end-to-end-encryption',
} as const;
