/*
 * Lists the hosts of all companies in a table that the server fills, and offers the list as a CSV
 * file. The columns pair the names that the service uses with the fields of ListedHost, and
 * useServerTable turns them into the table and its query. That query also goes to ExportCsv, so
 * the file is asked for with the same parameters as the table.
 */
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { listResource } from '@/core/resources';
import { ListPage } from '@/ui/frames/records';
import { ChoiceFilter } from '@/ui/table/ChoiceFilter';
import type { Column } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import type { FilterProps } from '@/ui/table/tableColumns';
import { useServerTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { ExportCsv } from '../../exports/ExportCsv';

/** A host of any company, as the list of all of them shows one. */
interface ListedHost {
  readonly id: number;
  readonly created_at: string | null;
  readonly email: string;
  readonly name: string;
  readonly access_code: string;
  readonly role_type: string;
  readonly organization_id: number;
  readonly organization_name: string;
  readonly deleted_at: string | null;
}

/**
 * Declaration merging ties the name HOSTS_LIST to ListedHost in the shared interface.
 */
declare module '@/core/resources' {
  interface ListResources {
    HOSTS_LIST: ListedHost;
  }
}

/**
 * Created once for the module, so each visit to the page works with the same store.
 */
export const { store: HostsListStore, actions: HostsListActions } = listResource('HOSTS_LIST', '/hosts_list');

/** Roles as the service calls them. */
const ROLES = {
  Host: 'account.role_name.organizer',
  'Organization admin': 'account.role_name.organization_admin',
  'Reseller admin': 'account.role_name.reseller_admin',
} as const;
/**
 * Taken from the keys of ROLES, so a role added there is known here and in the filter as well.
 */
type Role = keyof typeof ROLES;
const RoleFilter = (filter: FilterProps) => <ChoiceFilter {...filter} all="drop_down.all" choices={ROLES} />;

/**
 * Newest is judged by the highest id, not by created_at.
 */
const NEWEST_FIRST = [{ id: 'id', desc: true }];
/**
 * Names the address parameter "company", which CompaniesPage puts in its links, as one for
 * useServerTable to keep. It stands outside the component so that each render passes the same
 * array.
 */
const KEPT = ['company'];

/** The hosts of all companies, with their company, access code and role. */
export function HostsList() {
  const say = useMessage();
  // Where id and accessor differ, the accessor names the field of the row and the id is the
  // column's name in the table's rules: "people[name]" shows row.name. Changing such an id changes
  // what is sent, not what is shown.
  const columns: Column<ListedHost>[] = [
    { id: 'id', Header: say('hosts_list.table.column.header.id') },
    {
      id: 'people[name]',
      accessor: 'name',
      Header: say('hosts_list.table.column.header.name'),
      place: 'lead',
    },
    { id: 'people[email]', accessor: 'email', Header: say('hosts_list.table.column.header.email') },
    {
      id: 'organizations[name]',
      accessor: 'organization_name',
      Header: say('hosts_list.table.column.header.organization_name'),
    },
    {
      id: 'pins[number]',
      accessor: 'access_code',
      Header: say('hosts_list.table.column.header.access_code'),
    },
    {
      id: 'billing_roles[role_type]',
      accessor: 'role_type',
      Header: say('hosts_list.table.column.header.role_type'),
      Filter: RoleFilter,
      // A role that ROLES doesn't know is shown as the service sent it: "Host" gets its translated
      // text, while "Auditor" would stay "Auditor". The check has to come before the cast, which
      // by itself proves nothing.
      Cell: ({ row: { role_type } }) => (role_type in ROLES ? say(ROLES[role_type as Role]) : role_type),
    },
    {
      id: 'created_at',
      Header: say('hosts_list.table.column.header.created_at'),
      // A null time is returned as it is and leaves the cell empty.
      Cell: ({ row }) => row.created_at && getTime(row.created_at, DATE_TIME_ZONE_FORMAT, 'GMT'),
    },
    {
      id: 'organizations[id]',
      accessor: 'organization_id',
      Header: say('hosts_list.table.column.header.organization_id'),
      place: 'detail',
    },
    {
      id: 'deleted_at',
      Header: say('hosts_list.table.column.header.deleted_at'),
      place: 'detail',
      Filter: DateRangeFilter,
      // Empty for a host without a time of deletion; otherwise shown in UTC, whatever zone the
      // reader is in.
      Cell: ({ row }) => row.deleted_at && getTime(row.deleted_at, DATE_TIME_ZONE_FORMAT, 'UTC'),
    },
  ];
  const { table, queryParams } = useServerTable({
    store: HostsListStore,
    actions: HostsListActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    keeps: KEPT,
  });
  return (
    <ListPage
      {...table}
      title="hosts_list.header"
      actions={
        <ExportCsv path="/hosts_list" queryParams={queryParams} fileName="hosts_list.export_csv.filename" />
      }
      noDataText={<Text id="hosts_list.table.no_data" />}
    />
  );
}
