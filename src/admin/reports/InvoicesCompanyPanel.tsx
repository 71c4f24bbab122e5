/*
 * Fetches two facts about one company: its billing account, for the balance, and its latest
 * payment, shown as a short note. Both go through useAnswer, which asks again when the company id
 * changes and keeps each answer together with the id it was for. While there is no matching
 * answer, callers get undefined and the note is not drawn.
 */
import { useEffect, useState } from 'react';
import { type BillingAccount, BillingAccountActions } from '@/billing/accounts';
import type { AccountTransaction } from '@/billing/ledger';
import { DATE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { RequestHelper, settle } from '@/core/requests';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';

/** What somebody asked for last, and nothing of what they had asked for before. */
function useAnswer<T>(key: number | undefined, ask: (key: number) => Promise<T | undefined>): T | undefined {
  const [answer, setAnswer] = useState<{ key: number; value: T | undefined }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same question of the same company
  useEffect(() => {
    if (key === undefined) return;
    // Belongs to this run of the effect alone. Cleanup sets it when the key changes or the
    // component goes, so a slow reply for company 7 can't overwrite the one for company 8.
    let isLeft = false;
    void ask(key).then((value) => !isLeft && setAnswer({ key, value }));
    return () => {
      isLeft = true;
    };
  }, [key]);
  // Right after a change from 7 to 8 the state still holds the answer for 7; comparing keys hides
  // it until the one for 8 is there.
  return answer?.key === key ? answer?.value : undefined;
}

/** What a company owes. */
export const useBalance = (companyId: number | undefined): BillingAccount | undefined =>
  useAnswer(companyId, async (organization_id) => {
    const { data } = await BillingAccountActions.index({ organization_id });
    // Picks the account by its own organization_id instead of taking the first, and gives
    // undefined if none matches or data is no list.
    return (Array.isArray(data) ? data : []).find((account) => account.organization_id === organization_id);
  });

/** When the company paid last, and how much. */
export function InvoicesCompanyPanel({ companyId }: { companyId: number }) {
  const payment = useAnswer(companyId, async (company) => {
    // Sorting by newest and asking for a single row makes the first row the latest payment.
    const query = {
      company,
      transaction_type: 'account_transaction_types.payment',
      per_page: 1,
      sorted: [{ id: 'created_at', desc: true }],
    };
    const { data } = await settle(() =>
      RequestHelper.getJSON<{ data: AccountTransaction[] } | AccountTransaction[]>(
        '/account_transactions',
        query,
      ),
    );
    // The list may come bare or wrapped in data. An empty list gives undefined, and so no note.
    return data && (Array.isArray(data) ? data : data.data)[0];
  });
  if (!payment) return null;
  return (
    <p className="report__note quiet">
      <Text id="current_balance.payment.description" />{' '}
      <CurrencyAmount value={Math.abs(payment.amount)} code={payment.currency} />,{' '}
      {getTime(payment.created_at, DATE_FORMAT, 'GMT')} <Text id="current_balance.payment.caveat" />
    </p>
  );
}
