import { FeatureServerActions } from '@/core/features';
import { APP_EDITION_FLAGS } from './start/editions';
import { startUp } from './start/startUp';

/** The start of the client in the phone app. */
void startUp(() => FeatureServerActions.receiveFeatureFlags(APP_EDITION_FLAGS));
