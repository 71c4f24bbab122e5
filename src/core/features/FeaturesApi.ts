import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import type { ServerFeature } from './FeatureFlag';
import { FeatureServerActions } from './FeatureServerActions';

/** Whose features: the signed-in account's when nothing is named. */
export interface FeatureScope {
  organization_id?: number | string;
  conference_call_id?: number | string;
}

let latest = 0;

export const FeaturesApi = {
  /** Only the latest question counts: an answer about the former account or company comes too late. */
  async index(params?: FeatureScope): Promise<void> {
    const mine = ++latest;
    let features: ServerFeature[];
    try {
      features = await RequestHelper.getJSON('/features', params);
    } catch (error) {
      errorReporter.sendError('api/Features#index', error);
      if (mine === latest) FeatureServerActions.receiveFeaturesError(error);
      return;
    }
    if (mine === latest) FeatureServerActions.receiveFeatures(features);
  },
};
