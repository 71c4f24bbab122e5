import { RELEASE_TAG } from '@/core/constants';

/** The client's release. */
export const AppVersion = () => RELEASE_TAG;
