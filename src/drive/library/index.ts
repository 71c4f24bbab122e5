export { ContentLibraryPanel, FileChoice } from './ContentLibraryPanel';
export { useDriveFiles, useSelected } from './useDriveFiles';
