import { FeatureServerActions } from '@/core/features';
import { WEB_EDITION_FLAGS } from './start/editions';
import { startUp } from './start/startUp';

/** The start of the client in browsers. */
void startUp(() => FeatureServerActions.receiveFeatureFlags(WEB_EDITION_FLAGS));
