import { useIntl } from '../text';
import { formatAmount } from './amounts';

type Props = {
  /** In the currency's smallest unit. */
  value: number;
  /** "usd" */
  code: string;
  /** Digits beyond the smallest unit, for rates. */
  addedDecimalDigits?: number;
};

/** An amount of money: `<CurrencyAmount value={1234} code="usd" />` is "$12.34". */
export function CurrencyAmount({ value, ...form }: Props) {
  const { locale } = useIntl();
  return formatAmount(value, { locale, ...form });
}
