import { listResource } from '@/core/resources';

/** One thing that the service can do, and whether a product brings it. */
export interface ProductFeature {
  readonly id: number;
  readonly product_id: number;
  /** The number by which the service knows it. */
  readonly feature_type: number;
  readonly name: string;
  readonly has_param: boolean;
  readonly param: string;
  /** Anything: it is on. */
  readonly product_feature_id: number | null;
}

declare module '@/core/resources' {
  interface ListResources {
    PRODUCT_FEATURES: ProductFeature;
  }
}

export const { store: ProductFeaturesStore, actions: ProductFeatureActions } = listResource(
  'PRODUCT_FEATURES',
  '/product_features',
);
