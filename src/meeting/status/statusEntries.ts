/*
 * Holds the table of status messages from which StatusMessageStore and getAllMessages build what
 * is shown. Fixed parts are plain values; parts that depend on the situation are functions, which
 * buildStatusMessage calls with the values at hand when it builds the message. The store picks by
 * priority and not by place in the list, but the page of all messages follows the list. Keys must
 * be unique, since the store looks entries up by key and a second one would replace the first.
 */
import { HelpLinks } from '@/core/constants';
import { NativeShellHelpers, Platform, page } from '@/core/platform';
import { MediaActions } from '@/media';
import { InCallModalActions } from '@/meeting/state';
import { Site } from '@/session/site';
import type { StatusEntry, StatusLink } from './StatusMessage';

/**
 * Has a linkFunction and no linkUrl, so it is drawn as a button and stays where links to other
 * pages are hidden.
 */
const openSettings: StatusLink = {
  link: 'status_bar.settings',
  // Wrapped, so that the click event isn't handed on as an argument.
  linkFunction: () => InCallModalActions.showSettingsModal(),
};
/**
 * Also used under another label: REQUEST_UNAUTHORIZED spreads it and replaces the link text, so
 * its login button reloads the page.
 */
const reload: StatusLink = { link: 'status_bar.reload', linkFunction: () => page.location.reload() };

