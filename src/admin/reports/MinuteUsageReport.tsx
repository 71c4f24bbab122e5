/*
 * Lists what the minutes of each meeting cost, with a total and a chart of the days above the
 * table. useReport turns the columns and their filters into a query, and the same path and
 * queryParams then go to useFigures for the daily rows and to the CSV export, so all of them
 * follow one set of filters. The time zone is held as state here: the frame changes it, and the
 * cells, the query and the chart read it.
 */
import { sumBy } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { deviceZone } from '@/core/formats/deviceZone';
import { listResource } from '@/core/resources';
import type { MessageEnding } from '@/locales';
import { ChartKey } from '@/ui/chart/ChartKey';
import { Link } from '@/ui/link/Link';
import { moneyCell } from '@/ui/money/moneyCell';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { Text, useIntl, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { BillingGroupFilter, groupCell } from './billingGroups';
import { DaysChart } from './DaysChart';
import { ReportFrame } from './ReportFrame';
import { Sums } from './Sums';
import { lastDays, useFigures, useReport, useSpansCompanies } from './useReport';

/** The minutes of one meeting in one group of dial-in numbers. */
export interface MinuteUsageSummary {
  readonly id: number;
  readonly organization_id: number;
  readonly organization_name: string;
  readonly billing_account_invoice_id: number | null;
  readonly account_transaction_id: number | null;
  readonly conference_call_id: number;
  readonly account_id: number;
  readonly name: string;
  readonly email: string;
  readonly conference_call_end_time: string | null;
  readonly billing_group: string | null;
  readonly minutes: number;
  readonly chargeable_minutes: number;
  readonly rate: number | null;
  readonly cost: number | null;
  readonly currency: string;
}
/**
 * What one day came to in one currency. A day can stand in several rows, so minutes are added over
 * all of them, while Sums keeps the costs of each currency apart.
 */
interface Day {
  readonly day: string;
  readonly currency: string;
  readonly chargeable_minutes: number;
  readonly free_minutes: number;
  /**
   * May hold a fraction of the smallest unit. Sums rounds only after adding, so 0.4 and 0.4 come
   * to 1, where rounding each of them first would give 0.
   */
  readonly cost: number;
}

/**
 * TypeScript merges this with the other declarations of ListResources, so the key must not stand
 * there with another row type.
 */
declare module '@/core/resources' {
  interface ListResources {
    MINUTE_USAGE_SUMMARY: MinuteUsageSummary;
  }
}
export const { store: MinuteUsageSummariesStore, actions: MinuteUsageSummariesActions } = listResource(
  'MINUTE_USAGE_SUMMARY',
  '/minute_usage_summaries',
);

/** The service knows what this means; no column is called so. */
const NEWEST_FIRST = [{ id: 'date', desc: true }];
/** Minutes cost parts of a cent. */
const RATE = { addedDecimalDigits: 1 };

/**
 * The id in the span gives each link a text of its own, where all rows would otherwise read the
 * same.
 */
const callsCell = ({ row }: { row: MinuteUsageSummary }) => (
  <Link to={AdminUrls.buildCompanyUrl('/reports/cdrs', { minute_usage_id: row.id })}>
    <Text id="minute_usage_summaries.table.column.row.view_cdr" /> <span className="unseen">{row.id}</span>
  </Link>
);

/**
 * No rows add up to 0. Minutes of different currencies may be added together here, which their
 * costs may not.
 */
const chargeable = (rows: readonly Day[]) => sumBy([...rows], (day) => day.chargeable_minutes);
const included = (rows: readonly Day[]) => sumBy([...rows], (day) => day.free_minutes);

/** What the minutes of meetings cost. */
export function MinuteUsageReport() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  const spans = useSpansCompanies();
  const [timeZone, setTimeZone] = useState(deviceZone);
  // The first render works out this range and later ones keep it, as there is no setter. Called
  // straight in the body, lastDays would run again on every render.
  const [usualFilters] = useState(() => lastDays('conference_call_end_time'));
  // The time cell closes over timeZone, so that must stay among the dependencies: without it the
  // cells would go on writing times in the zone chosen before.
  const columns = useMemo((): Column<MinuteUsageSummary>[] => {
    // The type admits only endings of messages that exist, so a misspelt heading fails when the
    // types are checked.
    const head = (name: MessageEnding<'minute_usage_summaries.table.column.header.'>) =>
      say(`minute_usage_summaries.table.column.header.${name}`);
    // Where an id has brackets, no field of the row is called so, and accessor names the field to
    // read instead: 'usage_summaries[name]' shows name.
    return [
      { id: 'id', Header: head('id'), place: 'detail' },
      {
        id: 'conference_call_end_time',
        Header: head('billing_date'),
        Filter: DateRangeFilter,
        // A meeting without an end time gives back the null itself, which React draws as an empty
        // cell, and getTime isn't called.
        Cell: ({ row: { conference_call_end_time: time } }) =>
          time && getTime(time, DATE_TIME_ZONE_FORMAT, timeZone),
      },
      { id: 'usage_summaries[name]', accessor: 'name', Header: head('organizer'), place: 'lead' },
      {
        id: 'billing_group',
        Header: head('billing_group'),
        Filter: BillingGroupFilter,
        Cell: groupCell,
      },
      { id: 'minutes', Header: head('total_minutes'), place: 'sum' },
      { id: 'chargeable_minutes', Header: head('chargeable_minutes'), place: 'figure' },
      {
        id: 'rate',
        Header: head('rate'),
        place: 'figure',
        filterable: false,
        Cell: moneyCell((row) => row.rate, RATE),
      },
      {
        id: 'cost',
        Header: head('cost'),
        place: 'figure',
        filterable: false,
        Cell: moneyCell((row) => row.cost, RATE),
      },
      {
        id: 'calls',
        Header: head('view_cdr'),
        filterable: false,
        sortable: false,
        place: 'detail',
        Cell: callsCell,
      },
      {
        id: 'usage_summaries[email]',
        accessor: 'email',
        Header: head('organizer_email'),
        place: 'detail',
      },
      {
        id: 'usage_summaries[organization_id]',
        accessor: 'organization_id',
        Header: head('customer_id'),
        place: 'detail',
        show: spans,
      },
      {
        id: 'organization_name',
        Header: head('customer_name'),
        filterable: false,
        sortable: false,
        show: spans,
      },
      {
        id: 'usage_summaries[conference_call_id]',
        accessor: 'conference_call_id',
        Header: head('conference_call_id'),
        place: 'detail',
      },
      {
        id: 'usage_summaries[account_id]',
        accessor: 'account_id',
        Header: head('accounts_id'),
        place: 'detail',
      },
      { id: 'account_transaction_id', Header: head('account_transaction_id'), place: 'detail' },
      {
        id: 'usage_summaries[billing_account_invoice_id]',
        accessor: 'billing_account_invoice_id',
        Header: head('invoice_id'),
        place: 'detail',
      },
    ];
  }, [say, spans, timeZone]);
  const { table, queryParams, path } = useReport({
    path: '/minute_usage_summaries',
    store: MinuteUsageSummariesStore,
    actions: MinuteUsageSummariesActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    usualFilters,
    timeZone,
  });
  // Has to come after useReport, which yields the path and the filters. While there are no days,
  // both the total and the chart are left out.
  const days = useFigures<Day>(path, queryParams);
  // The filter goes by the id of its column. Its value is left as unknown and handed to the chart
  // as the range to draw.
  const { conference_call_end_time: daysFilter } = queryParams as Record<string, unknown>;
  // Worded once, so that the key and the titles in the chart call the two kinds of minutes the
  // same.
  const names = {
    chargeable: say('minute_usage_summaries.table.column.header.chargeable_minutes'),
    included: say('plan_summary.table.column.header.included_minutes'),
  };
  // The key adds up all days, while parts and titleOf add up just the rows they are given. Two
  // rows with 30 and 12 chargeable and 10 and 0 free minutes make a full part of 42 and a lighter
  // one of 10.
  return (
    <ReportFrame
      title="minute_usage_summaries.header"
      figure={days.length > 0 ? <Sums rows={days} of={({ cost }) => cost} /> : undefined}
      exportProps={{ path, queryParams, fileName: 'minute_usage_summaries.export_csv.filename' }}
      timeZone={timeZone}
      onTimeZoneChange={setTimeZone}
    >
      {days.length > 0 && (
        <>
          <ChartKey
            figures={[
              { name: names.chargeable, value: formatNumber(chargeable(days)), look: 'full' },
              { name: names.included, value: formatNumber(included(days)), look: 'part' },
            ]}
          />
          <DaysChart
            figures={days}
            range={daysFilter}
            timeZone={timeZone}
            name={say('minute_usage_summaries.table.column.header.total_minutes')}
            parts={(rows) => [
              { value: chargeable(rows), look: 'full' },
              { value: included(rows), look: 'part' },
            ]}
            titleOf={(rows) =>
              `${names.chargeable} ${formatNumber(chargeable(rows))}, ${names.included} ${formatNumber(included(rows))}`
            }
          />
        </>
      )}
      <DataTable
        {...table}
        filterable
        aria-label={say('minute_usage_summaries.header')}
        noDataText={<Text id="minute_usage_summaries.table.no_data" />}
      />
    </ReportFrame>
  );
}
