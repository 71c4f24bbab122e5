/*
 * Reports on finished meetings in a table, with daily figures drawn above it and a reference
 * number that can be edited in place. useReport holds the filters and returns the path and
 * queryParams; useFigures takes both to fetch the days for the key and the chart, and the export
 * uses them too. The chosen time zone runs through the columns, the report and the chart, so that
 * they agree on it. Saving a reference number goes to the service first, and then the table is
 * fetched again through the shared ref.
 */
import { sumBy } from 'es-toolkit';
import { useMemo, useRef, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { deviceZone } from '@/core/formats/deviceZone';
import { RequestHelper, settle } from '@/core/requests';
import { listResource } from '@/core/resources';
import type { MessageEnding } from '@/locales';
import { ChartKey } from '@/ui/chart/ChartKey';
import { Link } from '@/ui/link/Link';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { type Column, DataTable, type DataTableHandle } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { Text, useIntl, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { AdminUrls } from '../AdminUrls';
import { CallQualityLink } from './CallQualityLink';
import { DaysChart } from './DaysChart';
import { InlineEditCell } from './InlineEditCell';
import { ReportFrame } from './ReportFrame';
import { Sums } from './Sums';
import { lastDays, useFigures, useReport, useSpansCompanies } from './useReport';

/** What a meeting came to. */
export interface MeetingSummary {
  /** The meeting's. */
  readonly id: number;
  readonly access_code: string;
  readonly subject: string;
  readonly organization_id: number;
  readonly organization_name: string;
  /**
   * Null is allowed here, so a summary can exist without an invoice.
   */
  readonly billing_account_invoice_id: number | null;
  readonly account_id: number;
  readonly name: string;
  readonly email: string;
  readonly department: string;
  /**
   * Text and not a number, so leading zeros survive; null while none has been given.
   */
  readonly reference_number: string | null;
  readonly participant_attended: number;
  readonly peak_participants: number;
  readonly start_time: string | null;
  readonly end_time: string | null;
  readonly duration_in_minutes: number;
  readonly total_minutes: number;
  readonly chargeable_minutes: number;
  readonly cost: number;
  readonly currency: string;
}
/**
 * The figures that the key and the chart are drawn from, apart from the rows of the table. It
 * carries its own currency, since costs may come in more than one.
 */
interface Day {
  readonly day: string;
  readonly currency: string;
  readonly total_minutes: number;
  readonly peak_participants: number;
  readonly cost: number;
}

declare module '@/core/resources' {
  interface ListResources {
    MEETING_SUMMARY: MeetingSummary;
  }
}
export const { store: MeetingSummariesStore, actions: MeetingSummariesActions } = listResource(
  'MEETING_SUMMARY',
  '/meeting_summaries',
);

const NEWEST_FIRST = [{ id: 'start_time', desc: true }];
/**
 * Runs on each change of the input, so other characters vanish as they are typed or pasted: "PO-12
 * 34" becomes "1234".
 */
const digitsIn = (typed: string) => typed.replace(/\D/g, '');
/**
 * Takes the highest value and not the sum, since peaks on different days don't add up: 12, 30 and
 * 7 give 30. The leading 0 is the answer for no rows, where Math.max alone would give -Infinity.
 */
const peak = (rows: readonly Day[]) => Math.max(0, ...rows.map(({ peak_participants }) => peak_participants));

/**
 * The amount is a link to the minute usage behind it, narrowed to this meeting by its id. It shows
 * one decimal digit more than usual, as a meeting's cost can include parts of a cent.
 */
const costCell = ({ row }: { row: MeetingSummary }) => (
  <Link
    to={AdminUrls.buildCompanyUrl('/reports/minute-usage-summaries', {
      'usage_summaries[conference_call_id]': row.id,
    })}
  >
    <CurrencyAmount value={row.cost} code={row.currency} addedDecimalDigits={1} />
  </Link>
);
/**
 * The subject, kept for screen readers, tells apart links that otherwise read the same in each
 * row.
 */
const callsCell = ({ row }: { row: MeetingSummary }) => (
  <Link to={AdminUrls.buildCompanyUrl('/reports/cdrs', { conference_call_id: row.id })}>
    <Text id="meeting_summaries.table.column.row.view_cdr" /> <span className="unseen">{row.subject}</span>
  </Link>
);
const idCell = ({ row }: { row: MeetingSummary }) => <CallQualityLink id={row.id} />;

/** The meetings that are over: who held them, who came, what they cost, and for which project they were. */
export function MeetingSummariesReport() {
  const say = useMessage();
  const { formatNumber } = useIntl();
  const spans = useSpansCompanies();
  const [timeZone, setTimeZone] = useState(deviceZone);
  // The initializer runs at the first render only, so the default range keeps its value while the
  // page is open and isn't worked out anew with each render.
  const [usualFilters] = useState(() => lastDays('start_time'));
  // Handed to useReport here and read by saveReference, which needs it to fetch the table again.
  const shown = useRef<DataTableHandle>(null);
  const columns = useMemo((): Column<MeetingSummary>[] => {
    const head = (name: MessageEnding<'meeting_summaries.table.column.header.'>) =>
      say(`meeting_summaries.table.column.header.${name}`);
    // A null time is returned as it is and leaves the cell empty; getTime is called only with a
    // value.
    const time = (value: string | null) => value && getTime(value, DATE_TIME_ZONE_FORMAT, timeZone);
    // The inline editor awaits this before it closes. settle hands back a failed request as error
    // instead of throwing, so the editor is released either way: after a failure a toast appears
    // and the cell falls back to its old value, and after a success the rows are fetched again,
    // because the cell takes its text from the row.
    async function saveReference(id: number, reference_number: string) {
      const { error } = await settle(() =>
        RequestHelper.putJSON(`/conferences/set_reference_number/${id}`, { reference_number }),
      );
      if (error) Toasts.error(say('meeting_summaries.reference_number.error'));
      else shown.current?.fetchData();
    }
    // Null becomes an empty string, which makes the cell show its prompt. It also lets the editor
    // see that nothing was changed: opened and submitted empty, it closes without a request.
    const referenceCell: Column<MeetingSummary>['Cell'] = ({ row }) => (
      <InlineEditCell
        referenceId={row.id}
        value={row.reference_number ?? ''}
        defaultValue={say('meeting_summaries.table.column.row.enter_here')}
        label={say('meeting_summaries.reference_number.edit', { subject: row.subject })}
        onChange={digitsIn}
        onSave={saveReference}
      />
    );
    // Two columns have ids that are no fields of the row. calls holds nothing but a link, so it
    // can be neither sorted nor filtered, and conference_call_id reads the meeting's id through
    // its accessor.
    return [
      { id: 'subject', Header: head('conference_subject'), place: 'lead' },
      {
        id: 'start_time',
        Header: head('start_date_time'),
        Filter: DateRangeFilter,
        Cell: ({ row }) => time(row.start_time),
      },
      { id: 'name', Header: head('organizer') },
      { id: 'participant_attended', Header: head('number_of_attendees'), place: 'figure' },
      { id: 'peak_participants', Header: head('peak_participants'), place: 'figure', sortable: false },
      { id: 'duration_in_minutes', Header: head('duration'), place: 'figure' },
      { id: 'total_minutes', Header: head('total_minutes'), place: 'figure' },
      { id: 'chargeable_minutes', Header: head('minute_usage'), place: 'figure' },
      { id: 'cost', Header: head('charges'), place: 'sum', filterable: false, Cell: costCell },
      {
        id: 'calls',
        Header: head('view_cdr'),
        place: 'detail',
        filterable: false,
        sortable: false,
        Cell: callsCell,
      },
      { id: 'reference_number', Header: head('reference_number'), place: 'detail', Cell: referenceCell },
      { id: 'department', Header: head('department'), place: 'detail' },
      { id: 'email', Header: head('organizer_email'), place: 'detail' },
      { id: 'access_code', Header: head('access_code'), place: 'detail' },
      {
        id: 'end_time',
        Header: head('end_date_time'),
        place: 'detail',
        Filter: DateRangeFilter,
        Cell: ({ row }) => time(row.end_time),
      },
      { id: 'organization_id', Header: head('customer_id'), place: 'detail', show: spans },
      {
        id: 'organization_name',
        Header: head('organization_name'),
        filterable: false,
        sortable: false,
        show: spans,
      },
      {
        id: 'conference_call_id',
        accessor: 'id',
        Header: head('conference_reference_id'),
        place: 'detail',
        Cell: idCell,
      },
      { id: 'account_id', Header: head('organizer_account_id'), place: 'detail' },
      { id: 'billing_account_invoice_id', Header: head('billing_account_invoice_id'), place: 'detail' },
    ];
  }, [say, spans, timeZone]);
  // Gets the time zone as well as the columns do, and the usual filters that the report opens
  // with.
  const { table, queryParams, path } = useReport({
    path: '/meeting_summaries',
    store: MeetingSummariesStore,
    actions: MeetingSummariesActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    usualFilters,
    timeZone,
    shown,
  });
  // Asked for with the table's own parameters, so a filter on the table narrows the chart and the
  // key too. With no days, both are left out.
  const days = useFigures<Day>(path, queryParams);
  // The chart needs the range of the filter itself, because the days returned don't tell how far
  // the chosen period reaches.
  const { start_time: daysFilter } = queryParams as Record<string, unknown>;
  const people = say('meeting_summaries.table.column.header.peak_participants');
  // The header counts the meetings by the table's total, not by the rows on the page, and shows no
  // count when there are no rows. In the key, minutes are added up over the days while attendance
  // takes the peak: days with 100 and 250 minutes and peaks of 12 and 30 give 350 and 30. The
  // chart applies the same peak to whatever days it groups into one point, so line and title
  // agree.
  return (
    <ReportFrame
      title="meeting_summaries.header"
      figure={table.data.length ? formatNumber(table.total ?? 0) : undefined}
      exportProps={{ path, queryParams, fileName: 'meeting_summaries.export_csv.filename' }}
      timeZone={timeZone}
      onTimeZoneChange={setTimeZone}
    >
      {days.length > 0 && (
        <>
          <ChartKey
            figures={[
              { name: people, value: formatNumber(peak(days)), look: 'line' },
              {
                name: say('meeting_summaries.table.column.header.total_minutes'),
                value: formatNumber(sumBy([...days], ({ total_minutes }) => total_minutes)),
              },
              {
                name: say('meeting_summaries.table.column.header.charges'),
                value: <Sums rows={days} of={({ cost }) => cost} />,
              },
            ]}
          />
          <DaysChart
            kind="line"
            figures={days}
            range={daysFilter}
            timeZone={timeZone}
            name={people}
            parts={(rows) => [{ value: peak(rows), look: 'full' }]}
            titleOf={(rows) => `${people} ${formatNumber(peak(rows))}`}
          />
        </>
      )}
      <DataTable
        {...table}
        filterable
        aria-label={say('meeting_summaries.header')}
        noDataText={<Text id="transactions.table.no_data" />}
      />
    </ReportFrame>
  );
}
