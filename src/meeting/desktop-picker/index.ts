export type { DesktopSourceType } from './DesktopPicker';
export { DesktopPickerActions, type DesktopPickerOptions, type OnSourceChoose } from './DesktopPickerActions';
export { DesktopPickerStore } from './DesktopPickerStore';
