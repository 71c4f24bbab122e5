import './presentBoard';

export { AnnotationLayer, useAnnotationMedium } from './AnnotationLayer';
export { ConfirmClearWhiteboardModal } from './ConfirmClearWhiteboardModal';
export { TileDrawing } from './TileDrawing';
export { toggleAnnotation } from './toggleAnnotation';
export { toggleWhiteboard } from './toggleWhiteboard';
export { useOwnCamerasOut } from './useOwnCamerasOut';
export { useOwnShareDrawer, useOwnShareDrawn } from './useOwnShareDrawn';
export { WhiteboardActions } from './WhiteboardActions';
export { WhiteboardStore } from './WhiteboardStore';
