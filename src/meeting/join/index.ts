export { JoinFlowController } from './JoinFlowController';
export { MediaContainerGate } from './media-gate/MediaContainerGate';
export { OverlayActions } from './media-gate/OverlayActions';
export { OverlayStore } from './media-gate/OverlayStore';
