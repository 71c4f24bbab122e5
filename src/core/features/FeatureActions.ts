import type { FeatureFlagName } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { type FeatureScope, FeaturesApi } from './FeaturesApi';
import { type SavedInCallView, savedFeatures } from './SavedFeatures';

export const FeatureActions = {
  index(params?: FeatureScope): Promise<void> {
    return FeaturesApi.index(params);
  },
  enable(name: FeatureFlagName, persist = false): void {
    FeatureActions.toggle(name, persist, true);
  },
  disable(name: FeatureFlagName, persist = false): void {
    FeatureActions.toggle(name, persist, false);
  },
  /** `persist` keeps the person's choice for later visits; without `enabled` the flag turns over. */
  toggle(name: FeatureFlagName, persist = false, enabled?: boolean): void {
    dispatch({ type: 'TOGGLE_FEATURE_FLAG', name, persist, enabled });
  },
  /** Lays the saved overrides over the flags. Answers with the in-call view that an old one stood for. */
  async loadSavedFeatures(): Promise<SavedInCallView | undefined> {
    const { saved, view } = await savedFeatures.load();
    dispatch({ type: 'LOAD_SAVED_FEATURES', saved });
    return view;
  },
  /** Switches off what the service granted. */
  resetFeatures(refetch = true): void {
    dispatch({ type: 'RESET_FEATURES' });
    if (refetch) void FeatureActions.index();
  },
};
