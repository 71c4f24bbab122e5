/** Single messages, wherever they are shown. */
export { ChatDriveFileAttachment } from '../attachments/ChatDriveFileAttachment';
export { DriveFilePreviewModal } from '../attachments/DriveFilePreviewModal';
export { MessageAttachments } from '../attachments/MessageAttachments';
export { NoMessageInfo } from './ChatInfoBoxes';
export { ListEntry } from './ListEntry';
export { MessageContent } from './MessageContent';
export { MessageItem } from './MessageItem';
