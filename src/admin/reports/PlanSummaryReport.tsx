/*
 * Lists what each plan used and was charged, with filters by column and a CSV export of the same
 * query. The store, the API and the actions are put together by hand here, because the store is a
 * subclass with getters for the totals of the whole query. The component hands store, actions and
 * columns to useReport, and gets back what the table needs and the query that the export repeats.
 */
import { useMemo, useState } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { deviceZone } from '@/core/formats/deviceZone';
import {
  PaginatedResourceStore,
  ResourceActions,
  ResourceApi,
  ResourceServerActions,
} from '@/core/resources';
import { type MessageEnding, nameText } from '@/locales';
import { moneyCell } from '@/ui/money/moneyCell';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { DateRangeFilter } from '@/ui/table/DateRangeFilter';
import { useMessage } from '@/ui/text';
import { ReportFrame } from './ReportFrame';
import { useReport } from './useReport';

/** What all companies with the same plan have used in a month, and what it came to. */
export interface PlanSummary {
  readonly id: string;
  /** A message id, or what the plan is called. */
  readonly plan_name: string;
  /**
   * Null leaves the cell empty.
   */
  readonly date: string | null;
  readonly organizers: number;
  readonly exempt_organizers: number;
  readonly included_minutes: number;
  readonly chargeable_minutes: number;
  readonly subscription_charges: number | null;
  readonly usage_charges: number | null;
  readonly total_charges: number | null;
  readonly currency: string;
}

declare module '@/core/resources' {
  interface ListResources {
    PLAN_SUMMARY: PlanSummary;
  }
}
/**
 * Shared by the API, the table's query and the export, so the file is asked for where the rows
 * come from.
 */
const path = '/plan_summaries';
/**
 * Each of these three is built on the one before, so their order matters. All carry the key that
 * the store has too, which is what ties them together.
 */
const PlanSummaryServerActions = new ResourceServerActions('PLAN_SUMMARY');
const PlanSummaryAPI = new ResourceApi(path, PlanSummaryServerActions);
const PlanSummaryActions = new ResourceActions(PlanSummaryAPI, 'PLAN_SUMMARY');

/**
 * One array for every missing total: a new one at each call would look like a change to whoever
 * compares by identity.
 */
const NONE: readonly unknown[] = [];
/** The page of the list, and what the service says of all that was asked for: amounts by currency, and numbers. */
class PlanSummaries extends PaginatedResourceStore<'PLAN_SUMMARY'> {
  /**
   * Amounts stay a list, since different currencies can't be added into one number.
   */
  readonly #amounts = (key: string) => (this.getTotals()[key] as readonly unknown[] | undefined) ?? NONE;
  /**
   * A figure sent as text, such as "12", becomes 12, and a missing one counts as 0.
   */
  readonly #number = (key: string) => Number(this.getTotals()[key] ?? 0);
  /**
   * These getters are arrow functions held in fields, so they keep their store even when handed on
   * as bare callbacks.
   */
  getSubscriptionCharges = () => this.#amounts('subscription_charges');
  getUsageCharges = () => this.#amounts('usage_charges');
  getTotalCharges = () => this.#amounts('total_charges');
  getChargeableMinutes = () => this.#number('chargeable_minutes');
  getIncludedMinutes = () => this.#number('included_minutes');
  getOrganizers = () => this.#number('organizers');
  getExemptOrganizers = () => this.#number('exempt_organizers');
}
/**
 * Made once for the module, so the rows and totals in it outlive the component.
 */
const PlanSummaryStore = new PlanSummaries('PLAN_SUMMARY');

/**
 * Here the id is that of a real column below.
 */
const NEWEST_FIRST = [{ id: 'date', desc: true }];

/** The hosts, minutes and charges of each plan, month by month. */
export function PlanSummaryReport() {
  const say = useMessage();
  const [timeZone, setTimeZone] = useState(deviceZone);
  // Rebuilt when the language or the zone changes, since the headings hold translated text and the
  // date cell closes over timeZone.
  const columns = useMemo((): Column<PlanSummary>[] => {
    const head = (name: MessageEnding<'plan_summary.table.column.header.'>) =>
      say(`plan_summary.table.column.header.${name}`);
    return [
      {
        id: 'plan_name',
        Header: head('plan_name'),
        place: 'lead',
        filterable: false,
        // Some telephone without having a plan.
        Cell: ({ row: { plan_name } }) =>
          plan_name ? say(nameText(plan_name)) : say('users.unassigned_plan'),
      },
      {
        id: 'date',
        Header: head('date'),
        Filter: DateRangeFilter,
        // Without a date the null itself is drawn, as nothing, and no formatting is tried.
        Cell: ({ row: { date } }) => date && getTime(date, DATE_TIME_ZONE_FORMAT, timeZone),
      },
      { id: 'organizers', Header: head('organizers'), place: 'figure' },
      { id: 'exempt_organizers', Header: head('exempt_organizers'), place: 'figure' },
      { id: 'included_minutes', Header: head('included_minutes'), place: 'figure' },
      { id: 'chargeable_minutes', Header: head('chargeable_minutes'), place: 'figure' },
      {
        id: 'subscription_charges',
        Header: head('subscription_charge'),
        place: 'figure',
        filterable: false,
        Cell: moneyCell((row) => row.subscription_charges),
      },
      {
        id: 'usage_charges',
        Header: head('usage_charge'),
        place: 'figure',
        filterable: false,
        Cell: moneyCell((row) => row.usage_charges),
      },
      {
        id: 'total_charges',
        Header: head('total_charge'),
        place: 'sum',
        filterable: false,
        Cell: moneyCell((row) => row.total_charges),
      },
      { id: 'id', Header: head('id'), place: 'detail' },
    ];
  }, [say, timeZone]);
  // No usual filters are passed, so this report sets no first range of dates of its own.
  const { table, queryParams } = useReport({
    path,
    store: PlanSummaryStore,
    actions: PlanSummaryActions,
    columns,
    defaultSorted: NEWEST_FIRST,
    timeZone,
  });
  // The frame offers its choice of zone only when it gets both the zone and the handler, so these
  // two go together.
  return (
    <ReportFrame
      title="plan_summary.header"
      exportProps={{ path, queryParams, fileName: 'plan_summary.export_csv.filename' }}
      timeZone={timeZone}
      onTimeZoneChange={setTimeZone}
    >
      <DataTable {...table} filterable aria-label={say('plan_summary.header')} />
    </ReportFrame>
  );
}
