/*
 * Draws a search field, an optional price choice and a virtual list of the numbers that pass both.
 * The typed text and the filter are state of this component; the records stay in the store, which
 * searches again when its list, the text or the filter changes. The caller owns the selection: it
 * hands in the selected ids, and its callbacks go on to the rows, so a row's selected flag changes
 * only when new selectedNumbers come in.
 */
import { createElement, type ElementType, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { DialInNumberFilter } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { classes } from '@/ui/classes';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SearchInput } from '@/ui/form/SearchInput';
import { VirtualList } from '@/ui/list/VirtualList';
import { Text, useMessage } from '@/ui/text';
import type { DialInNumber } from './DialInNumber';
import { DialInNumberRow } from './DialInNumberRow';
import { DialInNumbersStore } from './DialInNumbersStore';
import './dial-in-number-table.css';

type Props = {
  /** Whose numbers are listed: the account's, unless another list is meant. */
  store?: typeof DialInNumbersStore;
  /**
   * Read once, at mount: a later change of this prop leaves the filter alone. It works without
   * showPricing too, so a table can be narrowed with no choice on screen.
   */
  initialSelectValue?: DialInNumberFilter;
  /** With prices, and the choice between free and other numbers. */
  showPricing?: boolean;
  /** The choice is shown, but stays as it is. */
  disableSelect?: boolean;
  selectable?: boolean;
  /**
   * Compared as texts, so 7 and '7' select the same row.
   */
  selectedNumbers?: readonly (number | string)[];
  /**
   * This and the next two callbacks are not taken out of the props below; they reach the rows
   * through the rest object.
   */
  onSelect?: (id: number) => void;
  onUnselect?: (id: number) => void;
  onRowClick?: (dialIn: DialInNumber) => void;
  /** What stands around the form and the list. */
  elementType?: ElementType;
  className?: string;
};

/** Finds a number among thousands: by place, by country, or by its digits however they are typed. */
export function DialInNumberTable({
  store = DialInNumbersStore,
  initialSelectValue = DialInNumberFilter.ALL_DIAL_IN_NUMBER,
  showPricing = false,
  disableSelect = false,
  selectable = false,
  selectedNumbers = [],
  elementType = 'div',
  className,
  ...row
}: Props) {
  const say = useMessage();
  const [text, setText] = useState('');
  const [filter, setFilter] = useState<DialInNumberFilter>(initialSelectValue);
  // Worked out at the first render and kept, so a later change of showPricing does not bring or
  // remove the note.
  const [[hasPriceNote, isAutoFocus]] = useState(() => [
    showPricing && Features.enabled('FEATURE_FLAG_APP_STORE'),
    Platform.isAutoFocusAllowed(),
  ]);
  // The list itself is not read here: a new array from the store is what makes the memo below
  // search again.
  const all = useStore(store, () => store.all());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the store searches in what it holds
  const numbers = useMemo(() => store.searchAndFilter(text, filter), [all, text, filter]);
  const list = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new search begins at the top
  useLayoutEffect(() => {
    // The ref sits on the wrapper, so the scrolling element is reached as its first child; this
    // needs VirtualList to render its scroller outermost. A layout effect runs before the browser
    // paints, so new results are not seen at the old offset.
    if (list.current?.firstElementChild) list.current.firstElementChild.scrollTop = 0;
  }, [text, filter]);
  const selected = new Set(selectedNumbers.map(String));

  // JSX would read a lower-case name as an HTML tag, so an element type held in a variable goes
  // through createElement. Children given as separate arguments need no keys.
  return createElement(
    elementType,
    null,
    <div className="dial-ins__form">
      <SearchInput
        value={text}
        onChange={setText}
        placeholder={say('dial_in_picker.filter.placeholder')}
        autoComplete="off"
        autoFocus={isAutoFocus}
      />
      {showPricing && (
        <NativeSelect
          aria-label={say('dial_in_picker.table.price')}
          value={filter}
          disabled={disableSelect}
          onChange={({ target }) => setFilter(target.value as DialInNumberFilter)}
        >
          {Object.values(DialInNumberFilter).map((value) => (
            <option key={value} value={value}>
              {say(`dial_in_picker.select.${value}`)}
            </option>
          ))}
        </NativeSelect>
      )}
    </div>,
    <div className={classes('dial-ins', className)}>
      <div className="dial-ins__row dial-ins__row--names" aria-hidden="true">
        <span>
          <Text id="dial_in_picker.table.location" />
        </span>
        <span>
          <Text id="dial_in_picker.table.phone_number" />
        </span>
        {showPricing && (
          <span className="dial-ins__price">
            <Text id="dial_in_picker.table.price" />
          </span>
        )}
      </div>
      <div ref={list} className="dial-ins__list">
        <VirtualList
          aria-label={say('dial_in_numbers.title')}
          rowCount={numbers.length}
          selected={selected}
          rowRenderer={({ index }) => {
            // If a search shrinks the list from 300 to 4, index 250 gives undefined, and nothing
            // is drawn for it.
            const dialIn = numbers[index];
            return (
              dialIn && (
                <DialInNumberRow
                  dialIn={dialIn}
                  showPricing={showPricing}
                  selectable={selectable}
                  selected={selected.has(String(dialIn.id))}
                  {...row}
                />
              )
            );
          }}
          noRowsRenderer={() => (
            <p className="dial-ins__none" role="status">
              <Text id="dial_in_picker.table.no_numbers_found" />
            </p>
          )}
        />
      </div>
    </div>,
    hasPriceNote && (
      <p className="small quiet" id="footer">
        <Text id="dial_in_picker.footer" />
      </p>
    ),
  );
}
