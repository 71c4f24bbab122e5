export { StageLayout } from './layout/StageLayout';
export { CallMainArea } from './main-area/CallMainArea';
export { useHoverLock } from './main-area/HoverLockContext';
export { JoiningCallOverlay } from './main-area/JoiningCallOverlay';
export { ReactionPicture } from './tile/ReactionPicture';
export { GalleryPager } from './view-mode/GalleryPager';
export { useSeenView } from './view-mode/useSeenView';
export { ViewModeControl } from './view-mode/ViewModeControl';
