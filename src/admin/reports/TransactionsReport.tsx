/*
 * Shows the ledger as a table, and lets a payment that has no company be given one in its own row.
 * useReport drives the table, and its request hook passes the query through amountAsked, which
 * turns a typed amount into the service's units. Saving the cell runs assign: it looks the company
 * up, assigns the payment, and then has the table fetch again through the ref called shown. What
 * goes wrong on the way is kept in problem and told by the alert above the table.
 */
import { useMemo, useRef, useState } from 'react';
import { groupText } from '@/billing/billing-groups';
import {
  type AccountTransaction,
  AccountTransactionActions,
  AccountTransactionsStore,
} from '@/billing/ledger';
import {
  ACCOUNT_TRANSACTION_PAYMENT_TYPES,
  ACCOUNT_TRANSACTION_TYPES,
  AccountTransactionType,
  DATE_ZONE_FORMAT,
} from '@/core/constants';
import { getTime } from '@/core/formats';
import { type MessageEnding, nameText } from '@/locales';
import { Account } from '@/session/account';
import { OrganizationsActions } from '@/session/organization';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { moneyCell } from '@/ui/money/moneyCell';
import { type Column, DataTable, type DataTableHandle } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { Text, useIntl, useMessage } from '@/ui/text';
import { amountAsked } from './amountAsked';
import { InlineEditCell } from './InlineEditCell';
import { ReportFrame } from './ReportFrame';
import { PaymentTypeFilter, TransactionDescriptionFilter, TransactionTypeFilter } from './transactionFilters';
import { UsageChargeLink } from './UsageChargeLink';
import { useReport, useSpansCompanies } from './useReport';

const NEWEST_FIRST = [{ id: 'created_at', desc: true }];
/**
 * Rows of this type alone fill the rate and quantity cells and carry links to their minutes and
 * calls.
 */
const { USAGE_CHARGE } = AccountTransactionType;

/**
 * A rate of null or 0 leaves the cell empty, as does any other type of transaction. The added
 * digit is for rates with parts of a cent.
 */
const rateCell = ({ row: { transaction_type, rate, currency } }: { row: AccountTransaction }) =>
  transaction_type === USAGE_CHARGE && rate ? (
    <CurrencyAmount value={rate} code={currency} addedDecimalDigits={1} />
  ) : undefined;
/**
 * The query narrows the minute report to what this one transaction charged. For other types
 * UsageChargeLink draws nothing, so the check needn't be made here.
 */
const chargesCell = ({ row }: { row: AccountTransaction }) => (
  <UsageChargeLink
    transactionTypeIndex={row.transaction_type}
    showTransactionTypeIndex={USAGE_CHARGE}
    to="/reports/minute-usage-summaries"
    query={{ account_transaction_id: row.id }}
  >
    <Text id="transactions.table.column.row.view_minute_usage" />
  </UsageChargeLink>
);
/**
 * Calls are found by way of their minute usage, hence the nested name of the parameter.
 */
const callsCell = ({ row }: { row: AccountTransaction }) => (
  <UsageChargeLink
    transactionTypeIndex={row.transaction_type}
    showTransactionTypeIndex={USAGE_CHARGE}
    to="/reports/cdrs"
    query={{ 'minute_usages[account_transaction_id]': row.id }}
  >
    <Text id="transactions.table.column.row.view_cdr" />
  </UsageChargeLink>
);

