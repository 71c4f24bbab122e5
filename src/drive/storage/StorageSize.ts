/** What one host's files take, in bytes, those in the trash included. */
export interface StorageSize {
  readonly id: number;
  readonly host_name: string;
  readonly email: string;
  readonly organization_id: number;
  readonly organization_name: string;
  readonly recordings_size: number;
  readonly content_library_size: number;
  readonly shared_during_meetings_size: number;
  readonly total_size: number;
  /** How much of it lies in the trash. */
  readonly trash_size: number;
  /** How much room there is in all. */
  readonly storage_limit: number;
}

/** A file that took room in a month, as it is charged. */
export interface BillingStorageFile {
  readonly id: number;
  readonly account_id: number;
  readonly filename: string;
  readonly created_at: string;
  readonly deleted_at: string | null;
  readonly size: number;
  /** The file's size, less for the days on which it wasn't there. */
  readonly gb_month: number;
}
