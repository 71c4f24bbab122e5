export type { InCallModal, InCallModalData } from './InCallModal';
export { InCallModalActions } from './InCallModalActions';
export { InCallModalsState, InCallModalsStore } from './InCallModalsStore';
