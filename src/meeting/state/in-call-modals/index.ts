export type { InCallModal, InCallModalData } from './InCallModal';
export { InCallModalActions } from './InCallModalActions';
export { InCallModalsStore } from './InCallModalsStore';
