/** Files as they are looked at, in a chat and elsewhere. */
export { DocFilePreview } from './DocFilePreview';
export { DownloadButton } from './DownloadButton';
export { DriveFilePreviewModal } from './DriveFilePreviewModal';
