/*
 * Wraps the table with prices switched on and renames the selection props on the way; the search
 * and the filter stay in the table.
 */
import type { ComponentProps } from 'react';
import { DialInNumberTable } from './DialInNumberTable';

type TableProps = ComponentProps<typeof DialInNumberTable>;
/**
 * The store is not among these props, so the table falls back to its default list.
 */
type Props = Pick<
  TableProps,
  'initialSelectValue' | 'disableSelect' | 'selectedNumbers' | 'elementType' | 'className'
> & {
  selectableNumbers?: boolean;
  onSelectNumber?: TableProps['onSelect'];
  onUnselectNumber?: TableProps['onUnselect'];
};

/** The numbers with what a minute costs, and those that the account's plan includes. */
export function DialInNumbersPricingPanel({
  selectableNumbers,
  onSelectNumber,
  onUnselectNumber,
  ...table
}: Props) {
  return (
    <DialInNumberTable
      showPricing
      selectable={selectableNumbers}
      onSelect={onSelectNumber}
      onUnselect={onUnselectNumber}
      {...table}
    />
  );
}
