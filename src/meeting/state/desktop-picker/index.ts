export type { DesktopSource, DesktopSourceType } from './DesktopPicker';
export { DesktopPickerActions, type OnSourceChoose } from './DesktopPickerActions';
