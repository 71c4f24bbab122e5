/** How values are written. What the session needs too stands in the core and is handed on here. */
export * from '@/core/formats';
export { formatBytes, getIconForFile, isVideoFile } from './files';
export { billingPeriods, isFinalDialoutStatus, truthyOrZero, unescapeHTML } from './values';
