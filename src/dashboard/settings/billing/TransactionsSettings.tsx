/*
 * Lists billing transactions in a table with their amounts and a link to each receipt that exists.
 * The rows come from BillingTransactionsStore, while the local state only follows the fetch that
 * fills it: loading, then loaded or failed. Amounts go through figuresOf, so the money columns
 * share one reading of a transaction. A receipt opens in a modal, in a frame.
 */
import { useCallback, useEffect, useState } from 'react';
import { AdminUrls } from '@/admin/AdminUrls';
import {
  type BillingTransaction,
  BillingTransactionsStore,
  fetchBillingTransactions,
} from '@/billing/transactions';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Alert } from '@/ui/alert/Alert';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { moneyCell } from '@/ui/money/moneyCell';
import { DataTable } from '@/ui/table/DataTable';
import type { Column } from '@/ui/table/tableColumns';
import { Text, useMessage } from '@/ui/text';
import { figuresOf } from './figuresOf';
import { MovedToConsole, useMovedToConsole } from './MovedToConsole';
import './billing.css';

/** The receipt is a page of the service. */
const showReceipt = (id: number, title: string) =>
  ModalActions.show(
    <ConfirmModal
      size="large"
      title={title}
      confirm={<Text id="buttons.close" />}
      onConfirm={() => ModalActions.hide()}
      onCancel={() => ModalActions.hide()}
    >
      <iframe className="receipt" title={title} src={`${window.location.origin}/billing/invoice/${id}`} />
    </ConfirmModal>,
  );

/** What was paid, paid back and credited, with its receipts. */
export function TransactionsSettings() {
  const say = useMessage();
  const transactions = useStore(BillingTransactionsStore, () => BillingTransactionsStore.all());
  // Kept apart from the rows because an empty store alone can't tell "still loading" from "nothing
  // there".
  const [state, setState] = useState<'loading' | 'failed' | 'loaded'>('loading');
  const hasMoved = useMovedToConsole();
  // Serves both the first load and the retry button. useCallback keeps the function the same
  // between renders; a new one each time would make the effect below fetch again after every
  // render.
  const load = useCallback(() => {
    setState('loading');
    fetchBillingTransactions().then(({ error }) => setState(error ? 'failed' : 'loaded'));
  }, []);
  useEffect(load, [load]);

  // Makes a cell from a function that picks one figure, so the column for tax only has to say
  // which field it wants.
  const money = (read: (figures: ReturnType<typeof figuresOf>) => number) =>
    moneyCell((row: BillingTransaction) => read(figuresOf(row)));
  // The types are compared exactly, with "Refund" capitalised and the credits not. Other types
  // take the name of the subscribed product or, without a subscription, the transaction's own
  // description.
  const nameOf = ({ txn_type, subscription, description }: BillingTransaction) => {
    if (txn_type === 'Refund') return say('settings.transactions.type.refund');
    if (txn_type === 'service_credit') return say('settings.transactions.type.service_credit');
    if (txn_type === 'promotional_credit') return say('settings.transactions.type.promotional_credit');
    return subscription?.product.name ?? description;
  };
  // The unseen date gives each link a text of its own, where otherwise all would read alike. Rows
  // without an invoice get a dash.
  const receipt: Column<BillingTransaction>['Cell'] = ({ row }) =>
    row['has_invoice?'] ? (
      <Link onClick={() => showReceipt(row.id, say('settings.transactions.invoice.title'))}>
        <Text id="settings.transactions.invoice.view" />{' '}
        <span className="unseen">{getTime(row.payment_date, 'LL', 'GMT')}</span>
      </Link>
    ) : (
      <span className="quiet">–</span>
    );
  // Built during render because the headers and nameOf need the current language.
  const columns: Column<BillingTransaction>[] = [
    {
      id: 'description',
      Header: say('settings.transactions.table.description'),
      accessor: nameOf,
      place: 'lead',
    },
    {
      id: 'payment_date',
      Header: say('settings.transactions.table.date'),
      // Fixed to GMT, here and in the receipt link, so that the day doesn't depend on the reader's
      // time zone: midnight GMT would otherwise fall on the day before in New York.
      Cell: ({ row }) => getTime(row.payment_date, 'LL', 'GMT'),
    },
    {
      id: 'subtotal',
      Header: say('settings.transactions.table.subtotal'),
      place: 'detail',
      Cell: money(({ subtotal }) => subtotal),
    },
    {
      id: 'tax',
      Header: say('settings.transactions.table.tax'),
      place: 'detail',
      Cell: money(({ tax }) => tax),
    },
    {
      id: 'total',
      Header: say('settings.transactions.table.total'),
      place: 'detail',
      Cell: money(({ total }) => total),
    },
    {
      id: 'credit',
      Header: say('settings.transactions.table.credit'),
      place: 'detail',
      Cell: money(({ credit }) => credit),
    },
    {
      id: 'paid',
      Header: say('settings.transactions.table.amount_paid'),
      place: 'sum',
      Cell: money(({ paid }) => paid),
    },
    { id: 'id', Header: say('settings.transactions.table.receipt'), place: 'end', Cell: receipt },
  ];

  // The console bar is added above the list and doesn't replace it, unlike on the card panel. Rows
  // already in the store stay visible during a new load, with the loading sign above them; after a
  // failure the table gives way to the alert. The text for an empty list waits for "loaded", so it
  // doesn't appear too early.
  return (
    <div className="stack">
      {hasMoved && (
        <MovedToConsole
          text="settings.transactions.new_transactions"
          view="settings.transactions.new_transactions.view"
          to={AdminUrls.buildCompanyUrl('/reports/transactions')}
        />
      )}
      {state === 'failed' ? (
        <Alert
          open
          type="error"
          message={<Text id="settings.transactions.retrieve_error" />}
          button={<Text id="buttons.retry" />}
          onButtonClick={load}
        />
      ) : (
        <p className="quiet">
          {transactions.length > 0 ? (
            <Text id="settings.transactions.are_listed_here" />
          ) : (
            state === 'loaded' && <Text id="settings.transactions.will_list_here" />
          )}
        </p>
      )}
      {state === 'loading' && <Loading />}
      {transactions.length > 0 && state !== 'failed' && (
        <DataTable
          aria-label={say('settings.transactions.title')}
          columns={columns}
          data={transactions}
          sortable={false}
        />
      )}
    </div>
  );
}
