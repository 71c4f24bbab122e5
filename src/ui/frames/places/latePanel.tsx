import type { ComponentType } from 'react';
import { FetchFailed } from '../../error/FetchFailed';
import { late } from '../../loading/late';
import { PageSkeleton } from '../../loading/PageSkeleton';

/** A place's content, whose code comes when the place is first shown. */
export const latePanel = (load: () => Promise<ComponentType>) =>
  late(load, { meanwhile: <PageSkeleton />, failed: <FetchFailed /> });
