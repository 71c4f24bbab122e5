import { useIntl } from './useIntl';

/** A number as the language on screen writes it. */
export const FormattedNumber = ({ value, ...form }: { value: number } & Intl.NumberFormatOptions) =>
  useIntl().formatNumber(value, form);
