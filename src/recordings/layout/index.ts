export { RecordDefaultTypePicker, RecordPresentationTypePicker } from './LayoutPickers';
export { layoutFields } from './layoutFields';
