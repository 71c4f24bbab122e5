export { applyDefaultFeatureFlags } from './applyDefaultFeatureFlags';
export { FeatureActions } from './FeatureActions';
export type { FeatureFlag, FeatureFlagSetting, FeatureFlags, ServerFeature } from './FeatureFlag';
export { FeatureServerActions } from './FeatureServerActions';
export { Features, FeaturesStore } from './Features';
export { type FeatureScope, FeaturesApi } from './FeaturesApi';
export { getInitialChatMode } from './getInitialChatMode';
