import type { FeatureFlagName } from '@/core/constants';

export interface FeatureFlag {
  readonly name: FeatureFlagName;
  readonly active: boolean;
  /** The service's list leaves a final flag alone; start-up lists, saved overrides and toggles don't. */
  readonly final: boolean;
  /** What the service says about the feature, the highest camera resolution for one. */
  readonly param?: string | number | null | undefined;
}

export type FeatureFlags = Readonly<Partial<Record<FeatureFlagName, FeatureFlag>>>;

/** An entry of a start-up list. */
export interface FeatureFlagSetting {
  readonly name: FeatureFlagName;
  readonly active: boolean;
  readonly final?: boolean;
}

/** One entry of the service's list. */
export interface ServerFeature {
  readonly type: number;
  readonly param?: string | number | null;
}
