import type { FeatureFlagName } from '@/core/constants';
import type { MessageId } from '@/locales';
import type { StreamingTargetSettings } from '@/session/account';

/** What has to be switched on for a target to be offered. */
export const STREAMING_TARGET_FLAGS: Readonly<Record<string, FeatureFlagName>> = {
  ORVIK: 'FEATURE_FLAG_ORVIK_STREAMING',
  YOUTUBE: 'FEATURE_FLAG_YOUTUBE_STREAMING',
  CUSTOM: 'FEATURE_FLAG_YOUTUBE_STREAMING',
};

/** Services that are known by their picture and their name. */
export const STREAMING_TARGET_NAMES: Readonly<Record<string, MessageId>> = {
  YOUTUBE: 'streaming_target.YOUTUBE',
};

/** Where people find what a target's fields ask for. */
export const STREAMING_TARGET_LINKS: Readonly<Record<string, string>> = {
  YOUTUBE: 'https://www.youtube.com/live_dashboard',
};

/** The texts that a target needs, in the service's order. */
export const fieldsOf = ({ target: _, enabled: __, ...fields }: StreamingTargetSettings) =>
  Object.entries(fields).map(([key, value]) => ({ key, value: String(value ?? '') }));
