/*
 * Lists the invoices of the company in view and takes an amount for each, so that a payment can be
 * divided among them. The amounts aren't kept here: they come in as parts, and each change goes
 * out through onChange as a new list, which the caller has to hand back. The invoices come page by
 * page from the server table. When a ledger entry is created, the table fetches again.
 */
import { useRef } from 'react';
import {
  type BillingAccountInvoice,
  BillingAccountInvoiceActions,
  BillingAccountInvoicesStore,
} from '@/billing/accounts';
import { AccountTransactionsStore } from '@/billing/ledger';
import { DATE_ZONE_FORMAT } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { moneyCell } from '@/ui/money/moneyCell';
import { DataTable, type DataTableHandle } from '@/ui/table/DataTable';
import type { Column } from '@/ui/table/tableColumns';
import { useServerTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { companyIdInView } from '../company/companyInView';
import { allocatedCell } from './allocatedCell';
import './billing.css';

/**
 * What one invoice gets of the payment. A list of these is meant to hold an invoice once, which
 * put below sees to.
 */
export interface PaymentPart {
  readonly invoice_id: number;
  readonly amount: number;
}
type Props = {
  currency: string;
  parts: readonly PaymentPart[];
  onChange: (parts: readonly PaymentPart[]) => void;
};

const NEWEST_FIRST = [{ id: 'billing_date', desc: true }];

/** A company's invoices, and how much of a payment is for each. */
export function AllocationsTable({ currency, parts, onChange }: Props) {
  const say = useMessage();
  // Takes out the invoice's former part and appends the new one, leaving the given list untouched.
  // With 500 for invoice 1 and 300 for invoice 2, putting 700 on invoice 1 gives 300 for 2, then
  // 700 for 1. An amount of 0 stays in the list as a part of 0.
  const put = (amount: number, invoice?: string | number) =>
    onChange([
      ...parts.filter(({ invoice_id }) => invoice_id !== invoice),
      { invoice_id: Number(invoice), amount },
    ]);
  // An invoice without a part shows 0. The invoice number in the label tells the otherwise equal
  // inputs apart, and referenceID carries the row's id, by which put knows the invoice.
  const partInput: Column<BillingAccountInvoice>['Cell'] = ({ row }) => (
    <CurrencyAmountInput
      className="money-cell"
      aria-label={`${say('create_transaction.payment_allocations.table.column.header.amount')}: ${row.number}`}
      value={parts.find(({ invoice_id }) => invoice_id === row.id)?.amount ?? 0}
      code={currency}
      referenceID={row.id}
      onChange={put}
    />
  );
  const columns: Column<BillingAccountInvoice>[] = [
    { id: 'number', Header: say('invoices.table.column.header.number'), place: 'lead' },
    {
      id: 'billing_date',
      Header: say('invoices.table.column.header.billing_date'),
      // Formatted in GMT, so the billing date is the same day for readers in different time zones.
      Cell: ({ row }) => getTime(row.billing_date, DATE_ZONE_FORMAT, 'GMT'),
    },
    {
      id: 'current_charge_including_tax',
      Header: say('invoices.table.column.header.total_charges'),
      place: 'sum',
      sortable: false,
      Cell: moneyCell((row) => row.current_charge_including_tax),
    },
    {
      id: 'payment_allocated',
      Header: say('invoices.table.column.header.payment_allocated'),
      place: 'figure',
      sortable: false,
      Cell: allocatedCell,
    },
    {
      id: 'amount',
      Header: say('create_transaction.payment_allocations.table.column.header.amount'),
      place: 'end',
      sortable: false,
      Cell: partInput,
    },
  ];
  // Only the number and the billing date can be sorted by; the other columns switch it off.
  const { table } = useServerTable({
    store: BillingAccountInvoicesStore,
    actions: BillingAccountInvoiceActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    inAddress: false,
    // Adds the company to each query, looked up when the request is made and not when the
    // component renders.
    request: (query) => ({ ...query, company: companyIdInView() }),
  });
  // Gives the store's listener below a way to make the table fetch again.
  const shown = useRef<DataTableHandle>(null);
  // What was just booked has paid some of them.
  useStore(AccountTransactionsStore, null, {
    event: 'CREATE',
    // Without a mounted table the ref is null and the call is skipped.
    onEvent: () => shown.current?.fetchData(),
  });
  return (
    <section className="stack">
      <h2 className="title">
        <Text id="create_transaction.payment_allocations" />
      </h2>
      <DataTable
        {...table}
        ref={shown}
        className="table--few"
        aria-label={say('create_transaction.payment_allocations')}
      />
    </section>
  );
}
