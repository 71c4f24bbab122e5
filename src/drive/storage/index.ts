export type { BillingStorageFile, StorageSize } from './StorageSize';
export { BillingStorageResource, StorageSizeResource } from './storageSlices';
