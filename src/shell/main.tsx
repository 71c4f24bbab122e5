import { FeatureServerActions } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { WEB_EDITION_FLAGS } from './start/editions';
import { startUp } from './start/startUp';

/** The start of the client in browsers. */
await RequestHelper.loadCsrfToken();
await startUp(() => FeatureServerActions.receiveFeatureFlags(WEB_EDITION_FLAGS));
