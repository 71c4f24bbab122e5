/** Single messages, wherever they are shown. */
export { MessageAttachments } from '../attachments/MessageAttachments';
export { NoMessageInfo } from './ChatInfoBoxes';
export { ListEntry } from './ListEntry';
export { MessageContent } from './MessageContent';
