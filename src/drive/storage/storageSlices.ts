import { ResourceSlice } from '@/core/slices';
import type { BillingStorageFile, StorageSize } from './StorageSize';

class StorageSizes extends ResourceSlice<StorageSize> {
  /** The next page is on its way: what is there stays until it comes. */
  readonly clearLoaded = this.action('clearLoaded', (state) => {
    state.isLoaded = false;
  });
  /** What all hosts of the selection take together, in bytes. */
  getTotal() {
    return (state: Parameters<ReturnType<this['isLoaded']>>[0]) => this.entry(state).totalRecords;
  }
}

/** How much room files take, by host. Without parameters: those of the signed-in person. */
export const StorageSizeResource = new StorageSizes('storageSizes', { path: '/accounts/storage_size' });

/** The files that a month is charged for. It has an entry of its own: a late answer changes no other table. */
export const BillingStorageResource = new ResourceSlice<BillingStorageFile>('billingStorage', {
  path: '/accounts/billing_storage',
});
