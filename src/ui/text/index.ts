export { Colon } from './Colon';
export { Marked } from './Marked';
export type { TextValue, TextValues } from './plainTags';
export { Text, type TextProps } from './Text';
export { type Say, useMessage } from './useMessage';
