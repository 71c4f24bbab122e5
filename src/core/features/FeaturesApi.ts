import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import type { ServerFeature } from './FeatureFlag';
import { FeatureServerActions } from './FeatureServerActions';

/** Whose features: the signed-in account's when nothing is named. */
export interface FeatureScope {
  organization_id?: number | string;
  conference_call_id?: number | string;
}

export const FeaturesApi = {
  async index(params?: FeatureScope): Promise<void> {
    let features: ServerFeature[];
    try {
      features = await RequestHelper.getJSON('/features', params);
    } catch (error) {
      errorReporter.sendError('api/Features#index', error);
      FeatureServerActions.receiveFeaturesError(error);
      return;
    }
    FeatureServerActions.receiveFeatures(features);
  },
};
