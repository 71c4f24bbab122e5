import { type HTMLAttributes, memo, type ReactNode, useId } from 'react';
import { AboutContext } from '../button/About';
import { classes } from '../classes';
import { useIntl } from '../text';
import { type Column, columnName, valueIn } from './tableColumns';
import { tableRoles } from './tableRoles';

const shown = (value: unknown) =>
  value === null || value === undefined || typeof value === 'object' ? undefined : String(value);

/** One row's cells. Their names go along for the layout in which they stand below each other. */
function Cells<T>({ row, columns }: { row: T; columns: readonly Column<T>[] }) {
  const { formatNumber } = useIntl();
  const nameId = useId();
  const cells = columns.map((column) => {
    const value = valueIn(column, row);
    const isAmount = typeof value === 'number' && (column.place === 'sum' || column.place === 'figure');
    const plain = isAmount ? formatNumber(value) : shown(value);
    const content: ReactNode = column.Cell ? column.Cell({ value, row }) : plain;
    return (
      <td
        key={column.id}
        id={column.place === 'lead' ? nameId : undefined}
        {...tableRoles.cell}
        className={classes(
          'table__cell',
          column.place && `table__cell--${column.place}`,
          (content === undefined || content === '') && 'table__cell--empty',
        )}
        style={{ maxWidth: column.maxWidth }}
        data-name={columnName(column)}
      >
        {content}
      </td>
    );
  });
  const isNamed = columns.some(({ place }) => place === 'lead');
  return <AboutContext value={isNamed ? nameId : undefined}>{cells}</AboutContext>;
}

export const TableCells = memo(Cells) as unknown as typeof Cells;

export type RowAttributes = HTMLAttributes<HTMLTableRowElement>;

/**
 * A row that can be pressed leads where a link inside it leads: there the keyboard stops, once for each row. What else
 * can be pressed inside it answers for itself.
 */
export const rowAttributes = ({ className, onClick, ...given }: RowAttributes = {}): RowAttributes => ({
  ...tableRoles.row,
  tabIndex: -1,
  className: classes('table__row', onClick && 'table__row--selectable', className),
  onClick: (event) => {
    if (!(event.target as Element).closest('a, button, input, select, label')) onClick?.(event);
  },
  onKeyDown: (event) => {
    if (event.key === 'Enter' && event.target === event.currentTarget) event.currentTarget.click();
  },
  ...given,
});
