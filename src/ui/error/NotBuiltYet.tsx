import { NoScreen } from './NoScreen';

/** Stands where a screen will be. Whoever builds it puts its import into the route's file. */
export const NotBuiltYet = () => (
  <NoScreen heading="not_built_yet.heading" description="not_built_yet.description" />
);
