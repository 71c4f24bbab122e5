/*
 * Shows hosts and minutes for groups of dial-in numbers, with an export of the same query. The
 * rows' type, their store and the component that draws them are declared together here. The
 * component keeps the chosen time zone, builds the columns for it and passes both to useReport,
 * whose table props go to DataTable and whose query goes to the export. A new zone from the frame
 * starts that round again.
 */
import { useMemo, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { deviceZone } from '@/core/formats/deviceZone';
import { listResource } from '@/core/resources';
import { type MessageEnding, nameText } from '@/locales';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { useMessage } from '@/ui/text';
import { ReportFrame } from './ReportFrame';
import { useReport } from './useReport';

/** What came in by one group of numbers in a month. */
export interface DialInNumberGroupSummary {
  /**
   * A string, unlike the numeric ids of many other records; the table shows it as a detail.
   */
  readonly id: string;
  /** A message id. */
  readonly billing_group: string;
  /**
   * Null leaves the date's cell empty.
   */
  readonly date: string | null;
  readonly unlimited_organizers: number;
  readonly unlimited_minutes: number;
  readonly usage_based_organizers: number;
  readonly included_minutes: number;
  readonly chargeable_minutes: number;
}

/**
 * Declaration merging ties the key to the row type, so the key here and the one passed to
 * listResource must stay the same.
 */
declare module '@/core/resources' {
  interface ListResources {
    DIAL_IN_NUMBER_GROUP_SUMMARY: DialInNumberGroupSummary;
  }
}
/**
 * Shared by the resource, the report's query and the export, so the three can't come to ask at
 * different addresses.
 */
const path = '/dial_in_number_group_summaries';
export const { store: DialInNumberGroupSummaryStore, actions: DialInNumberGroupSummaryActions } =
  listResource('DIAL_IN_NUMBER_GROUP_SUMMARY', path);

/** The service knows what this means; no column is called so. */
const NEWEST_FIRST = [{ id: 'billing_date', desc: true }];

/** The hosts and minutes of each group of dial-in numbers, month by month. */
export function DialInNumberGroupSummaryReport() {
  const say = useMessage();
  const [timeZone, setTimeZone] = useState(deviceZone);
  // The date cells close over the time zone, so it has to stay among the dependencies; without it
  // a change of zone would leave the old times on show.
  const columns = useMemo((): Column<DialInNumberGroupSummary>[] => {
    const head = (name: MessageEnding<'dial_in_number_group_summary.table.column.header.'>) =>
      say(`dial_in_number_group_summary.table.column.header.${name}`);
    return [
      {
        id: 'billing_group',
        Header: head('billing_group'),
        place: 'lead',
        filterable: false,
        // The second argument is what follows the last dot of the message id, since the pattern is
        // greedy: 'groups.names.gold' gives 'gold'. An id without a dot is passed whole.
        Cell: ({ row: { billing_group } }) =>
          say(nameText(billing_group, billing_group.replace(/^.*\./, ''))),
      },
      {
        id: 'date',
        Header: head('date'),
        Filter: DateRangeFilter,
        // Takes the zone chosen in the frame, so the same moment can fall on another day, or in
        // another month, when the zone changes.
        Cell: ({ row: { date } }) => date && getTime(date, DATE_TIME_ZONE_FORMAT, timeZone),
      },
      { id: 'unlimited_organizers', Header: head('unlimited_organizers'), place: 'figure' },
      { id: 'unlimited_minutes', Header: head('unlimited_minutes'), place: 'figure' },
      { id: 'usage_based_organizers', Header: head('usage_based_organizers'), place: 'figure' },
      { id: 'included_minutes', Header: head('included_minutes'), place: 'figure' },
      { id: 'chargeable_minutes', Header: head('chargeable_minutes'), place: 'sum' },
      { id: 'id', Header: head('id'), place: 'detail' },
    ];
  }, [say, timeZone]);
  // Gives no usual filters, so this report doesn't set a range of days of its own. The zone goes
  // along with the query as well as to the cells, which keeps the two in step.
  const { table, queryParams } = useReport({
    path,
    store: DialInNumberGroupSummaryStore,
    actions: DialInNumberGroupSummaryActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    timeZone,
  });
  // The frame shows the zone and changes it through setTimeZone; the state itself stays in this
  // component because the columns and the query need it too.
  return (
    <ReportFrame
      title="dial_in_number_group_summary.header"
      exportProps={{ path, queryParams, fileName: 'dial_in_number_group_summary.export_csv.filename' }}
      timeZone={timeZone}
      onTimeZoneChange={setTimeZone}
    >
      <DataTable {...table} filterable aria-label={say('dial_in_number_group_summary.header')} />
    </ReportFrame>
  );
}
