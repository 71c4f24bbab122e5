import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { ModalActions } from '@/ui/modal';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { DeleteDepartmentModal } from './DeleteDepartmentModal';
import type { Department } from './departments';
import { useDepartments } from './useDepartments';

const address = (id?: number) => AdminUrls.buildRecordUrl('/users/departments', id);

type Cell = NonNullable<Column<Department>['Cell']>;

/** The parts of a company, by which reports and invoices tell its hosts apart. */
export function DepartmentsList() {
  const say = useMessage();
  const list = useDepartments();
  const nameCell: Cell = ({ row }) => (
    <Link className="table__link" to={address(row.id)}>
      {row.label}
    </Link>
  );
  const actionsCell: Cell = ({ row }) => (
    <span className="table__actions">
      <IconButton
        size="small"
        icon="edit"
        label={`${say('user.table.edit.tooltip')} ${row.label}`}
        onClick={() => RequestHelper.navigate(address(row.id))}
      />
      <IconButton
        size="small"
        icon="trash"
        label={`${say('user.table.delete.tooltip')} ${row.label}`}
        onClick={() => ModalActions.show(<DeleteDepartmentModal {...row} />)}
      />
    </span>
  );
  const columns: Column<Department>[] = [
    {
      id: 'label',
      Header: say('user.table.column.header.department'),
      place: 'lead',
      Cell: nameCell,
    },
    {
      id: 'id',
      Header: '',
      label: say('user.table.column.header.actions'),
      place: 'end',
      sortable: false,
      Cell: actionsCell,
    },
  ];
  return (
    <>
      <PageHead
        title={<Text id="departments.title" />}
        figure={list.data.length || undefined}
        note={<Text id="departments.description" />}
      >
        <Button id="addDepartment" onClick={() => RequestHelper.navigate(address())}>
          <Text id="departments.add_department" />
        </Button>
      </PageHead>
      <DataTable {...list} className="table--few" columns={columns} aria-label={say('departments.title')} />
    </>
  );
}
