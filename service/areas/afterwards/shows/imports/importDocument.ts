import type { Service } from '../../../../ground/service';
import { refusalIn } from '../../../../refusals';
import { findAccount } from '../../../people/accounts/rights';

type Books = Pick<Service, 'data' | 'tables'>;

/** How many missing episodes are named one by one: nobody reads a longer list. */
const MOST_NAMED = 20;

/** Whether something of a podcast is still on its way from elsewhere. */
export const isImporting = ({ tables }: Books, show_id: number): boolean =>
  tables.feedParts.count({ show_id, reason: null }) > 0;

/** How far a podcast's import is, and what of it couldn't be had; nothing where there is nothing to say of it. */
export function importDocument({ data, tables }: Books, show_id: number) {
  const held = tables.feedImports.get(show_id);
  if (!held) return { rss_import_status: null, rss_import: null };
  const { total, older, account_id } = held;
  const failed = tables.feedParts.count({ show_id, reason: { not: null } });
  const coming = tables.feedParts.count({ show_id, reason: null });
  const language = findAccount(data, account_id)?.language;
  return {
    rss_import_status: coming > 0 ? 'validated' : 'done',
    rss_import: {
      total,
      done: total - coming,
      older,
      failed,
      failures: tables.feedParts
        .find({ show_id, reason: { not: null } }, { limit: MOST_NAMED })
        .map(({ id, episode, reason }) => ({
          id,
          subject: episode?.subject ?? null,
          reason: refusalIn(data, language, reason ?? ''),
        })),
    },
  };
}

export function forgetImport({ tables }: Books, show_id: number): void {
  tables.feedParts.remove({ show_id });
  tables.feedImports.remove({ id: show_id });
}
