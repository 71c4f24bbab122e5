/*
 * Loads how a company's payments were allotted to invoices and shows them as a table. The rows
 * live in a shared slice, while a local `answer` remembers for which company the last request came
 * back and with what error. Rows are only shown when both fit the company in view, so those of one
 * company never stand under another's name.
 */
import { useCallback, useEffect, useState } from 'react';
import { type PaymentAllocation, PaymentAllocationsResource } from '@/billing/accounts';
import type { Failure } from '@/core/requests';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { PageHead } from '@/ui/frames/Page';
import { moneyCell } from '@/ui/money/moneyCell';
import { DataTable } from '@/ui/table/DataTable';
import type { Column } from '@/ui/table/tableColumns';
import { Text, useMessage } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';

const NEWEST_FIRST = [{ id: 'account_transaction_id', desc: true }];

/** The invoices that each payment went to. What refunds took back stands below zero. */
export function PaymentAllocationsTable() {
  const say = useMessage();
  const organization_id = useCompanyInView()?.id;
  const records = useShallowEqualSelector(PaymentAllocationsResource.getAll());
  const [answer, setAnswer] = useState<{ of?: number | undefined; error?: Failure | undefined }>({});

  // The old answer is dropped first, which puts the table back into loading. Also serves as the
  // table's retry.
  const load = useCallback(async () => {
    setAnswer({});
    sliceStore.dispatch(PaymentAllocationsResource.clearRequests());
    const outcome = await sliceStore.dispatch(PaymentAllocationsResource.fetch({ organization_id }));
    // An empty outcome changes nothing, and the table goes on waiting for a request that does
    // answer.
    if (outcome) setAnswer({ of: organization_id, error: outcome.error });
  }, [organization_id]);
  // `load` changes with the company, so another one starts a new request after the cleanup has
  // cleared the former.
  useEffect(() => {
    void load();
    return () => void sliceStore.dispatch(PaymentAllocationsResource.clearRequests());
  }, [load]);

  const columns: Column<PaymentAllocation>[] = [
    {
      id: 'number',
      Header: say('payment_allocations.table.column.header.billing_account_invoice_id'),
      place: 'lead',
    },
    {
      id: 'account_transaction_id',
      Header: say('payment_allocations.table.column.header.account_transaction_id'),
    },
    {
      id: 'amount',
      Header: say('payment_allocations.table.column.header.amount'),
      place: 'sum',
      Cell: moneyCell((row) => row.amount),
    },
  ];
  // Three states follow from this: rows when the answer is for this company, an error when there
  // is one, and loading otherwise. After a change from company 5 to 7, an `of` of 5 doesn't match,
  // so the table is empty and loading.
  const isHere = answer.of === organization_id && !answer.error;
  return (
    <div className="PaymentAllocations">
      <PageHead title={<Text id="payment_allocations.title" />} />
      <DataTable
        className="table--few"
        aria-label={say('payment_allocations.title')}
        columns={columns}
        data={isHere ? records : []}
        defaultSorted={NEWEST_FIRST}
        loading={!isHere && !answer.error}
        error={answer.error}
        onRetry={load}
      />
    </div>
  );
}
