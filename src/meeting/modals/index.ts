export { DesktopPickerModal } from './DesktopPickerModal';
export { InCallModalsContainer } from './InCallModalsContainer';
export { LockControls } from './LockControls';
