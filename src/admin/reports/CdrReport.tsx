/*
 * Shows the connections of participants to meetings as a table that can be filtered, sorted and
 * exported. The component holds the time zone and the usual filters, builds the columns from them
 * and its hooks, and passes the lot to useReport, which gives back the table's props and the
 * query. The same query goes to the export, and the same zone to the cells, the query and the
 * frame. Choosing another zone in the frame sets the state, which rebuilds the columns and calls
 * useReport with the new zone.
 */
import { useMemo, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { deviceZone } from '@/core/formats/deviceZone';
import { listResource } from '@/core/resources';
import type { MessageEnding } from '@/locales';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { Text, useIntl, useMessage } from '@/ui/text';
import { BillingGroupFilter, groupCell } from './billingGroups';
import { phoneCell, plainNumbers } from './phoneCell';
import { ReportFrame } from './ReportFrame';
import { lastDays, useReport, useSpansCompanies } from './useReport';

/** One connection of a participant to a meeting. */
export interface CdrSummary {
  readonly id: number;
  /**
   * Shown, like the organization's name, just when the report spans companies.
   */
  readonly organization_id: number;
  readonly organization_name: string;
  readonly billing_account_invoice_id: number | null;
  readonly account_transaction_id: number | null;
  readonly conference_call_id: number;
  readonly minute_usage_id: number;
  readonly organizer_id: number;
  readonly organizer_name: string;
  readonly organizer_email: string;
  readonly start_time: string;
  /**
   * Null leaves the cell for the end time empty.
   */
  readonly end_time: string | null;
  readonly billing_group: string | null;
  readonly participant_id: number;
  /**
   * The column that shows this has people_participants[name] as its id and reaches the field
   * through accessor.
   */
  readonly name_of_attendee: string;
  readonly ani: string;
  readonly dnis: string;
  readonly duration_in_minutes: number;
}

/**
 * Adds the row type to the ListResources interface by declaration merging. The key has to be the
 * same string that listResource is given below.
 */
declare module '@/core/resources' {
  interface ListResources {
    CDR_SUMMARY: CdrSummary;
  }
}
export const { store: CdrSummaryStore, actions: CdrSummaryActions } = listResource(
  'CDR_SUMMARY',
  '/cdr_summaries',
);

/**
 * Kept outside the component so that useReport gets the same array on each render. The id is that
 * of the start time column.
 */
const NEWEST_FIRST = [{ id: 'start_time', desc: true }];

/**
 * Made once for the module, for the two columns that hold phone numbers; their cells use
 * phoneCell.
 */
const request = plainNumbers('ani', 'dnis');

/** Everybody's connections to meetings. */
export function CdrReport() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  const spans = useSpansCompanies();
  const [timeZone, setTimeZone] = useState(deviceZone);
  // Worked out on the first render and then kept, as there is no setter: the usual range doesn't
  // shift while the report stays open. It names the end time, though the rows are sorted by start
  // time.
  const [usualFilters] = useState(() => lastDays('end_time'));
  // Rebuilt when the messages, the span of companies or the time zone change; the cells close over
  // the zone, so leaving it out of the dependencies would keep times in the old one. Ids with
  // brackets, such as people[name], aren't fields of a row, so accessor says which field to read.
  const columns = useMemo((): Column<CdrSummary>[] => {
    const head = (name: MessageEnding<'cdrs.table.column.header.'>) =>
      say(`cdrs.table.column.header.${name}`);
    // Null passes straight through, and React draws nothing for it.
    const time = (value: string | null) => value && getTime(value, DATE_TIME_ZONE_FORMAT, timeZone);
    return [
      { id: 'id', Header: head('cdr_id'), place: 'detail' },
      {
        id: 'people_participants[name]',
        accessor: 'name_of_attendee',
        Header: head('name_of_attendee'),
        place: 'lead',
      },
      { id: 'ani', Header: head('ani'), Cell: phoneCell },
      { id: 'dnis', Header: head('dnis'), place: 'detail', Cell: phoneCell },
      {
        id: 'start_time',
        Header: head('start_time'),
        Filter: DateRangeFilter,
        Cell: ({ row }) => time(row.start_time),
      },
      {
        id: 'end_time',
        Header: head('end_time'),
        place: 'detail',
        Filter: DateRangeFilter,
        Cell: ({ row }) => time(row.end_time),
      },
      {
        id: 'duration_in_minutes',
        Header: head('duration_min'),
        place: 'sum',
        filterable: false,
        sortable: false,
      },
      {
        id: 'minute_usages[billing_group]',
        accessor: 'billing_group',
        Header: head('billing_group'),
        place: 'detail',
        Filter: BillingGroupFilter,
        Cell: groupCell,
      },
      { id: 'people[name]', accessor: 'organizer_name', Header: head('organizer_name'), place: 'detail' },
      { id: 'people[email]', accessor: 'organizer_email', Header: head('organizer_email'), place: 'detail' },
      {
        id: 'billing_accounts[organization_id]',
        accessor: 'organization_id',
        Header: head('customer_id'),
        place: 'detail',
        show: spans,
      },
      {
        id: 'organization_name',
        Header: head('customer'),
        filterable: false,
        sortable: false,
        show: spans,
      },
      { id: 'conference_call_id', Header: head('conference_id'), place: 'detail' },
      { id: 'minute_usage_id', Header: head('minute_usage_id'), place: 'detail' },
      { id: 'participant_id', Header: head('participant_id'), place: 'detail' },
      { id: 'accounts[id]', accessor: 'organizer_id', Header: head('organizer_id'), place: 'detail' },
      {
        id: 'minute_usages[account_transaction_id]',
        accessor: 'account_transaction_id',
        Header: head('account_transaction_id'),
        place: 'detail',
      },
      {
        id: 'usage_summaries[billing_account_invoice_id]',
        accessor: 'billing_account_invoice_id',
        Header: head('invoice_id'),
        place: 'detail',
      },
    ];
  }, [say, spans, timeZone]);
  // The path for the export is taken from this result and not written out again, so the export
  // asks where the hook says, with the filters and order in queryParams.
  const { table, queryParams, path } = useReport({
    path: '/cdr_summaries',
    store: CdrSummaryStore,
    actions: CdrSummaryActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    usualFilters,
    timeZone,
    request,
  });
  // With no rows the figure is left out altogether instead of showing 0; otherwise it is the total
  // that useReport gives, which can be more than the rows at hand.
  return (
    <ReportFrame
      title="cdrs.header"
      figure={table.data.length ? formatNumber(table.total ?? 0) : undefined}
      exportProps={{ path, queryParams, fileName: 'cdrs.export_csv.filename' }}
      timeZone={timeZone}
      onTimeZoneChange={setTimeZone}
    >
      <DataTable
        {...table}
        filterable
        aria-label={say('cdrs.header')}
        noDataText={<Text id="cdrs.table.no_data" />}
      />
    </ReportFrame>
  );
}