/** All that can be wrong in a meeting, the least important first. */
export const statusEntries = [
  {
    key: 'REQUEST_UNAUTHORIZED',
    priority: 3,
    type: 'error',
    content: 'errors.status_code_unauthorized',
    link: { ...reload, link: 'status_bar.login' },
    canBeDismissed: false,
  },
  {
    key: 'WEBRTC_GET_MIC_FAILED',
    priority: 15,
    type: 'error',
    content: 'errors.webrtc_get_mic_failed',
    link: openSettings,
  },
  {
    key: 'WEBRTC_MIC_NOT_READABLE',
    priority: 20,
    type: 'error',
    content: 'errors.webrtc_mic_not_readable',
    link: openSettings,
  },
  {
    key: 'WEBRTC_PERMISSION_DENIED',
    priority: 20,
    type: 'error',
    // Called without values, as for the plain form in the list of all messages, this gives the
    // browser text.
    content: ({ isMobileApp }) =>
      isMobileApp ? 'errors.browser_permission_denied.mobile_app' : 'errors.browser_permission_denied',
    // The phone app is asked about first: there the way out is the app's own settings, even if a
    // connection test was offered too.
    link: ({ isMobileApp, showConnectionTestLink }) => {
      if (isMobileApp)
        return { link: 'status_bar.settings', linkFunction: () => NativeShellHelpers.switchToAppSettings() };
      // Undefined spreads to nothing in buildStatusMessage, so the message then has neither a link
      // text nor a target.
      return showConnectionTestLink ? { link: 'status_bar.run_tests', linkUrl: '/system/test' } : undefined;
    },
    // In the phone app it stays until access is granted or a device works; elsewhere the viewer
    // may close it.
    canBeDismissed: ({ isMobileApp }) => !isMobileApp,
  },
  {
    key: 'VIDEO_WEBRTC_CAMERA_NOT_READABLE',
    about: 'video',
    priority: 24,
    type: 'error',
    content: 'errors.webrtc_camera_not_readable',
    link: openSettings,
  },
  {
    key: 'MIC_NOT_WORKING',
    priority: 25,
    type: 'warning',
    content: 'errors.mic_not_working',
    link: openSettings,
    // A function, because the site's details are read when the message is built and not when this
    // module loads. Without an address there is no help link.
    helpUrl: () => Site.getInfo('av_error_support_url'),
    resolvedMessage: 'errors.mic_not_working.resolved',
  },
  {
    key: 'VIDEO_RECEIVE_CONFIG_ERROR',
    priority: 40,
    type: 'error',
    content: 'errors.video_receive_config_error',
    link: reload,
    canBeDismissed: false,
  },
  {
    key: 'VIDEO_LIBRARY_INIT_ERROR',
    priority: 42,
    type: 'error',
    content: 'errors.video_library_init_error',
    link: reload,
    canBeDismissed: false,
  },
  {
    key: 'VIDEO_CONNECTION_ERROR',
    priority: 44,
    type: 'error',
    content: 'errors.video_connection_failed',
    link: reload,
    canBeDismissed: false,
  },
  {
    key: 'QUENZO_WEBSOCKET_MEDIA_TIMEOUT',
    priority: 45,
    type: 'error',
    content: 'errors.websocket_media_timeout',
    link: reload,
    canBeDismissed: false,
  },
  {
    key: 'VIDEO_RESERVATION_ERROR',
    priority: 46,
    type: 'error',
    content: 'errors.video_reservation_error',
    link: reload,
  },
  {
    key: 'PARTICIPANT_REACHABILITY',
    priority: 50,
    type: 'warning',
    content: 'errors.participants_unreachable',
    // Two names, the first of them Ann, give count 2 and name Ann. The store doesn't hold this
    // message for an empty list; the fallbacks of 1 and an empty name serve the list of all
    // messages, which passes no names.
    contentValues: ({ names = [] }) => ({ count: names.length || 1, name: names[0] ?? '' }),
    link: { link: 'status_bar.run_tests', linkUrl: '/system/test' },
  },
  {
    key: 'VIDEO_WEBRTC_CAMERA_NOT_FOUND',
    about: 'video',
    priority: 55,
    type: 'error',
    content: 'errors.video_webrtc_camera_not_found',
    link: openSettings,
  },
  {
    key: 'VIDEO_GENERIC_GUM_ERROR',
    about: 'video',
    priority: 58,
    type: 'error',
    content: 'errors.video_generic_gum_error',
    link: reload,
  },
  {
    key: 'VIDEO_DATA_CHANNEL_CLOSED',
    priority: 60,
    type: 'error',
    content: 'errors.video_data_channel_closed',
    // At first there is only the spinner. If the connection is still away after the store's 10
    // seconds, it builds the message again with manualRetry, and the button appears.
    link: ({ manualRetry }) =>
      manualRetry ? { link: 'status_bar.retry', linkFunction: MediaActions.restart } : undefined,
    canBeDismissed: false,
    showSpinner: true,
  },
  {
    key: 'VIDEO_CONFERENCE_ERROR',
    priority: 70,
    type: 'error',
    content: 'errors.video_conference_failed',
    link: reload,
  },
  {
    key: 'SCREEN_SHARING_UNSUPPORTED',
    priority: 77,
    type: 'error',
    content: 'errors.screen_sharing_unsupported',
  },
  {
    key: 'SCREEN_SHARING_PERMISSION_DENIED',
    priority: 78,
    type: 'error',
    // The store passes a helpUrl on a Mac if the site has one, so a Mac without that address gets
    // the general text.
    content: ({ helpUrl }) =>
      helpUrl ? 'errors.mac_screen_sharing_permission_denied' : 'errors.screen_sharing_permission_denied',
    // Handed through unchanged, so the text that was chosen by it and the help link appear
    // together.
    helpUrl: ({ helpUrl }) => helpUrl,
  },
  { key: 'SCREEN_SHARING_FAILED', priority: 79, type: 'error', content: 'errors.screen_sharing_failed' },
  {
    key: 'DESKTOP_SHELL_SCREEN_SHARING_ERROR',
    priority: 80,
    type: 'error',
    content: 'errors.desktop_shell_screen_sharing_error',
    link: reload,
  },
  {
    key: 'VIDEO_LOCAL_MEDIA_TRACK_MUTED',
    priority: 90,
    type: 'warning',
    content: 'errors.video_local_media_track_muted',
    link: { link: 'status_bar.more_info', linkUrl: HelpLinks.SCREEN_SHARING_INACTIVE },
    showSpinner: true,
  },
  {
    key: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY',
    priority: 100,
    type: 'error',
    content: 'errors.video_recording_stopped_unexpectedly',
  },
  {
    key: 'USING_BROWSER_WITH_ISSUES',
    priority: 120,
    type: 'warning',
    content: 'errors.using_browser_with_issues',
    // Asked when the message is built. A deployment without an update address still gets the
    // warning, but no link.
    link: () => {
      const linkUrl = Platform.deployment.browserUpdateUrl;
      return linkUrl ? { link: 'status_bar.update', linkUrl } : undefined;
    },
  },
  {
    key: 'I_AM_UNMUTED',
    priority: 150,
    type: 'success',
    content: 'hotkey.me.unmuted',
    canBeDismissed: false,
    usesOverlay: true,
  },
] as const satisfies readonly StatusEntry[];

/**
 * The union of the literal keys above, kept exact by "as const". The store's and the page's tables
 * are typed with it, so a renamed or removed key fails to compile wherever it is still used there.
 */
export type StatusKey = (typeof statusEntries)[number]['key'];
