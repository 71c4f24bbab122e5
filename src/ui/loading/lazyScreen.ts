import { type ComponentType, lazy } from 'react';

// biome-ignore lint/suspicious/noExplicitAny: each screen has properties of its own, which `lazy` keeps
type Screen = ComponentType<any>;

/**
 * A screen that is fetched when its route is first used: `lazyScreen(() => import('./DashboardApp'), 'DashboardApp')`.
 * `Suspense` holds it back until then; for a part of a page that may show during a call take `late`.
 */
export const lazyScreen = <K extends string, M extends Record<K, Screen>>(load: () => Promise<M>, name: K) =>
  lazy(async () => ({ default: (await load())[name] }));