/** A company's ledger: what was charged, paid and given back. Payments without a company are given theirs here. */
export function TransactionsReport() {
  const say = useMessage();
  const { locale, formatNumber } = useIntl();
  const spans = useSpansCompanies();
  // Given to useReport and read again in assign, which has no other way to make the table fetch.
  const shown = useRef<DataTableHandle>(null);
  // Undefined, and nothing else, keeps the alert closed.
  const [problem, setProblem] = useState<FormErrorValue | undefined>();
  // assign and companyCell live in here so that they change only when the columns do. The setter
  // and the ref they use stay the same between renders, so neither needs to be a dependency.
  const columns = useMemo((): Column<AccountTransaction>[] => {
    const head = (name: MessageEnding<'transactions.table.column.header.'>) =>
      say(`transactions.table.column.header.${name}`);
    // Read whenever the columns are built, and decides whether the last two of them show.
    const isReseller = Account.isResellerAdmin();
    // The test is for null and not for truth, so a usage charge with a quantity of 0 still shows
    // 0.
    const ofUsage = (row: AccountTransaction, value: number | null | undefined) =>
      row.transaction_type === USAGE_CHARGE && value != null ? formatNumber(value) : undefined;

    // Gets the id of the row and the text typed into its cell. Empty text ends it without a
    // request, and a message already shown stays.
    async function assign(transaction_id: number, organization_id: string) {
      if (!organization_id) return;
      // Text that isn't all digits never reaches the service: "12a" gets the same 404 that an
      // unknown company would, so both end in the same message, while "12" is looked up.
      const { data: company, error } = /^\d+$/.test(organization_id)
        ? await OrganizationsActions.show(organization_id)
        : { data: undefined, error: { message: '', status: 404 } };
      if (!company) {
        // The error can be something other than an object, and "in" throws on plain text, so the
        // type is checked first. Whatever isn't a 404 is told as a failed update.
        const isUnknown = typeof error === 'object' && 'status' in error && error.status === 404;
        setProblem(
          isUnknown ? 'transactions.error.organization_doesnt_exist' : 'transactions.error.update_error',
        );
        return;
      }
      const outcome = await AccountTransactionActions.assignPaymentToOrganization({
        organization_id,
        transaction_id,
      });
      // The service says why: the company pays in another currency, or somebody was faster.
      const isUnclear = outcome.error === 'errors.generic_error';
      // After a success there is no error, so this line also takes away the message of an earlier
      // attempt.
      setProblem(isUnclear ? 'transactions.error.update_error' : outcome.error);
      // A failure leaves the rows as they are. The ref is null when no table is mounted, which can
      // happen while the two requests run.
      if (!outcome.error) shown.current?.fetchData();
    }
    // Once a payment has been assigned and the rows are fetched again, its id takes the place of
    // the input.
    const companyCell: Column<AccountTransaction>['Cell'] = ({ row }) =>
      row.organization_id ? (
        // On a phone the company's name is enough.
        <span className="on-desk">{row.organization_id}</span>
      ) : (
        <InlineEditCell
          referenceId={row.id}
          value=""
          defaultValue={say('transactions.table.input.assign_payment_to_organization')}
          label={head('organization_id')}
          onSave={assign}
        />
      );

    // As a rule the id is also the field to read; where the two differ, accessor gives the field,
    // or a function of the row.
    return [
      { id: 'id', Header: head('id'), place: 'detail' },
      {
        id: 'created_at',
        Header: head('created_at'),
        Filter: DateRangeFilter,
        // The zone is fixed, and the frame below gets none to choose. A payment made at 20:00 on
        // 31 December in New York is 01:00 GMT, and so stands under 1 January.
        Cell: ({ row }) => getTime(row.created_at, DATE_ZONE_FORMAT, 'GMT'),
      },
      {
        id: 'transaction_type',
        Header: head('transaction_type'),
        place: 'detail',
        Filter: TransactionTypeFilter,
        // The stored type is a number, which picks the id of its message.
        Cell: ({ row }) => say(ACCOUNT_TRANSACTION_TYPES[row.transaction_type]),
      },
      {
        id: 'description',
        Header: head('description'),
        place: 'lead',
        Filter: TransactionDescriptionFilter,
        Cell: ({ row: { description, item } }) => {
          const name = say(nameText(description));
          // Both parts go into one message, so each language can settle their order. Without an
          // item the name stands alone.
          return item
            ? say('billing_groups_form.of_group', { group: name, field: say(groupText(item)) })
            : name;
        },
      },
      {
        id: 'amount',
        Header: head('amount'),
        place: 'sum',
        Cell: moneyCell((row) => row.amount),
      },
      {
        id: 'billing_account_invoices[number]',
        accessor: 'billing_account_invoice_number',
        Header: head('billing_account_invoice_number'),
        place: 'detail',
      },
      {
        id: 'organization_id',
        Header: head('organization_id'),
        filterable: false,
        show: spans,
        Cell: companyCell,
      },
      {
        id: 'organization_name',
        Header: head('organization_name'),
        filterable: false,
        sortable: false,
        show: spans,
      },
      {
        id: 'host_limit',
        // Falls back only on null or undefined, so a host limit of 0 is shown and not replaced by
        // the organizer limit.
        accessor: ({ host_limit, organizer_limit }) => host_limit ?? organizer_limit,
        Header: head('hosts'),
        place: 'detail',
      },
      {
        id: 'rate',
        Header: head('rate'),
        place: 'figure',
        filterable: false,
        Cell: rateCell,
      },
      {
        id: 'quantity',
        Header: head('quantity'),
        place: 'figure',
        Cell: ({ row }) => ofUsage(row, row.quantity),
      },
      {
        id: 'free_quantity',
        Header: head('free_quantity'),
        place: 'figure',
        Cell: ({ row }) => ofUsage(row, row.free_quantity),
      },
      {
        id: 'charges',
        Header: head('view_minute_usage'),
        place: 'detail',
        filterable: false,
        sortable: false,
        Cell: chargesCell,
      },
      {
        id: 'calls',
        Header: head('view_cdr'),
        place: 'detail',
        filterable: false,
        sortable: false,
        Cell: callsCell,
      },
      {
        id: 'currency',
        Header: head('currency'),
        place: 'detail',
        Cell: ({ row }) => row.currency.toUpperCase(),
      },
      {
        id: 'payment_type',
        Header: head('payment_type'),
        place: 'detail',
        Filter: PaymentTypeFilter,
        // Catches undefined as well as null but lets 0 through, which a plain test for truth would
        // drop.
        Cell: ({ row: { payment_type } }) =>
          payment_type == null ? undefined : say(ACCOUNT_TRANSACTION_PAYMENT_TYPES[payment_type]),
      },
      { id: 'cheque_transaction_id', Header: head('cheque_transaction_id'), place: 'detail' },
      { id: 'account_deposited', Header: head('account_deposited'), place: 'detail' },
      {
        id: 'note',
        Header: head('note'),
        place: 'detail',
        filterable: false,
        sortable: false,
        show: isReseller,
      },
      {
        id: 'gateway_txn_id',
        Header: head('gateway_txn_id'),
        place: 'detail',
        filterable: false,
        sortable: false,
        show: isReseller && Site.isCustomerBillingEnabled(),
      },
    ];
  }, [say, spans, formatNumber]);
  const { table, queryParams, path } = useReport({
    path: '/account_transactions',
    store: AccountTransactionsStore,
    actions: AccountTransactionActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    // The currency is looked up at each request, from the first row then loaded. An empty list has
    // no such row, and amountAsked then takes its default, 'usd'.
    request: (query) => amountAsked(query, locale, AccountTransactionsStore.all()[0]?.currency),
    shown,
  });
  // The figure is the number of transactions and not a sum of money. It is left out while the
  // table has no rows.
  return (
    <ReportFrame
      title="transactions.header"
      figure={table.data.length ? formatNumber(table.total ?? 0) : undefined}
      exportProps={{ path, queryParams, fileName: 'transactions.export_csv.filename' }}
    >
      <Alert
        open={problem !== undefined}
        type="error"
        ensureVisible
        closable
        message={problem && <FormError error={problem} />}
        onClosed={() => setProblem(undefined)}
      />
      <DataTable
        {...table}
        filterable
        aria-label={say('transactions.header')}
        noDataText={<Text id="transactions.table.no_data" />}
      />
    </ReportFrame>
  );
}
