/*
 * Lists the stored files of one month, for one company if one is in view. Month and company form
 * the scope that useStorageTable asks by, and the query parameters it returns also go to the CSV
 * export, so both cover the same scope. Choosing another month changes the scope and, through the
 * key, starts a new table.
 */
import { useMemo, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT, MONTH_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { type BillingStorageFile, BillingStorageResource } from '@/drive';
import type { MessageEnding } from '@/locales';
import { formatBytes } from '@/ui/formats/files';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { useMessage } from '@/ui/text';
import { companyIdInView } from '../company/companyInView';
import { ReportFrame } from '../reports/ReportFrame';
import { useStorageTable } from './useStorageTable';

const DEAREST_FIRST = [{ id: 'gb_month', desc: true }];
/**
 * A missing time, such as the deleted_at of a file that still exists, leaves the cell empty.
 */
const timeCell: Column<BillingStorageFile>['Cell'] = ({ value }) =>
  value ? getTime(String(value), DATE_TIME_ZONE_FORMAT) : null;
const sizeCell: Column<BillingStorageFile>['Cell'] = ({ value }) => formatBytes(Number(value));

/**
 * Worked out at each use, so the latest month allowed moves on when the page stays open past the
 * end of a month.
 */
const thisMonth = () => getTime(new Date(), MONTH_FORMAT);

/** The files of a month, and how much of it each took its room. */
export function BillingStorageReport() {
  const say = useMessage();
  const company = companyIdInView();
  const [month, setMonth] = useState(thisMonth);
  const { table, queryParams } = useStorageTable({
    slice: BillingStorageResource,
    scope: { year_month: month, organization_id: company },
  });
  // Kept between renders, so the table gets the same columns until the language function changes.
  const columns = useMemo((): Column<BillingStorageFile>[] => {
    const column = (
      id: keyof BillingStorageFile & MessageEnding<'billing_storage.table.column.header.'>,
      more: Partial<Column<BillingStorageFile>>,
    ) => ({
      id,
      Header: say(`billing_storage.table.column.header.${id}`),
      ...more,
    });
    return [
      column('filename', { place: 'lead' }),
      column('id', { place: 'detail' }),
      column('account_id', { place: 'detail' }),
      column('created_at', { Cell: timeCell }),
      column('deleted_at', { Cell: timeCell, place: 'detail' }),
      column('size', { Cell: sizeCell }),
      column('gb_month', { Cell: sizeCell, place: 'sum' }),
    ];
  }, [say]);
  // The month input is uncontrolled, and onChange takes a value over only when it is a whole month
  // and not a future one. Endings such as "-1" or "-13" fail the pattern and leave the month as it
  // was. Comparing as text works because the year comes first and months have two digits: "-09"
  // sorts before "-10".
  return (
    <ReportFrame
      title="billing_storage.header"
      exportProps={{
        path: '/accounts/billing_storage_export_csv',
        queryParams,
        fileName: 'storage.export_csv.filename',
      }}
      extraOption={
        <input
          type="month"
          className="field__input storage-report__month"
          aria-label={say('billing_storage.month')}
          // Some browsers have no months to choose from: there it is typed, and is none yet on the way.
          defaultValue={month}
          max={thisMonth()}
          onChange={({ target }) =>
            /^\d{4}-(0[1-9]|1[0-2])$/.test(target.value) &&
            target.value <= thisMonth() &&
            setMonth(target.value)
          }
          onBlur={({ target }) => {
            // On leaving the input, a half-typed or refused value gives way to the month the table
            // shows.
            target.value = month;
          }}
        />
      }
    >
      <DataTable
        key={`${company} ${month}`}
        {...table}
        columns={columns}
        defaultSorted={DEAREST_FIRST}
        aria-label={say('billing_storage.header')}
      />
    </ReportFrame>
  );
}
