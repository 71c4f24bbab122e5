/*
 * Lists invoices, and above them draws the charges behind them as a key, a comparison and a
 * monthly chart. useReport owns the table's state and returns the path and queryParams, which
 * useFigures then uses to fetch the bills for the pictures, so these follow the table's filters.
 * The company in view decides whether there is a balance, a payment button and a note on the last
 * payment. Two further switches shape the columns: spans, for a view over several companies, and
 * isBilled, for sites with customer billing.
 */
import { useMemo } from 'react';
import {
  type BillingAccountInvoice,
  BillingAccountInvoiceActions,
  BillingAccountInvoicesStore,
} from '@/billing/accounts';
import { DATE_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import type { MessageEnding } from '@/locales';
import { Site } from '@/session/site';
import { Button } from '@/ui/button/Button';
import { ChartKey } from '@/ui/chart/ChartKey';
import { Link } from '@/ui/link/Link';
import { formatAmount } from '@/ui/money/amounts';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { Text, useIntl, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { allocatedCell } from '../billing/allocatedCell';
import { companyIdInView } from '../company/companyInView';
import { BillChange, type Charges } from './BillChange';
import { DaysChart } from './DaysChart';
import { InvoicesCompanyPanel, useBalance } from './InvoicesCompanyPanel';
import { ReportFrame } from './ReportFrame';
import { Sums } from './Sums';
import { PaymentMethodFilter } from './transactionFilters';
import { useFigures, useReport, useSpansCompanies } from './useReport';

/** A day's bills. `id` is that of the last one. */
type Bill = Charges & { readonly id: number; readonly currency: string };

const NEWEST_FIRST = [{ id: 'billing_date', desc: true }];
/**
 * The link in the last column and a press on a row or a bar all get their address here, so they
 * lead to the same page.
 */
const addressOf = (id: number) => AdminUrls.buildCompanyUrl('/invoice', { invoice: id });
/**
 * Asks for nothing but an id, so it takes an invoice from the table as well as a Bill from the
 * chart; for a Bill with several invoices behind it, the last one opens.
 */
const openInvoice = ({ id }: { readonly id: number }) => RequestHelper.navigate(addressOf(id));
/**
 * The invoice number is there for screen readers, which would otherwise hear the same link text on
 * row after row.
 */
const detailsCell = ({ row }: { row: BillingAccountInvoice }) => (
  <Link to={addressOf(row.id)}>
    <Text id="invoices.table.column.row.view_invoice" /> <span className="unseen">{row.number}</span>
  </Link>
);
/**
 * Tests for a number and not for truth, so that a charge of 0 is still shown as an amount, while a
 * missing one leaves the cell empty.
 */
const amountCell: Column<BillingAccountInvoice>['Cell'] = ({ value, row }) =>
  typeof value === 'number' ? <CurrencyAmount value={value} code={row.currency} /> : undefined;

/**
 * Adds one kind of charge over the bills, and gives 0 for no bills: usage charges of 10, 5 and 2.5
 * make 17.5. It doesn't look at currency, so the bills must share one; the chart that calls it is
 * drawn only when they do.
 */
const sum = (bills: readonly Bill[], field: 'usage_charge' | 'subscription_charge' | 'taxes') =>
  bills.reduce((total, bill) => total + bill[field], 0);

/** The bills of a company, or of all of them. */
export function InvoicesReport() {
  const say = useMessage();
  const { locale } = useIntl();
  const spans = useSpansCompanies();
  const company = companyIdInView();
  // With no single company in view the id is undefined, nothing is asked, and the header goes
  // without figure and payment button.
  const balance = useBalance(company);
  const isBilled = Site.isCustomerBillingEnabled();
  const columns = useMemo((): Column<BillingAccountInvoice>[] => {
    const head = (name: MessageEnding<'invoices.table.column.header.'>) =>
      say(`invoices.table.column.header.${name}`);
    // Makes a money column that can be neither filtered nor sorted. The id is the field of the row
    // and name the ending of its heading, which may differ: current_charge_including_tax stands
    // under total_charges. As more is spread last, it can replace any of the defaults, as the
    // total does with its place and payment_allocated with its Cell.
    const amount = (
      id: keyof BillingAccountInvoice & string,
      name: MessageEnding<'invoices.table.column.header.'>,
      more: Partial<Column<BillingAccountInvoice>> = {},
    ): Column<BillingAccountInvoice> => ({
      id,
      Header: head(name),
      place: 'figure',
      filterable: false,
      sortable: false,
      Cell: amountCell,
      ...more,
    });
    // Columns that don't suit the view are kept in the list with show set to false. The company's
    // id column has a bracketed id that is no field of the row, so its accessor says where the
    // value is read.
    return [
      { id: 'number', Header: head('number'), place: 'lead' },
      {
        id: 'billing_date',
        Header: head('billing_date'),
        Filter: DateRangeFilter,
        // Printed in GMT whatever the reader's zone, as a bill dated at midnight would otherwise
        // move to the day before, west of Greenwich.
        Cell: ({ row }) => getTime(row.billing_date, DATE_ZONE_FORMAT, 'GMT'),
      },
      {
        id: 'billing_accounts[organization_id]',
        accessor: 'organization_id',
        Header: head('organization_id'),
        place: 'detail',
        show: spans,
      },
      {
        id: 'organization_name',
        Header: head('organization_name'),
        filterable: false,
        sortable: false,
        show: spans,
      },
      amount('current_charge_including_tax', 'total_charges', { place: 'sum' }),
      amount('payment_allocated', 'payment_allocated', { Cell: allocatedCell }),
      amount('subscription_charge', 'subscription_charge'),
      amount('usage_charge', 'usage_charge'),
      amount('one_time_charges', 'one_time_charges', { show: isBilled }),
      amount('storage_charge', 'storage_charge', { show: isBilled }),
      amount('taxes', 'taxes', { show: isBilled }),
      amount('payments', 'payments'),
      amount('pervious', 'previous', { show: isBilled }),
      amount('credits', 'credits', { show: isBilled }),
      amount('debits', 'debits', { show: isBilled }),
      amount('current', 'balance_after', { show: isBilled }),
      { id: 'promocode', Header: head('promocode'), place: 'detail', filterable: false },
      {
        id: 'discount',
        Header: head('discount'),
        place: 'detail',
        filterable: false,
        // A discount of 0 is treated like none and leaves the cell empty; 15 gives "15 %".
        Cell: ({ row: { discount } }) => (discount ? `${discount} %` : undefined),
      },
      {
        id: 'automatic_billing',
        Header: head('payment_method'),
        place: 'detail',
        show: isBilled,
        Filter: PaymentMethodFilter,
        // The loose comparison catches both null and undefined, which leave the cell empty. It has
        // to come first, because false is an answer of its own and reads as not paid by credit
        // card.
        Cell: ({ row: { automatic_billing } }) =>
          automatic_billing == null
            ? undefined
            : say(
                automatic_billing
                  ? 'invoices.table.column.automatic_credit_card'
                  : 'invoices.table.column.non_credit_card',
              ),
      },
      { id: 'customer_id', Header: head('customer_id'), place: 'detail', show: !isBilled },
      { id: 'package_code', Header: head('package_code'), place: 'detail', show: !isBilled },
      {
        id: 'id',
        label: say('invoices.table.column.row.view_invoice'),
        place: 'end',
        filterable: false,
        sortable: false,
        Cell: detailsCell,
      },
    ];
  }, [say, spans, isBilled]);
  const { table, queryParams, path } = useReport({
    path: '/billing_account_invoices',
    store: BillingAccountInvoicesStore,
    actions: BillingAccountInvoiceActions,
    columns,
    defaultSorted: NEWEST_FIRST,
  });
  // These are separate from the rows of the table: they come from their own request, made with the
  // same path and parameters.
  const bills = useFigures<Bill>(path, queryParams);
  // Amounts of different currencies make no sum, and no picture.
  const [first] = bills;
  // True for an empty list too, which is why first is tested beside it below. With bills in usd,
  // usd and eur it is false: BillChange and the chart go, while the key stays and leaves its
  // totals to Sums.
  const isOne = bills.every(({ currency }) => currency === first?.currency);
  // Kept together because the key and the titles of the bars must call the same charge by the same
  // name.
  const names = {
    usage_charge: say('invoices.table.column.header.usage_charge'),
    subscription_charge: say('invoices.table.column.header.subscription_charge'),
    taxes: say('invoices.table.column.header.taxes'),
  };
  // Takes its currency from the first bill, which holds for the others only when isOne is true.
  // The fallback is there for an empty list, when the chart that uses this isn't drawn.
  const money = (value: number) => formatAmount(value, { locale, code: first?.currency ?? 'usd' });
  // The chart's format drops empty cents at the end of an amount, whichever sign parts them:
  // "$1,200.00" becomes "$1,200" and "1.200,00 €" becomes "1.200 €", but "$12.50" stays. The
  // lookahead allows only non-digits after the zeros, so a thousands group is left alone. Each
  // bill gets a day from the first ten characters of its date, 2024-03-01 from
  // 2024-03-01T00:00:00Z, and the order of parts matches that of the key.
  return (
    <ReportFrame
      title="invoices.header"
      figure={
        balance ? <CurrencyAmount value={balance.current_balance} code={balance.currency} /> : undefined
      }
      exportProps={{ path, queryParams, fileName: 'invoices.export_csv.filename' }}
      extraOption={
        balance &&
        balance.current_balance > 0 && (
          <Button onClick={() => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/billing/make-payment'))}>
            <Text id="sidebar.billing.make_payment" />
          </Button>
        )
      }
    >
      {first && isOne && <BillChange bills={bills} code={first.currency} />}
      {company !== undefined && <InvoicesCompanyPanel companyId={company} />}
      {first && (
        <ChartKey
          figures={[
            {
              name: names.usage_charge,
              value: <Sums rows={bills} of={(bill) => bill.usage_charge} />,
              look: 'full',
            },
            {
              name: names.subscription_charge,
              value: <Sums rows={bills} of={(bill) => bill.subscription_charge} />,
              look: 'rest',
            },
            { name: names.taxes, value: <Sums rows={bills} of={(bill) => bill.taxes} />, look: 'part' },
          ]}
        />
      )}
      {first && isOne && (
        <DaysChart
          // Bills come by the month.
          figures={bills.map((bill) => ({ ...bill, day: bill.billing_date.slice(0, 10) }))}
          by="month"
          name={say('invoices.table.column.header.total_charges')}
          format={(value) => money(value).replace(/\D00(?=\D*$)/, '')}
          parts={(rows) => [
            { value: sum(rows, 'usage_charge'), look: 'full' },
            { value: sum(rows, 'subscription_charge'), look: 'rest' },
            { value: sum(rows, 'taxes'), look: 'part' },
          ]}
          // A company has one bill a month; those of all companies have no page together.
          pressOf={([bill]) => (bill && !spans ? () => openInvoice(bill) : undefined)}
          titleOf={(rows) =>
            (['usage_charge', 'subscription_charge', 'taxes'] as const)
              .map((field) => `${names[field]} ${money(sum(rows, field))}`)
              .join(', ')
          }
        />
      )}
      <DataTable
        {...table}
        filterable
        aria-label={say('invoices.header')}
        noDataText={<Text id="invoices.table.no_data" />}
        getTrProps={(row) => ({ onClick: () => openInvoice(row) })}
      />
    </ReportFrame>
  );
}
