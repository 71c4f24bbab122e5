import { late } from '../loading/late';

/** The developers' drawer, which no page waits for. */
export const LateDeveloperOptions = late(async () => (await import('./DeveloperOptions')).DeveloperOptions, {
  failed: null,
});
