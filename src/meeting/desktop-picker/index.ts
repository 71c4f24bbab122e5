export type { DesktopSourceType } from './DesktopPicker';
export { DesktopPickerActions, type DesktopPickerOptions, type OnSourceChoose } from './DesktopPickerActions';
export { DesktopPickerModal } from './DesktopPickerModal';
export { DesktopPickerStore } from './DesktopPickerStore';
