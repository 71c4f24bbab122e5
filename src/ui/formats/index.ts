export { formatBytes, getIconForFile, isVideoFile } from './files';
export { billingPeriods, isFinalDialoutStatus, truthyOrZero, unescapeHTML } from './values';
