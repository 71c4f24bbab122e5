export { InCallModalsContainer } from './InCallModalsContainer';
export { LockControls } from './LockControls';
