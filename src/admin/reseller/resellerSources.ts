import { SiteActions } from '@/session/site';
import type { AreaSource } from '../frame/AreaStart';

/** What the screens about the whole site find in their stores: a line for each list. */
export const resellerSources: readonly AreaSource<undefined>[] = [{ load: () => SiteActions.get() }];
