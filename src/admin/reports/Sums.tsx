import { sumBy } from 'es-toolkit';
import { formatAmount } from '@/ui/money/amounts';
import { useIntl } from '@/ui/text';

interface Props<F> {
  rows: readonly F[];
  /** In the smallest unit of the row's currency. */
  of: (row: F) => number;
}

/** What rows come to, each currency for itself: "$12.00 · €3.50". */
export function Sums<F extends { readonly currency: string }>({ rows, of }: Props<F>) {
  const { locale } = useIntl();
  const sums = [...new Set(rows.map(({ currency }) => currency))].sort().map((code) => {
    const own = rows.filter(({ currency }) => currency === code);
    // Minutes cost parts of a cent, which count until here.
    return { code, sum: Math.round(sumBy([...own], of)) };
  });
  // Beside an amount, nothing needn't be said.
  const some = sums.filter(({ sum }) => sum !== 0);
  return (some.length > 0 ? some : sums.slice(0, 1))
    .map(({ code, sum }) => formatAmount(sum, { locale, code }))
    .join(' · ');
}
