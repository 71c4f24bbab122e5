export type { DriveFile, DriveFileRecord } from './DriveFile';
export { DriveFilesChannel } from './DriveFilesChannel';
export { DriveFilesSlice } from './DriveFilesSlice';
export {
  contentLibraryFiles,
  participantFiles,
  recordingsFiles,
  sharedDuringMeetingsFiles,
  trashFiles,
} from './driveFiles';
export { type FilesRetention, filesRetention } from './filesRetention';
export { fittingFiles } from './fittingFiles';
export {
  type BillingStorageFile,
  BillingStorageResource,
  type StorageSize,
  StorageSizeResource,
} from './storage';
