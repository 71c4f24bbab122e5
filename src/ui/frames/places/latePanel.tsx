import type { ComponentType } from 'react';
import { FetchFailed } from '../../error/FetchFailed';
import { Loading } from '../../loading/Loading';
import { late } from '../../loading/late';

/** A place's content, whose code comes when the place is first shown. */
export const latePanel = (load: () => Promise<ComponentType>) =>
  late(load, { meanwhile: <Loading />, failed: <FetchFailed /> });
