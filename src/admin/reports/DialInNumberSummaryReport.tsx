/*
 * Puts the minutes and charges of dial-in numbers into a filterable table with an export beside
 * it. The store and actions are made once, when the module loads, and go to useReport together
 * with the columns and the first sort order. What comes back feeds both halves of the page: table
 * is spread into DataTable, and queryParams goes to the export.
 */
import { useMemo } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { listResource } from '@/core/resources';
import type { MessageEnding } from '@/locales';
import { moneyCell } from '@/ui/money/moneyCell';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { useMessage } from '@/ui/text';
import { BillingGroupFilter, groupCell } from './billingGroups';
import { phoneCell, plainNumbers } from './phoneCell';
import { ReportFrame } from './ReportFrame';
import { useReport } from './useReport';

/** What came in by one number in a month. */
export interface DialInNumberSummary {
  readonly id: string;
  readonly country_code: string;
  readonly billing_code: string;
  readonly billing_group: string | null;
  readonly carrier: string;
  readonly date: string | null;
  readonly phone_number: string;
  readonly included_minutes: number;
  readonly chargeable_minutes: number;
  readonly total_minutes: number;
  readonly usage_charges: number | null;
  readonly total_charges: number | null;
  readonly currency: string;
}

/**
 * Adds the key to the shared interface by declaration merging; it is the same key that
 * listResource is given below, and it leaves nothing behind at run time.
 */
declare module '@/core/resources' {
  interface ListResources {
    DIAL_IN_NUMBER_SUMMARY: DialInNumberSummary;
  }
}
/**
 * The resource, the report and the export share this one address, so a change here moves all three
 * together.
 */
const path = '/dial_in_number_summaries';
export const { store: DialInNumberSummaryStore, actions: DialInNumberSummaryActions } = listResource(
  'DIAL_IN_NUMBER_SUMMARY',
  path,
);

/** The service knows what this means; no column is called so. */
const NEWEST_FIRST = [{ id: 'billing_date', desc: true }];

/**
 * Built once outside the component, so that useReport gets the same function at each render.
 */
const request = plainNumbers('phone_number');
/** Minutes cost parts of a cent. */
const MINUTES = { addedDecimalDigits: 1 };

/** The minutes and charges of each dial-in number, month by month. */
export function DialInNumberSummaryReport() {
  const say = useMessage();
  const columns = useMemo((): Column<DialInNumberSummary>[] => {
    // The ending is type-checked against the message catalogue: head('carrier') asks for
    // 'dial_in_number_summary.table.column.header.carrier', and a misspelt ending does not
    // compile.
    const head = (name: MessageEnding<'dial_in_number_summary.table.column.header.'>) =>
      say(`dial_in_number_summary.table.column.header.${name}`);
    // The table as a whole is filterable, so the two charges have to opt out one by one.
    return [
      { id: 'phone_number', Header: head('phone_number'), place: 'lead', Cell: phoneCell },
      { id: 'country_code', Header: head('country_code') },
      {
        id: 'date',
        Header: head('date'),
        Filter: DateRangeFilter,
        // A null date leaves the cell empty. The zone is fixed to GMT because a month's first
        // midnight would slip back elsewhere: 1 May 00:00 GMT is still 30 April in New York.
        Cell: ({ row: { date } }) => date && getTime(date, DATE_TIME_ZONE_FORMAT, 'GMT'),
      },
      { id: 'billing_group', Header: head('billing_group'), Filter: BillingGroupFilter, Cell: groupCell },
      { id: 'included_minutes', Header: head('included_minutes'), place: 'figure' },
      { id: 'chargeable_minutes', Header: head('chargeable_minutes'), place: 'figure' },
      { id: 'total_minutes', Header: head('total_minutes'), place: 'figure' },
      {
        id: 'usage_charges',
        Header: head('usage_charges'),
        place: 'figure',
        filterable: false,
        Cell: moneyCell((row) => row.usage_charges, MINUTES),
      },
      {
        id: 'total_charges',
        Header: head('total_charges'),
        place: 'sum',
        filterable: false,
        Cell: moneyCell((row) => row.total_charges, MINUTES),
      },
      { id: 'carrier', Header: head('carrier'), place: 'detail' },
      { id: 'billing_code', Header: head('billing_code'), place: 'detail' },
      { id: 'id', Header: head('id'), place: 'detail' },
    ];
  }, [say]);
  const { table, queryParams } = useReport({
    path,
    store: DialInNumberSummaryStore,
    actions: DialInNumberSummaryActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    request,
  });
  return (
    <ReportFrame
      title="dial_in_number_summary.header"
      exportProps={{ path, queryParams, fileName: 'dial_in_number_summary.export_csv.filename' }}
    >
      <DataTable {...table} filterable aria-label={say('dial_in_number_summary.header')} />
    </ReportFrame>
  );
}
