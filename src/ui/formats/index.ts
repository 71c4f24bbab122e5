export { formatBytes, getIconForFile, isVideoFile } from './files';
export { billingPeriods, truthyOrZero, unescapeHTML } from './values';
