/*
 * Shows the storage sizes in a table with the total above it, either for one company or across the
 * site. Whether a company is in view decides the scope of the query, the columns and whether the
 * subscriptions' limits are listed. The table and the CSV export share the query parameters from
 * useStorageTable, and the total is read from the slice that fills the table.
 */
import { useMemo } from 'react';
import { useShallowEqualSelector } from '@/core/slices';
import { type StorageSize, StorageSizeResource } from '@/drive';
import type { MessageEnding } from '@/locales';
import { Site } from '@/session/site';
import { formatBytes } from '@/ui/formats/files';
import { Link } from '@/ui/link/Link';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { Text, useMessage } from '@/ui/text';
import { companyIdInView } from '../company/companyInView';
import { ReportFrame } from '../reports/ReportFrame';
import { StorageLimits } from './StorageLimits';
import { useStorageTable } from './useStorageTable';
import './storage.css';

/**
 * The columns follow this order. As literal types, the names can serve both as keys of a row and
 * as endings of the header messages.
 */
const SIZES = [
  'recordings_size',
  'content_library_size',
  'shared_during_meetings_size',
  'total_size',
] as const;
const LARGEST_FIRST = [{ id: 'total_size', desc: true }];
/**
 * Made once out here, so that the selector stays the same function from render to render.
 */
const totalSize = StorageSizeResource.getTotal();

/**
 * Leads from the report across the site to the one for the row's company.
 */
const companyCell: Column<StorageSize>['Cell'] = ({ row }) => (
  <Link to={`/admin/company/reports/storage?company=${row.organization_id}`}>{row.organization_id}</Link>
);
const sizeCell: Column<StorageSize>['Cell'] = ({ value }) => formatBytes(Number(value));

/** How much room each host's files take, and what for. */
export function StorageReport() {
  const say = useMessage();
  const company = companyIdInView();
  const { table, queryParams } = useStorageTable({
    slice: StorageSizeResource,
    scope: company === undefined ? { site_domain_id: Site.get('id') } : { organization_id: company },
  });
  const total = useShallowEqualSelector(totalSize);
  const columns = useMemo((): Column<StorageSize>[] => {
    // Columns can't be filtered unless they say so: `more` is spread last and overrides the
    // default, as the id column does.
    const column = (
      id: keyof StorageSize & MessageEnding<'storage.table.column.header.'>,
      more: Partial<Column<StorageSize>> = {},
    ) => ({
      id,
      Header: say(`storage.table.column.header.${id}`),
      filterable: false,
      ...more,
    });
    // Across the site a row has to tell which company it belongs to, so the linked company id is
    // added and the company's name keeps its normal place. Within one company that would repeat
    // itself, so the email comes in and the name moves to the details.
    return [
      column('id', { filterable: true, place: 'detail' }),
      column('host_name', { place: 'lead' }),
      company === undefined
        ? column('organization_id', { Cell: companyCell, place: 'detail' })
        : column('email'),
      column('organization_name', company === undefined ? {} : { place: 'detail' }),
      ...SIZES.map((id) => column(id, { Cell: sizeCell, place: id === 'total_size' ? 'sum' : 'detail' })),
    ];
  }, [say, company]);
  // The total waits until the table has loaded without an error; before that, a missing total
  // would read as zero bytes. The key gives each company a table of its own.
  return (
    <ReportFrame
      title="storage.header"
      exportProps={{
        path: '/accounts/storage_export_csv',
        queryParams,
        fileName: 'storage.export_csv.filename',
      }}
    >
      <div className="stack stack--tight storage-report__sum">
        {company !== undefined && <StorageLimits organizationID={company} />}
        {!table.loading && !table.error && (
          <p className="strong">
            <Text id="drive.total_storage" values={{ totalSize: formatBytes(total ?? 0) }} />
          </p>
        )}
      </div>
      <DataTable
        key={company}
        {...table}
        columns={columns}
        filterable
        defaultSorted={LARGEST_FIRST}
        aria-label={say('storage.header')}
      />
    </ReportFrame>
  );
}
