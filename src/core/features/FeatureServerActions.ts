/*
 * Wraps what the service or the start-up code delivers in actions and dispatches them, keeping no
 * state; the flags change in the store that handles these actions.
 */
import { dispatch } from '@/core/dispatcher';
import type { FeatureFlagSetting, ServerFeature } from './FeatureFlag';

export const FeatureServerActions = {
  receiveFeatureFlags(featureFlags: readonly FeatureFlagSetting[]): void {
    dispatch({ type: 'RECEIVE_FEATURE_FLAGS', featureFlags });
  },
  receiveFeatures(features: readonly ServerFeature[]): void {
    dispatch({ type: 'RECEIVE_FEATURES', features });
  },
  receiveFeaturesError(error: unknown): void {
    dispatch({ type: 'RECEIVE_FEATURES_ERROR', error });
  },
};
