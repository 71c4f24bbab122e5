export type { DesktopSourceType } from './DesktopPicker';
export { DesktopPickerActions } from './DesktopPickerActions';
export { DesktopPickerStore } from './DesktopPickerStore';
