/*
 * Lists the departments of the company in view, with buttons to edit or delete a row. Rows,
 * loading and failure come from the shared hook and are passed on to the list page whole. Editing
 * and adding lead to another address, while deleting opens a dialog over the list.
 */
import { RequestHelper } from '@/core/requests';
import { IconButton } from '@/ui/button/IconButton';
import { ListPage } from '@/ui/frames/records';
import { ModalActions } from '@/ui/modal';
import type { Column } from '@/ui/table/DataTable';
import { useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { DeleteDepartmentModal } from './DeleteDepartmentModal';
import type { Department } from './departments';
import { useDepartments } from './useDepartments';

/**
 * With an id this is the address of that department, without one that of the form for a new one.
 */
const address = (id?: number) => AdminUrls.buildRecordUrl('/users/departments', id);

/** The parts of a company, by which reports and invoices tell its hosts apart. */
export function DepartmentsList() {
  const say = useMessage();
  const list = useDepartments();
  // The label of the row is part of the buttons' names, since icons alone would sound the same in
  // each row.
  const actionsCell: Column<Department>['Cell'] = ({ row }) => (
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
  // The head of the last column is empty to the eye, so `label` names it instead.
  const columns: Column<Department>[] = [
    { id: 'label', Header: say('user.table.column.header.department'), place: 'lead' },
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
    <ListPage
      {...list}
      title="departments.title"
      note="departments.description"
      add={{ id: 'addDepartment', text: 'departments.add_department', to: address() }}
      addressOf={({ id }) => address(id)}
      className="table--few"
      filterable={false}
      columns={columns}
    />
  );
}
