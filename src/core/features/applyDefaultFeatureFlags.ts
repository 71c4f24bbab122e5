/*
 * Puts together the start-up list of flags and sends it off as one action. Flags that depend on
 * the address, the platform or the session are worked out on each call; the others are on if they
 * stand in the default set and off if not. The bare import of the store makes sure that it exists
 * before the list is dispatched.
 */
import { FEATURE_FLAGS, type FeatureFlagName, SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import type { FeatureFlagSetting } from './FeatureFlag';
import { FeatureServerActions } from './FeatureServerActions';
import './Features';

/**
 * Consulted only for flags that are not settled by circumstance below; a name listed in both
 * places takes its value from there.
 */
const onByDefault = new Set<FeatureFlagName>([
  'FEATURE_FLAG_DEVICE_CHANGE',
  'FEATURE_FLAG_MODERATOR_CONTROLS',
  'FEATURE_FLAG_PARTICIPANT_LIST',
  'FEATURE_FLAG_INSIGHT_BAR',
  'FEATURE_FLAG_DOWNLOADS_PAGE',
  'FEATURE_FLAG_INVITATION_SETTINGS',
  'FEATURE_FLAG_RECORDING_PHONE_PLAYBACK',
  'FEATURE_FLAG_JOIN_CONFERENCE',
  'FEATURE_FLAG_JOIN_SETTINGS',
  'FEATURE_FLAG_SOCIAL_MEDIA_SHARING',
  'FEATURE_FLAG_DIAL_IN_INSTRUCTIONS',
  'FEATURE_FLAG_VIEW_ONLY',
  'FEATURE_FLAG_DOCSHARE',
  'FEATURE_FLAG_SHOW_LOGIN',
  'FEATURE_FLAG_SHOW_KICK',
  'FEATURE_FLAG_SHOW_TIMER',
  'FEATURE_FLAG_SHOW_INFO',
  'FEATURE_FLAG_SHOW_PARTICIPANT_COUNT',
  'FEATURE_FLAG_PUSH2TALK',
  'FEATURE_FLAG_PARTICIPANT_LIST_INVITE',
  'FEATURE_FLAG_MEDIA_STATS',
  'FEATURE_FLAG_STAGE_VIEW',
  'FEATURE_FLAG_RESTRICTED_SCHEDULING_MODERATOR',
  'FEATURE_FLAG_CHANGE_CONFERENCE_MODE_IN_CALL',
]);

/** Flags that come into being with the service's first list. */
const unknownAtStart = new Set<FeatureFlagName>([
  'FEATURE_FLAG_HIDE_MEETING_INFORMATION_CARD',
  'FEATURE_FLAG_UNLIMITED_FILES_RETENTION',
  'FEATURE_FLAG_TEAM_CHAT_SEARCH',
]);

/** Gives every flag the value that holds until the edition, the service or a person says otherwise. */
export function applyDefaultFeatureFlags(): void {
  // Either spelling in the address is enough: layout=strip or strip_layout=true.
  const strip =
    RequestHelper.getQueryStringValue('layout') === 'strip' ||
    RequestHelper.getQueryStringValue('strip_layout') === 'true';
  const onPhone = Platform.isMobileOrTablet() || Platform.isPhoneShell();
  // Where final is true, the service's list can't change the value. Video starts switched off in
  // both cases: with video support the service may grant it, without support it stays off whatever
  // the service sends.
  const byCircumstance: FeatureFlagSetting[] = [
    { name: 'FEATURE_FLAG_DEBUG_LOGGING', active: !Platform.isProductionMode() },
    { name: 'FEATURE_FLAG_VIDEO', active: false, final: !Platform.supportsVideo() },
    { name: 'FEATURE_FLAG_MULTI_CAMERA', active: false, final: onPhone },
    { name: 'FEATURE_FLAG_FULLSCREEN_POPOUT', active: false, final: onPhone },
    { name: 'FEATURE_FLAG_POPOUT', active: false, final: onPhone },
    {
      name: 'FEATURE_FLAG_RECORDER_MODE',
      active: Boolean(Platform.getSessionValue(SessionKeys.RECORDER_NAME)),
      final: true,
    },
    { name: 'FEATURE_FLAG_STRIP_MODE', active: strip },
    { name: 'FEATURE_FLAG_HIDE_HEADER_SECTION', active: strip },
    { name: 'FEATURE_FLAG_HIDE_EXTRA_TILE_CONTROLS', active: strip },
    { name: 'FEATURE_FLAG_LIMIT_RES_TO_180', active: strip },
    { name: 'FEATURE_FLAG_SWITCH_VIDEO_CALL', active: !strip, final: strip },
    {
      name: 'FEATURE_FLAG_OBSERVER_MODE',
      active: RequestHelper.getQueryStringValue('observer') === 'true',
    },
    {
      name: 'FEATURE_FLAG_MATCH_LAST_N',
      active: RequestHelper.getQueryStringValue('tracklastn') === 'true',
    },
  ];
  // Flags unknown at the start are counted as settled so that they get no entry at all. Until one
  // arrives, reading it from the store throws instead of answering false.
  const settled = new Set([...unknownAtStart, ...byCircumstance.map(({ name }) => name)]);
  // Leaving out the settled names gives each flag a single entry, so the order of the two parts
  // below doesn't matter.
  const fixed = FEATURE_FLAGS.filter((name) => !settled.has(name));
  FeatureServerActions.receiveFeatureFlags([
    ...fixed.map((name) => ({ name, active: onByDefault.has(name) })),
    ...byCircumstance,
  ]);
}
