export { StageLayout } from './layout/StageLayout';
export { GalleryPager } from './view-mode/GalleryPager';
export { useSeenView } from './view-mode/useSeenView';
export { ViewModeControl } from './view-mode/ViewModeControl';
