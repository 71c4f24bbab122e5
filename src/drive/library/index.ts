export { ContentLibraryPanel, FileChoice } from './ContentLibraryPanel';
export { useDriveFiles } from './useDriveFiles';
