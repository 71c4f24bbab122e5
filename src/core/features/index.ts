export { applyDefaultFeatureFlags } from './applyDefaultFeatureFlags';
export { FeatureActions } from './FeatureActions';
export type { FeatureFlagSetting } from './FeatureFlag';
export { FeatureServerActions } from './FeatureServerActions';
export { Features, FeaturesStore } from './Features';
export { getInitialChatMode } from './getInitialChatMode';
