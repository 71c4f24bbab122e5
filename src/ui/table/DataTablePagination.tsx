/*
 * Draws the footer in which a reader turns pages, jumps to one by number and chooses how many rows
 * a page has. The parent keeps the page and its size; the only state here is the text being typed,
 * and wishes go out through the callbacks. The buttons call `go` directly, while the number field
 * passes through `jump`, which turns a number counted from 1 into an index counted from 0.
 */
import { useState } from 'react';
import { IconButton } from '../button/IconButton';
import { NativeSelect } from '../form/NativeSelect';
import { useTypingOver } from '../form/useTypingOver';
import { Text, useMessage } from '../text';

export interface DataTablePaginationProps {
  /** The page's number, counted from 0. */
  page: number;
  /**
   * With `canNextFromData` this neither decides on the next page nor limits a jump.
   */
  pages?: number;
  pageSize: number;
  pageSizeOptions?: readonly number[];
  showPageSizeOptions?: boolean;
  showPageJump?: boolean;
  showTotalPages?: boolean;
  /** The rows of this page. */
  data: readonly unknown[];
  /** All rows, where their number is known. */
  total?: number;
  canPrevious?: boolean;
  canNext?: boolean;
  /** Judges by the rows whether there is a next page: no page count is needed. */
  canNextFromData?: boolean;
  /**
   * Not called for the page already shown, nor with a number below 0.
   */
  onPageChange: (page: number) => void;
  onPageSizeChange?: (pageSize: number) => void;
}

/** The way through a table whose length may be unknown. */
export function DataTablePagination({
  page,
  pages = 1,
  pageSize,
  pageSizeOptions = [10, 25, 50, 100],
  showPageSizeOptions = true,
  showPageJump = true,
  showTotalPages = true,
  data,
  total,
  canPrevious = page > 0,
  canNext = page < pages - 1,
  canNextFromData,
  onPageChange,
  onPageSizeChange,
}: DataTablePaginationProps) {
  const say = useMessage();
  const typingOver = useTypingOver();
  // Undefined while nobody is typing; the field then shows `page + 1`.
  const [typed, setTyped] = useState<string | undefined>();
  // Without a total, a page with all its rows counts as a sign of more. With one, page 1 of size 3
  // holding one row gives 4 < 4, so it is the last.
  const isFull = total === undefined ? data.length === pageSize : pageSize * page + data.length < total;
  const hasNext = canNextFromData ? data.length > 0 && isFull : canNext;

  const go = (wanted: number) => {
    // What isn't a number stays on the page. With `canNextFromData` there is no upper limit here,
    // so `jump` has to check first.
    const safe = Number.isNaN(wanted)
      ? page
      : Math.max(canNextFromData ? wanted : Math.min(wanted, pages - 1), 0);
    if (safe !== page) onPageChange(safe);
  };
  const jump = () => {
    // "3" gives 2 and "2.7" gives 1; an empty field gives the current page.
    const wanted = typed ? Math.trunc(Number(typed)) - 1 : page;
    // Forgetting the text makes the field show the real page again, and the blur that follows
    // Enter then does nothing.
    setTyped(undefined);
    go(!hasNext && wanted > page ? page : wanted);
  };

  // The current size joins the options if it is missing, so the select can show it: 4 gives 4, 10,
  // 25, 50, 100.
  return (
    <footer className="table__pages">
      {showPageJump ? (
        <label className="table__jump">
          <Text id="table.page" />
          <input
            className="field__input"
            type="number"
            {...typingOver}
            min={1}
            value={typed ?? page + 1}
            onChange={(event) => setTyped(event.target.value)}
            onBlur={jump}
            onKeyDown={(event) => event.key === 'Enter' && jump()}
          />
        </label>
      ) : (
        <span>
          <Text id="table.page" /> {page + 1}
        </span>
      )}
      {showTotalPages && <Text id="table.of" values={{ pages: pages || 1 }} />}
      {showPageSizeOptions && (
        <NativeSelect
          aria-label={say('table.rows', { count: pageSize })}
          value={pageSize}
          onChange={(event) => onPageSizeChange?.(Number(event.target.value))}
        >
          {[...new Set([...pageSizeOptions, pageSize])]
            .sort((a, b) => a - b)
            .map((size) => (
              <option key={size} value={size}>
                {say('table.rows', { count: size })}
              </option>
            ))}
        </NativeSelect>
      )}
      <span className="table__turn">
        <IconButton
          icon="arrow-left"
          label={say('buttons.previous')}
          disabled={!canPrevious}
          onClick={() => go(page - 1)}
        />
        <IconButton
          icon="arrow-right"
          label={say('buttons.next')}
          disabled={!hasNext}
          onClick={() => go(page + 1)}
        />
      </span>
    </footer>
  );
}
