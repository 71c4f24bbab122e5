export { Colon } from './Colon';
export { FormattedNumber } from './FormattedNumber';
export { Marked } from './Marked';
export type { TextValue, TextValues } from './plainTags';
export { Text, type TextProps } from './Text';
export { useAllTexts } from './useAllTexts';
export { useIntl } from './useIntl';
export { type Say, useMessage } from './useMessage';
