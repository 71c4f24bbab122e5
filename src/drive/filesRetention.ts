import { ResourceSlice } from '@/core/slices';

/** How long a company keeps its files: 3, "month". It has the company's id; fields hold what was typed, "3". */
export interface FilesRetention {
  readonly id: number;
  readonly recordings_value: number | string | null;
  readonly recordings_interval: string | null;
  readonly shared_during_meetings_value: number | string | null;
  readonly shared_during_meetings_interval: string | null;
}

/** Holds one record, which is fetched with `organization_id` and read with `getLast`. */
export const filesRetention = new ResourceSlice<FilesRetention>('filesRetention', {
  path: '/files_retentions',
});
