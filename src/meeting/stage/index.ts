export { StageLayout } from './layout/StageLayout';
export { ReactionPicture } from './tile/ReactionPicture';
export { GalleryPager } from './view-mode/GalleryPager';
export { useSeenView } from './view-mode/useSeenView';
export { ViewModeControl } from './view-mode/ViewModeControl';
