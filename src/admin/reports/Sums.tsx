import { sumBy } from 'es-toolkit';
import { useIntl } from 'react-intl';
import { formatAmount } from '@/ui/money/amounts';

interface Props<F> {
  rows: readonly F[];
  /** Whole smallest units of the row's currency. */
  of: (row: F) => number;
}

/** What rows come to, each currency for itself: "$12.00 · €3.50". */
export function Sums<F extends { readonly currency: string }>({ rows, of }: Props<F>) {
  const { locale } = useIntl();
  const currencies = [...new Set(rows.map(({ currency }) => currency))].sort();
  return currencies
    .map((code) => {
      const own = rows.filter(({ currency }) => currency === code);
      return formatAmount(sumBy([...own], of), { locale, code });
    })
    .join(' · ');
}
