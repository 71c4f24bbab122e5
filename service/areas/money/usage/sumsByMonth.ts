import { isNotNil } from 'es-toolkit';
import type { Service } from '../../../ground/service';

const monthAfter = (month: string) => {
  const [year = 0, number = 0] = month.split('-').map(Number);
  return number === 12 ? `${year + 1}-01` : `${year}-${String(number + 1).padStart(2, '0')}`;
};

/**
 * Sums up every month from the first call or bill on. A month that is over is summed once, and others are answered between two
 * of them.
 */
export function sumsByMonth<Sum>({ tables }: Service, sum: (month: string) => Sum[]): () => Promise<Sum[]> {
  const over = new Map<string, Sum[]>();
  return async () => {
    const thisMonth = new Date().toISOString().slice(0, 7);
    const [call] = tables.charges.find({}, { order: 'conference_call_end_time', limit: 1 });
    const [bill] = tables.transactions.find({}, { order: 'created_at', limit: 1 });
    const [first = thisMonth] = [call?.month, bill?.created_at.slice(0, 7)].filter(isNotNil).sort();
    const sums: Sum[] = [];
    for (let month = first; month <= thisMonth; month = monthAfter(month)) {
      const known = over.get(month);
      const found = known ?? sum(month);
      sums.push(...found);
      if (known) continue;
      if (month < thisMonth) over.set(month, found);
      await new Promise(setImmediate);
    }
    return sums;
  };
}
