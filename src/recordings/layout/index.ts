export { LayoutPickers } from './LayoutPickers';
export { layoutFields } from './layoutFields';
