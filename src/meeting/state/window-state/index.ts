export { FullScreenActions } from './FullScreenActions';
export { FullScreenAPI } from './FullScreenAPI';
export { FullScreenStore } from './FullScreenStore';
export { PopoutStore } from './PopoutStore';
