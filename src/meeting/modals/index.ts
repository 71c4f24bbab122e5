export { DesktopPickerModal } from './DesktopPickerModal';
export { InCallModalsContainer } from './InCallModalsContainer';
