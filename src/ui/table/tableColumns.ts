import type { ComponentType, ReactNode } from 'react';

export interface SortRule {
  readonly id: string;
  readonly desc: boolean;
}
export interface FilterRule {
  readonly id: string;
  readonly value: unknown;
}

/** What a table shows: the page, counted from 0, and the rules in the order in which they were set. */
export interface TableState {
  readonly page: number;
  readonly pageSize: number;
  readonly sorted: readonly SortRule[];
  readonly filtered: readonly FilterRule[];
}

export interface FilterProps {
  /** The filter's value; undefined while there is none. */
  value: unknown;
  /** Empty or undefined ends the filter. */
  onChange: (value: unknown) => void;
  /** What it filters by, for those who cannot see the column. */
  label: string;
}

export type FilterMethod<T> = (filter: FilterRule, row: T) => boolean;

export interface Column<T> {
  id: string;
  Header?: ReactNode;
  /** A field of the row, or what gives the value. */
  accessor?: (keyof T & string) | ((row: T) => unknown);
  /** Draws the value; without it the value itself is shown. */
  Cell?: (cell: { value: unknown; row: T }) => ReactNode;
  /** The column's filter in place of a text field. */
  Filter?: ComponentType<FilterProps>;
  filterMethod?: FilterMethod<T>;
  filterable?: boolean;
  sortable?: boolean;
  /** False leaves the column out. */
  show?: boolean;
  /** In pixels; what is longer ends in an ellipsis. A longer heading makes the column wider. */
  maxWidth?: number;
  /**
   * "lead" is the row's name, "line" an address below it, "sum" its amount and "end" what can be done with it. Where
   * there is no room for columns, these make the row; of the others only those stay that say something without their
   * heading: "figure", another amount, and "detail" go.
   */
  place?: 'lead' | 'line' | 'sum' | 'figure' | 'end' | 'detail';
  /** Names the column where `Header` isn't text. */
  label?: string;
}

export const columnName = <T>({ label, Header, id }: Column<T>) =>
  label ?? (typeof Header === 'string' ? Header : id);

export const valueIn = <T>({ accessor, id }: Column<T>, row: T): unknown =>
  typeof accessor === 'function' ? accessor(row) : row[accessor ?? (id as keyof T)];
