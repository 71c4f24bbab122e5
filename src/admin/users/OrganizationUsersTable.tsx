/*
 * Lists the hosts of the company in view, one page at a time from the service, under a page head
 * with the ways to add more. A query passes through `request`, which may narrow it to the page
 * alone, then through `index`, which adds the company and sends it. The ref `needsAll` ties these
 * two to `reload`: it is raised before a fetch that must bring the whole company again and lowered
 * once such an answer has come. What the row actions report ends up in one closable notice above
 * the table.
 */
import { useRef, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { type Column, DataTable, type DataTableHandle } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { useServerTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { useCompanyInView } from '../company/companyInView';
import { useDepartments } from '../departments/useDepartments';
import { useCompanySubscriptions } from './companySubscriptions';
import { type OrganizationUser, OrganizationUsersStore, UserActions } from './data';
import { ListedUsersStore } from './listedUsers';
import { UserRowActions } from './UserRowActions';

/**
 * Names the column by its `id`, `account_id`, not by the field `id` it reads. Being declared
 * outside the component, it is the same array on each render.
 */
const BY_ID = [{ id: 'account_id', desc: false }];

/**
 * A deleted host has no credentials id, so the address would carry no `user`; the callers below
 * ask only for rows that have one.
 */
const editAddress = ({ account_credentials_id: user }: OrganizationUser) =>
  AdminUrls.buildCompanyUrl('/users/edit', user === null ? {} : { user });

/**
 * `Cell` is optional on a column; without `undefined` the renderers below can be typed on their
 * own, outside the list of columns.
 */
type Cell = NonNullable<Column<OrganizationUser>['Cell']>;
type Notice = { readonly type: 'success' | 'error'; readonly text: string };

/** A company's hosts: found by what is typed above the columns, opened by a press. */
export function OrganizationUsersTable() {
  const say = useMessage();
  const company = useCompanyInView();
  // The hooks below need a number on every render, so 0 stands in while no company is in view.
  const id = company?.id ?? 0;
  const [isReseller, mayAdd] = useStore(Account, () => [
    Account.isResellerAdmin(),
    Account.isResellerAdmin() || Account.subscriptionChangeAllowed(),
  ]);
  // Where this feature is on, the columns for e-mail, role, plan and add-ons are hidden.
  const hasCodes = useStore(Features, () => Features.enabled('FEATURE_FLAG_MULTIPLE_ACCESS_CODES'));
  // Counts the names of all the company's hosts, not the rows of a page, and stays undefined until
  // an answer has brought those names.
  const count = useStore(OrganizationUsersStore, () => OrganizationUsersStore.getOrganizationUserCount(id));
  const { data: labels } = useDepartments();
  // A subscription without a plan counts as an add-on; a company with none is spared that column.
  const hasAddOns = useCompanySubscriptions(id).some(({ plan }) => !plan);
  const [notice, setNotice] = useState<Notice>();
  const handle = useRef<DataTableHandle>(null);
  /** All the company's addresses come along when some may have changed; a mere turn of the page needs none. */
  const needsAll = useRef(true);

  // The flag goes up before the fetch because `request` reads it while the query is built. The
  // other way round the query could go out with `page_only`, and the figure in the head would
  // still count a host who was just deleted.
  const reload = () => {
    needsAll.current = true;
    handle.current?.fetchData();
  };

  const nameCell: Cell = ({ row }) =>
    row.account_credentials_id === null ? (
      row.name
    ) : (
      <Link
        className={row.active_calls ? 'table__link table__live' : 'table__link'}
        title={row.active_calls ? say('user.table.active.tooltip') : undefined}
        to={editAddress(row)}
      >
        {row.name}
      </Link>
    );
  // `||` lets an empty string count as no plan too. A deleted host without plans yields false,
  // which React renders as nothing.
  const planCell: Cell = ({ row }) =>
    row.product_plans ||
    (row.account_credentials_id !== null && (
      <span className="table__lacking">{say('users.unassigned_plan')}</span>
    ));
  const actionsCell: Cell = ({ row }) =>
    row.account_credentials_id !== null && (
      <UserRowActions
        organizationId={id}
        user={row}
        editAddress={editAddress(row)}
        onNotice={(type, text) => setNotice({ type, text })}
        onDeleted={reload}
      />
    );
  const columns: Column<OrganizationUser>[] = [
    { id: 'account_id', accessor: 'id', Header: say('user.table.column.header.id'), place: 'detail' },
    {
      id: 'name',
      Header: say('user.table.column.header.name'),
      place: 'lead',
      Cell: nameCell,
    },
    {
      id: 'email',
      Header: say('user.table.column.header.email'),
      show: !hasCodes,
      place: 'line',
      maxWidth: 280,
    },
    {
      id: 'department',
      accessor: 'department_id',
      place: 'detail',
      Header: say('user.table.column.header.department'),
      // A host without a department, or with one that is not among the labels, gets an empty cell.
      Cell: ({ value }) => labels.find((one) => one.id === value)?.label,
    },
    { id: 'access_code', Header: say('user.table.column.header.access_code'), place: 'detail' },
    {
      id: 'moderator_pin',
      Header: say('user.table.column.header.pin'),
      place: 'detail',
      filterable: false,
    },
    {
      id: 'first_primary_dialin_number',
      Header: say('user.table.column.header.first_primary_dialin_number'),
      place: 'detail',
      filterable: false,
    },
    {
      id: 'role',
      Header: say('user.table.column.header.role'),
      place: 'detail',
      filterable: false,
      show: !hasCodes,
      Cell: ({ row }) => say(`account.role_name.${row.role}`),
    },
    {
      id: 'plan',
      accessor: 'product_plans',
      Header: say('user.table.column.header.plan'),
      place: 'detail',
      filterable: false,
      show: !hasCodes,
      Cell: planCell,
    },
    {
      id: 'add_ons',
      accessor: 'product_add_ons',
      Header: say('user.table.column.header.add_ons'),
      place: 'detail',
      filterable: false,
      show: !hasCodes && hasAddOns,
    },
    {
      id: 'deleted_at',
      Header: say('user.table.column.header.deleted_at'),
      place: 'detail',
      show: isReseller,
      Filter: DateRangeFilter,
      // Three outcomes: a known date is written in UTC, a host without credentials id and without
      // a date gets the "na" text, and a host who still exists gets nothing.
      Cell: ({ row }) => {
        if (row.deleted_at) return getTime(row.deleted_at, DATE_TIME_ZONE_FORMAT, 'UTC');
        return row.account_credentials_id === null ? say('user.table.deleted_at.na') : undefined;
      },
    },
    {
      id: 'actions',
      Header: '',
      label: say('user.table.column.header.actions'),
      place: 'end',
      sortable: false,
      filterable: false,
      Cell: actionsCell,
    },
  ];
  const { table } = useServerTable({
    store: ListedUsersStore,
    actions: {
      async index(params) {
        // The company's id comes after the spread, so it wins over a parameter of the same name.
        const outcome = await UserActions.getAll({ ...params, organization_id: id });
        // Only an answer without an error lowers the flag; after a failure the next query asks for
        // everything again.
        if (!outcome.error) needsAll.current = false;
        return outcome;
      },
    },
    columns,
    defaultSorted: BY_ID,
    inAddress: false,
    // The first query goes out as it is. Once it has succeeded, turning to page 2 sends the same
    // kind of query plus `page_only: true`. Spreading `false` adds nothing.
    request: (query) => ({ ...query, ...(!needsAll.current && { page_only: true }) }),
  });
  // Gives back a handler, so the address is built at the press and not while rendering.
  const open = (path: string) => () => RequestHelper.navigate(AdminUrls.buildCompanyUrl(path));
  return (
    <>
      <PageHead
        title={<Text id="users.title" />}
        figure={count}
        note={
          <>
            <Text id="users.description" />{' '}
            <em className="on-desk">
              <Text id="sortable_table.sorting_tip.description" />
            </em>
          </>
        }
      >
        {mayAdd && (
          <Button id="AddUserLink" onClick={open('/users/add')}>
            <Text id="users.add_user" />
          </Button>
        )}
        {(isReseller || !company?.organizer_limit_locked) && (
          <Button id="AddCsvLink" look="tertiary" onClick={open('/users/add-csv')}>
            <Text id="users.upload_csv" />
          </Button>
        )}
        <Button id="DepartmentsLink" look="tertiary" onClick={open('/users/departments')}>
          <Text id="users.departments" />
        </Button>
      </PageHead>
      <Alert
        open={notice !== undefined}
        type={notice?.type ?? 'success'}
        message={<span className="fs-exclude">{notice?.text}</span>}
        closable
        onClosed={() => setNotice(undefined)}
      />
      <DataTable
        {...table}
        ref={handle}
        className="fs-exclude"
        filterable
        aria-label={say('users.title')}
        getTrProps={(row) =>
          row.account_credentials_id === null
            ? {}
            : { onClick: () => RequestHelper.navigate(editAddress(row)) }
        }
      />
    </>
  );
}
