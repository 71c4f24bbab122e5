/*
 * Lists the site's companies in a table that the server fills, newest first, ten to a page. The
 * columns say what is shown and how it can be filtered, request adapts each query to the names
 * that the service uses, and useServerTable joins them with the organization store. The result is
 * spread into ListPage, where a row leads to the company's own area and a button to the form for a
 * new one.
 */
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { type OrganizationRecord, OrganizationsActions, OrganizationsStore } from '@/session/organization';
import { Site } from '@/session/site';
import { ListPage } from '@/ui/frames/records';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import type { Column } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { useServerTable } from '@/ui/table/useServerTable';
import { useMessage } from '@/ui/text';
import { CompanyStatus, CompanyStatusFilter } from './CompanyStatus';

/** Opens the area of one company, which all of its pages keep in their address. */
const companyAddress = ({ id }: OrganizationRecord) => `/admin/company?company=${id}`;

/**
 * A time that is null, undefined or empty is returned as it is, so the cell stays empty and
 * getTime never sees it. The zone is fixed, so the same moment reads alike for everyone.
 */
const timeOf = (time: string | null | undefined) => time && getTime(time, DATE_TIME_ZONE_FORMAT, 'GMT');

/** The service knows these two by other names when it sorts. */
const SORTED_AS: Readonly<Record<string, string>> = {
  'products[name]': 'product_name',
  'subscriptions[status]': 'status',
};
/**
 * Changes only the ids in sorted: { id: "products[name]", desc: true } goes out as { id:
 * "product_name", desc: true }, while "created_at" isn't in the map and stays. The rest of the
 * query passes untouched. It needs sorted to be an array, since map is called on it without a
 * check.
 */
const request = ({ sorted, ...query }: Readonly<Record<string, unknown>>) => ({
  ...query,
  sorted: (sorted as { id: string }[]).map((rule) => ({ ...rule, id: SORTED_AS[rule.id] ?? rule.id })),
});

type Cell = NonNullable<Column<OrganizationRecord>['Cell']>;
const statusCell: Cell = ({ row }) => <CompanyStatus status={row.status} />;
/**
 * One line for each currency, with the currency as key, so a currency may occur only once in a
 * balance. Without a balance the cell is empty.
 */
const balanceCell: Cell = ({ row }) =>
  row.balance?.map(({ amount, currency_total }) => (
    <div key={currency_total}>
      <CurrencyAmount value={amount} code={currency_total} />
    </div>
  ));

const NEWEST_FIRST = [{ id: 'created_at', desc: true }];

/** The site's companies: found by anything that is known of them, opened by a press. */
export function CompaniesPage() {
  const say = useMessage();
  // Decides whether the balance column is shown; read through the store, so that the column
  // follows the setting.
  const bills = useStore(Site, Site.isCustomerBillingEnabled);
  const columns: Column<OrganizationRecord>[] = [
    { id: 'id', Header: say('companies.id'), place: 'detail' },
    { id: 'name', Header: say('companies.title_name'), place: 'lead' },
    {
      id: 'subscriptions[status]',
      accessor: 'status',
      Header: say('companies.status'),
      Filter: CompanyStatusFilter,
      Cell: statusCell,
    },
    { id: 'products[name]', accessor: 'product_name', Header: say('companies.plan') },
    {
      id: 'balance',
      Header: say('companies.balance'),
      place: 'sum',
      filterable: false,
      show: bills,
      Cell: balanceCell,
    },
    {
      id: 'created_at',
      Header: say('companies.created_at'),
      place: 'detail',
      Filter: DateRangeFilter,
      Cell: ({ row }) => timeOf(row.created_at),
    },
    { id: 'subdomain', Header: say('companies.title_url'), place: 'detail' },
    { id: 'legacy_account_number', Header: say('companies.title_legacy_account_number'), place: 'detail' },
    { id: 'accounting_id', Header: say('companies.title_accounting_id'), place: 'detail' },
    {
      id: 'deleted_at',
      Header: say('companies.deleted_at'),
      Filter: DateRangeFilter,
      place: 'detail',
      Cell: ({ row }) => timeOf(row.deleted_at),
    },
  ];
  const { table } = useServerTable({
    store: OrganizationsStore,
    actions: OrganizationsActions,
    columns,
    defaultPageSize: 10,
    defaultSorted: NEWEST_FIRST,
    request,
  });
  // The sortable prop stands after the spread and so wins over one that the table might bring. The
  // order is then the default one, by created_at.
  return (
    <ListPage
      {...table}
      title="companies.title"
      add={{ id: 'addCompany', text: 'sidebar.add_company', to: '/admin/add-company' }}
      addressOf={companyAddress}
      sortable={false}
    />
  );
}
