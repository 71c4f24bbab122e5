/*
 * Lists the payments of the company in view, lets one be picked by a radio button and books a
 * refund against it. Saving has two steps: `askAmount` opens a dialog and puts its answer into a
 * ref, then `refund` reads that ref and sends the request. The list comes page by page from the
 * service, but it lives in a store shared with other transactions, so it is filtered once more
 * before it is drawn.
 */
import { useRef, useState } from 'react';
import {
  type AccountTransaction,
  AccountTransactionActions,
  AccountTransactionsStore,
  useIntent,
} from '@/billing/ledger';
import { AccountTransactionType, DATE_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { ModalActions } from '@/ui/modal';
import { moneyCell } from '@/ui/money/moneyCell';
import { DataTable } from '@/ui/table/DataTable';
import type { Column } from '@/ui/table/tableColumns';
import { useServerTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView, useCompanyInView } from '../company/companyInView';
import { RefundTransactionModal } from './RefundTransactionModal';

const NEWEST_FIRST = [{ id: 'id', desc: true }];

/** A company's payments: one is chosen, and given back whole or in part. */
export function IssueRefundPage() {
  const organization_id = useCompanyInView()?.id;
  // Another company's payments are another table.
  return <Payments key={organization_id} organization_id={organization_id} />;
}

/**
 * The parent gives this component the company's id as its key, so another company mounts it anew
 * and neither the chosen payment nor the amount is carried over.
 */
function Payments({ organization_id }: { organization_id: number | undefined }) {
  const say = useMessage();
  const saving = useSaving('issue_refund.alert.success');
  const intent = useIntent();
  // A ref and not state, because `askAmount` writes it and `refund` reads it within the same
  // submission. State would still have the old value in the functions of that render.
  const amount = useRef<number>(undefined);
  const [chosen, setChosen] = useState<AccountTransaction>();

  // The choice is compared by id, so it survives when the table brings the same payment as a new
  // object.
  const choice: Column<AccountTransaction>['Cell'] = ({ row }) => (
    <input
      type="radio"
      className="tick"
      name="select_transaction"
      aria-label={String(row.id)}
      checked={row.id === chosen?.id}
      onChange={() => setChosen(row)}
    />
  );
  const columns: Column<AccountTransaction>[] = [
    {
      id: 'select_transaction',
      label: say('issue_refund.select'),
      sortable: false,
      Cell: choice,
    },
    { id: 'id', Header: say('transactions.table.column.header.id'), place: 'lead' },
    {
      id: 'created_at',
      Header: say('transactions.table.column.header.created_at'),
      Cell: ({ row }) => getTime(row.created_at, DATE_ZONE_FORMAT, 'GMT'),
    },
    {
      id: 'billing_account_invoices[number]',
      accessor: 'billing_account_invoice_number',
      Header: say('transactions.table.column.header.billing_account_invoice_number'),
      place: 'detail',
    },
    {
      id: 'amount',
      Header: say('transactions.table.column.header.amount'),
      place: 'sum',
      Cell: moneyCell((row) => Math.abs(row.amount)),
    },
  ];
  const { table } = useServerTable({
    store: AccountTransactionsStore,
    actions: AccountTransactionActions,
    columns,
    defaultPageSize: 10,
    defaultSorted: NEWEST_FIRST,
    inAddress: false,
    request: (query) => ({
      ...query,
      company: companyIdInView(),
      transaction_type: AccountTransactionType.PAYMENT,
    }),
  });
  // What was booked since stands in the same store: refunds, for instance.
  const data = table.data.filter(
    ({ transaction_type }) => transaction_type === AccountTransactionType.PAYMENT,
  );

  // Answers whether saving may go on. Without a chosen payment it leaves a warning and stops
  // there.
  const askAmount = async () => {
    if (!chosen) {
      saving.setNotice({ type: 'warning', content: 'issue_refund.alert.select_transaction' });
      return false;
    }
    // The promise settles with the first answer only. The dialog answers once more with undefined
    // when it unmounts, which does nothing after an amount was given and counts as a cancel
    // otherwise.
    amount.current = await new Promise<number | undefined>((answer) => {
      ModalActions.show(<RefundTransactionModal transaction={chosen} onAnswer={answer} />);
    });
    // Compared with undefined and not by truth, so an amount of 0 isn't mistaken for a closed
    // dialog.
    return amount.current !== undefined;
  };
  const refund = async () => {
    const wish = {
      type: AccountTransactionType.REFUND,
      transaction_id: chosen?.id,
      organization_id,
      amount_to_refund: amount.current,
    };
    // The key is made from the whole wish: payment, company and amount. The intent is only
    // finished once data has come, so a refund that failed can be sent again as the same one.
    const outcome = await AccountTransactionActions.create({ ...wish, intent_key: intent.keyFor(wish) });
    if (outcome.data) intent.done();
    return outcome;
  };
  return (
    <>
      <PageHead title={<Text id="issue_refund.title" />} />
      <SavingForm
        saving={saving}
        confirm={askAmount}
        onSave={refund}
        saveText="buttons.refund"
        canSave={data.length > 0}
        actions={
          <Link id="back" to={AdminUrls.buildCompanyUrl('/billing/subscriptions')}>
            <Text id="buttons.back" />
          </Link>
        }
      >
        <DataTable {...table} data={data} className="table--few" aria-label={say('issue_refund.title')} />
      </SavingForm>
    </>
  );
}
