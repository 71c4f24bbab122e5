import type { FeatureFlagSetting } from '@/core/features';

/** The phone app. */
export const APP_EDITION_FLAGS: readonly FeatureFlagSetting[] = [
  { name: 'FEATURE_FLAG_NO_ACCOUNT_DELETION', active: true },
  { name: 'FEATURE_FLAG_NO_ACCOUNT_CREATION', active: true },
  { name: 'FEATURE_FLAG_NO_CALL_SUMMARY_SIGNUP_INFO', active: true },
  { name: 'FEATURE_FLAG_NO_CALL_SUMMARY_BUTTONS_ON_NO_ACCOUNT', active: true },
  { name: 'FEATURE_FLAG_NO_TOLL_FREE_SCHEDULING', active: true },
  { name: 'FEATURE_FLAG_FULL_DIALIN_LIST', active: true },
  { name: 'FEATURE_FLAG_MICROPHONE_ORGANIZATION', active: true },
  { name: 'FEATURE_FLAG_SECTION_ORGANIZATION', active: true },
  { name: 'FEATURE_FLAG_LOGIN_ORGANIZATION', active: true },
  { name: 'FEATURE_FLAG_SOCIAL_MEDIA_SHARING', active: false },
];

/** The page that the service gives browsers. */
export const WEB_EDITION_FLAGS: readonly FeatureFlagSetting[] = [
  // the mascot is drawn like nothing else here, and keeps its green under every brand
  { name: 'FEATURE_FLAG_SHOW_TUFFLET', active: false },
  { name: 'FEATURE_FLAG_BILLING_UI', active: true },
  { name: 'FEATURE_FLAG_FACEBOOK_LOGIN', active: true },
  { name: 'FEATURE_FLAG_GOOGLE_LOGIN', active: true },
  // no address book elsewhere is connected to the service: contacts come from files
  { name: 'FEATURE_FLAG_OUTLOOK_IMPORT', active: false },
  { name: 'FEATURE_FLAG_NEW_HOLD_MUSIC', active: true, final: true },
];
