import { today } from '@internationalized/date';
import { type RefObject, useEffect, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { deviceZone } from '@/core/formats/deviceZone';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import type { RecordOf, ResourceName } from '@/core/resources';
import { Account } from '@/session/account';
import type { DataTableHandle } from '@/ui/table/DataTable';
import type { Column, FilterRule, SortRule } from '@/ui/table/tableColumns';
import { useServerTable } from '@/ui/table/useServerTable';
import { companyIdInView } from '../company/companyInView';

/** The company that a reseller's administrator has opened goes along with each request. */
const KEPT = ['company'];

/** The last 30 days, for a list that people open to see what is going on. */
export const lastDays = (column: string): readonly FilterRule[] => {
  const day = today(deviceZone());
  return [{ id: column, value: { start_range: String(day.subtract({ days: 29 })), end_range: String(day) } }];
};

interface Options<R extends ResourceName> {
  /** The list's address, below which its file and its figures lie too. */
  path: string;
  store: Parameters<typeof useServerTable<R>>[0]['store'];
  actions: { index: (params: object) => Promise<Outcome> };
  columns: readonly Column<RecordOf<R>>[];
  defaultSorted: readonly SortRule[];
  usualFilters?: readonly FilterRule[];
  request?: (query: Readonly<Record<string, unknown>>) => object;
  /** The zone in which times are shown: in the list, its file and its figures a day is a day there. */
  timeZone?: string;
  /** The table, for screens that load it again by themselves. */
  shown?: RefObject<DataTableHandle | null>;
}

/** A report's table, and what its file and its figures are asked with. */
export function useReport<R extends ResourceName>({ path, timeZone, shown, ...options }: Options<R>) {
  const request: typeof options.request = (query) => ({
    ...(options.request?.(query) ?? query),
    ...(timeZone && { time_zone: timeZone }),
  });
  const { table, queryParams } = useServerTable({ ...options, request, keeps: KEPT });
  const own = useRef<DataTableHandle>(null);
  const ref = shown ?? own;
  const askedFor = useRef(timeZone);
  useEffect(() => {
    // The table itself asks for its first page.
    if (askedFor.current !== timeZone) ref.current?.fetchData();
    askedFor.current = timeZone;
  }, [timeZone, ref]);
  return {
    path,
    table: { ...table, ref },
    queryParams: request(queryParams as Readonly<Record<string, unknown>>),
  };
}

/** Whether the report is about all companies, and has to say which one a row belongs to. */
export function useSpansCompanies(): boolean {
  useLocation();
  return Account.isResellerAdmin() && companyIdInView() === undefined;
}

/** What everything that the filters leave comes to, day by day. Nothing where that is too much to be summed. */
export function useFigures<F>(path: string, queryParams: object): readonly F[] {
  const [figures, setFigures] = useState<readonly F[]>([]);
  const latest = useRef(0);
  const key = JSON.stringify(queryParams);
  useEffect(() => {
    latest.current += 1;
    const turn = latest.current;
    void settle(() => RequestHelper.getJSON<F[]>(`${path}/figures`, JSON.parse(key))).then(
      ({ data = [] }) => {
        if (turn === latest.current) setFigures(data);
      },
    );
    return () => {
      latest.current += 1;
    };
  }, [path, key]);
  return figures;
}
