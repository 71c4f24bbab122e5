/*
 * Shows the meetings in progress in a table that can be fetched again by hand. useReport supplies
 * the rows and the total, with the company filter renamed on the way out. The time zone is state
 * of the component: ReportFrame changes it, and the columns are rebuilt to print start times in
 * it. Refreshing goes another way, through a ref to the table, whose fetchData the frame's button
 * calls.
 */
import { useMemo, useRef, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { deviceZone } from '@/core/formats/deviceZone';
import { listResource } from '@/core/resources';
import type { MessageEnding } from '@/locales';
import { type Column, DataTable, type DataTableHandle } from '@/ui/table/DataTable';
import { useMessage } from '@/ui/text';
import { CallQualityLink } from './CallQualityLink';
import { ReportFrame } from './ReportFrame';
import { useReport, useSpansCompanies } from './useReport';

/** A meeting in which somebody is right now. */
export interface LiveMeeting {
  readonly id: number;
  /** The meeting's access code. */
  readonly number: string;
  readonly subject: string;
  readonly organization_id: number;
  readonly organization_name: string;
  readonly account_id: number;
  readonly email: string;
  readonly host_name: string;
  readonly human_participants: number;
  readonly start_time: string;
  /**
   * May be absent, which the cell keeps apart from false.
   */
  readonly recording?: boolean;
}

declare module '@/core/resources' {
  interface ListResources {
    LIVE_MEETING: LiveMeeting;
  }
}
export const { store: LiveMeetingsStore, actions: LiveMeetingsActions } = listResource(
  'LIVE_MEETING',
  '/live_conferences',
);

/**
 * Sorts by id in place of the start time, which gives the newest first as long as later meetings
 * get higher ids.
 */
const NEWEST_FIRST = [{ id: 'id', desc: true }];
const idCell = ({ row }: { row: LiveMeeting }) => <CallQualityLink id={row.id} />;

/** The meetings that are going on, as they were when somebody last asked. */
export function LiveMeetingsReport() {
  const say = useMessage();
  const spans = useSpansCompanies();
  const [timeZone, setTimeZone] = useState(deviceZone);
  // Empty until the table is mounted, hence the optional call in onRefresh.
  const shown = useRef<DataTableHandle>(null);
  const columns = useMemo((): Column<LiveMeeting>[] => {
    const head = (name: MessageEnding<'live_meetings.table.column.header.'>) =>
      say(`live_meetings.table.column.header.${name}`);
    // Filtering is on for the table as a whole, so the columns without a filter say so; email,
    // access code and account id keep theirs. The access code column reads the field number
    // through its accessor.
    return [
      { id: 'subject', Header: head('subject'), place: 'lead', filterable: false },
      { id: 'host_name', Header: head('host_name'), filterable: false },
      { id: 'organization_name', Header: head('organization_name'), filterable: false, show: spans },
      { id: 'human_participants', Header: head('human_participants'), place: 'sum', filterable: false },
      {
        id: 'start_time',
        Header: head('start_time'),
        filterable: false,
        // Depends on timeZone, which must therefore stay among the dependencies of the memo, or
        // the times would keep the zone chosen before.
        Cell: ({ row }) => getTime(row.start_time, DATE_TIME_ZONE_FORMAT, timeZone),
      },
      {
        id: 'recording',
        Header: head('recording'),
        place: 'detail',
        filterable: false,
        sortable: false,
        // React draws nothing for a boolean, so it is made into text: false shows as "false", and
        // a missing value leaves the cell empty.
        Cell: ({ row }) => row.recording?.toString(),
      },
      { id: 'email', Header: head('email'), place: 'detail' },
      { id: 'access_code', accessor: 'number', Header: head('access_code'), place: 'detail' },
      { id: 'account_id', Header: head('account_id'), place: 'detail' },
      {
        id: 'organization_id',
        Header: head('organization_id'),
        place: 'detail',
        filterable: false,
        show: spans,
      },
      { id: 'id', Header: head('id'), place: 'detail', filterable: false, Cell: idCell },
    ];
  }, [say, spans, timeZone]);
  const { table } = useReport({
    path: '/live_conferences',
    store: LiveMeetingsStore,
    actions: LiveMeetingsActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    // Sends the company under the name organization_id and passes the rest on unchanged: {
    // company: 7, page: 2 } becomes { page: 2, organization_id: 7 }. Without a company the key is
    // left out altogether, not sent as undefined.
    request: ({ company, ...query }) => ({
      ...query,
      ...(company !== undefined && { organization_id: company }),
    }),
  });
  // The count in the header is held back while there are no rows, so an empty list shows no
  // figure.
  return (
    <ReportFrame
      title="live_meetings.header"
      figure={table.data.length ? table.total : undefined}
      timeZone={timeZone}
      onTimeZoneChange={setTimeZone}
      onRefresh={() => shown.current?.fetchData()}
    >
      <DataTable {...table} ref={shown} filterable aria-label={say('live_meetings.header')} />
    </ReportFrame>
  );
}
