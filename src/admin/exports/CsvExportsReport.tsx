/*
 * Lists the exported files of the company in view, or of all companies, newest first, with a
 * download and a delete cell in each row. The table is given the store and actions, and a row's
 * status chooses between a waiting text, a link and nothing. While the store holds a pending file,
 * a timer asks for the list again, so its row can turn into a link without a reload of the page.
 * Loading, downloading and deleting all take their company from scope.
 */
import { useEffect } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Platform } from '@/core/platform';
import { buttonClasses } from '@/ui/button/Button';
import { askFirst } from '@/ui/form/askFirst';
import { ListPage } from '@/ui/frames/records';
import { Link } from '@/ui/link/Link';
import type { Column } from '@/ui/table/DataTable';
import { useWholeTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { companyIdInView } from '../company/companyInView';
import { type CsvExport, CsvExportActions, CsvExportsStore } from './CsvExports';

/** The company whose files these are; without one they are about all companies. */
const scope = () => {
  const organization_id = companyIdInView();
  return organization_id === undefined ? {} : { organization_id };
};

/**
 * Stands outside the component so that the table gets the same object at each drawing, while scope
 * is still read at each call and follows the company in view.
 */
const actions = { index: () => CsvExportActions.index(scope()) };

/** How often the service is asked whether a file is ready. */
const LOOK_MS = 3_000;

/**
 * File 7 of company 12 gives /export_csv/download/7/?organization_id=12; without a company the
 * address ends after the 7.
 */
const addressOf = ({ id }: CsvExport) => {
  const { organization_id } = scope();
  return `/export_csv/download/${id}${organization_id === undefined ? '' : `/?organization_id=${organization_id}`}`;
};

const download: Column<CsvExport>['Cell'] = ({ row }) => {
  if (row.status === 'pending') return <Text id="csvexports.table.cell.pending" />;
  // A status other than the two known ones gets an empty cell, and so does a finished file in the
  // phone shell.
  if (row.status !== 'completed' || Platform.isPhoneShell()) return null;
  return (
    <a className={buttonClasses({ look: 'tertiary', size: 'small' })} href={addressOf(row)} download>
      <Text id="csvexports.table.cell.download" /> <span className="unseen">{row.file_name}</span>
    </a>
  );
};

/** The files that were made of the console's lists: had or deleted here. */
export function CsvExportsReport() {
  const say = useMessage();
  const table = useWholeTable({ store: CsvExportsStore, actions });
  // Reduced to a yes or no, so the effect below starts or stops its timer when waiting begins or
  // ends, not at each answer that still has a pending file.
  const isWaiting = useStore(CsvExportsStore, () =>
    CsvExportsStore.all().some(({ status }) => status === 'pending'),
  );
  useEffect(() => {
    if (!isWaiting) return undefined;
    const timer = setInterval(() => void actions.index(), LOOK_MS);
    return () => clearInterval(timer);
  }, [isWaiting]);
  async function remove({ id }: CsvExport) {
    const isSure = await askFirst({
      title: <Text id="export_csv.confirm_delete.title" />,
      children: <Text id="export_csv.confirm_delete.description" />,
      confirm: <Text id="export_csv.confirm_delete.delete" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    if (!isSure) return;
    // Deletes under the same company scope as the list; a failure comes back as error, so it is
    // told by a toast rather than caught.
    const { error } = await CsvExportActions.destroy(id, scope());
    if (error) Toasts.error(say('export_csv.confirm_delete.deletion_error'));
    else Toasts.success(say('export_csv.confirm_delete.deletion_successful'));
  }
  const deletion: Column<CsvExport>['Cell'] = ({ row }) => (
    <Link onClick={() => void remove(row)}>
      <Text id="csvexports.table.cell.delete" /> <span className="unseen">{row.file_name}</span>
    </Link>
  );
  return (
    <ListPage
      {...table}
      title="csvreports.header"
      defaultSorted={[{ id: 'created_at', desc: true }]}
      columns={[
        { id: 'file_name', Header: say('csvexports.table.column.header.file_name'), place: 'lead' },
        {
          id: 'created_at',
          Header: say('csvexports.table.column.header.created_at'),
          Cell: ({ row }) => getTime(row.created_at, DATE_TIME_ZONE_FORMAT, 'GMT'),
        },
        { id: 'generated_by', Header: say('csvexports.table.column.header.generated_by') },
        {
          id: 'id',
          Header: say('csvexports.table.column.header.download'),
          filterable: false,
          sortable: false,
          Cell: download,
        },
        {
          id: 'delete',
          Header: say('csvexports.table.column.header.delete'),
          place: 'end',
          filterable: false,
          sortable: false,
          Cell: deletion,
        },
      ]}
    />
  );
}
