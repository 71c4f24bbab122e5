export { CallMainArea } from './CallMainArea';
export { useHoverLock } from './HoverLockContext';
export { JoiningCallOverlay } from './JoiningCallOverlay';
