/*
 * Lists the hosts of a site that has no companies and lets an administrator delete them one by
 * one. The rows come through useServerTable from the store that listResource creates, and the
 * button in the last column starts remove, which asks first and then calls destroy on the actions
 * of the same resource. The order of the rows is left to the service.
 */
import { listResource } from '@/core/resources';
import { Button } from '@/ui/button/Button';
import { askFirst } from '@/ui/form/askFirst';
import { ListPage } from '@/ui/frames/records';
import type { Column } from '@/ui/table/DataTable';
import { useServerTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** A host of a site that has no companies. */
export interface ResellerHost {
  readonly id: number;
  readonly name: string;
  readonly username: string;
  readonly email: string;
  /** Administers the site. */
  readonly admin_login: boolean;
}

/**
 * Declaration merging ties the name RESELLER_HOSTS to ResellerHost in the shared interface.
 */
declare module '@/core/resources' {
  interface ListResources {
    RESELLER_HOSTS: ResellerHost;
  }
}

export const { store: ResellerHostsStore, actions: ResellerHostsActions } = listResource(
  'RESELLER_HOSTS',
  '/reseller_hosts',
);

/**
 * Takes the sorting out of the query and passes on the rest, which fits the table below, where no
 * column can be sorted.
 */
const request = ({ sorted: _, ...query }: Readonly<Record<string, unknown>>) => query;

/** The hosts of a site without companies, who can be deleted here. */
export function ResellerHosts() {
  const say = useMessage();
  async function remove({ id, name }: ResellerHost) {
    // Waits for the answer in the dialog. The host's name is shown there, so that a press in the
    // wrong row can be noticed.
    const isSure = await askFirst({
      title: <Text id="users.confirm_delete.title" />,
      children: (
        <>
          <p className="strong fs-exclude">{name}</p>
          <Text id="users.confirm_delete.description" />
        </>
      ),
      confirm: <Text id="users.confirm_delete.delete" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    // The order matters: the && calls destroy only after a yes. A failure arrives as error in the
    // outcome and becomes a toast; a success says nothing here.
    if (isSure && (await ResellerHostsActions.destroy(id)).error)
      Toasts.error(say('users.confirm_delete.error'));
  }
  // The name in the unseen span tells one row's button from the next for screen readers.
  const deletion: Column<ResellerHost>['Cell'] = ({ row }) => (
    <Button look="tertiary" size="small" onClick={() => void remove(row)}>
      <Text id="hosts.table.column.button.delete" />
      <span className="unseen">{row.name}</span>
    </Button>
  );
  const columns: Column<ResellerHost>[] = [
    { id: 'id', Header: say('hosts.table.column.header.id') },
    { id: 'people[name]', accessor: 'name', Header: say('hosts.table.column.header.name'), place: 'lead' },
    {
      id: 'account_credentials[public_username]',
      accessor: 'username',
      Header: say('hosts.table.column.header.username'),
    },
    { id: 'people[email]', accessor: 'email', Header: say('hosts.table.column.header.email') },
    {
      id: 'account_credentials[admin_login]',
      accessor: 'admin_login',
      Header: say('hosts.table.column.header.admin_login'),
      filterable: false,
      // Builds the message id from the flag: true gives "hosts.table.column.admin.yes", false the
      // one that ends in "no".
      Cell: ({ row }) => say(`hosts.table.column.admin.${row.admin_login ? 'yes' : 'no'}`),
    },
    {
      id: 'delete',
      Header: '',
      label: say('hosts.table.column.button.delete'),
      place: 'end',
      filterable: false,
      Cell: deletion,
    },
  ];
  const { table } = useServerTable({
    store: ResellerHostsStore,
    actions: ResellerHostsActions,
    columns,
    waits: 'never',
    request,
  });
  // Stands after the spread, so it wins over a sortable that the table might bring.
  return <ListPage {...table} title="hosts.header" sortable={false} />;
}
