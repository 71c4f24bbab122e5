import { listResource } from '@/core/resources';

/** A file that was made of one of the console's lists. */
export interface CsvExport {
  readonly id: number;
  readonly file_name: string;
  readonly created_at: string;
  readonly generated_by: string;
  /** "pending" while the service writes it, "completed" when it can be had. */
  readonly status: string;
}

declare module '@/core/resources' {
  interface ListResources {
    CSV_EXPORTS: CsvExport;
  }
}

export const { store: CsvExportsStore, actions: CsvExportActions } = listResource(
  'CSV_EXPORTS',
  '/csv_exports',
);
