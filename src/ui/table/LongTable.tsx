/*
 * Renders a long table through react-virtuoso, which keeps only a part of the rows in the
 * document. `LongTable` hands over the rows and a context, from which the table and row elements
 * below take their attributes, while the cells are drawn by `TableCells`.
 */
import type { CSSProperties, HTMLAttributes, ReactNode } from 'react';
import { TableVirtuoso } from 'react-virtuoso';
import type { PlacedRow } from './arrangeRows';
import { type RowAttributes, rowAttributes, TableCells } from './TableRow';
import type { Column } from './tableColumns';
import { tableRoles } from './tableRoles';

interface Props<T> {
  rows: readonly PlacedRow<T>[];
  columns: readonly Column<T>[];
  head: ReactNode;
  getTrProps?: (row: T) => RowAttributes;
  'aria-label'?: string;
}

interface Context<T> extends Pick<Props<T>, 'getTrProps' | 'aria-label'> {
  count: number;
}
type Given<T> = HTMLAttributes<HTMLElement> & { context: Context<T> };

/**
 * Defined once, outside the component: created during a render, they would be new component types
 * each time and React would mount the table anew. What varies reaches them through `context`.
 */
const components = {
  Table: ({ context, ...rest }: Given<unknown>) => (
    <table
      {...tableRoles.table}
      className="table__grid table__grid--long"
      aria-label={context['aria-label']}
      aria-rowcount={context.count}
      {...rest}
    />
  ),
  // `item` and `context` are taken out so that they don't land on the `tr`; the library's own
  // attributes come last and win.
  TableRow: ({ context, item, ...rest }: Given<unknown> & { item: PlacedRow<unknown> }) => (
    <tr {...rowAttributes(context.getTrProps?.(item.row))} {...rest} />
  ),
};

/** Draws only the rows in sight, under names that stay. */
export function LongTable<T>({ rows, columns, head, getTrProps, ...labels }: Props<T>) {
  // The key is the row's place in the data, so a row keeps its identity when the order changes.
  return (
    <div className="table__scroll" style={{ '--columns': columns.length } as CSSProperties}>
      <TableVirtuoso
        data={rows}
        context={{ getTrProps, count: rows.length, ...labels }}
        components={components as never}
        computeItemKey={(_, { id }) => id}
        fixedHeaderContent={() => head}
        itemContent={(_, { row }) => <TableCells row={row} columns={columns} />}
      />
    </div>
  );
}
