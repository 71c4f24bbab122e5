/*
 * Joins a searchable list with a field of removable tags. The choice belongs to the owner: it is
 * worked out from `value` on each render, and picks, removals and clearing only report a new list
 * through `onChange`. Typed text narrows the entries and may add an offer at their end. Keys in
 * the list are positions in `options`, apart from `OFFER_ID`, so `pick` has to turn them back into
 * options before it reports.
 */
import { type KeyboardEvent, useMemo, useRef, useState } from 'react';
import { Button } from 'react-aria-components/Button';
import { ComboBox } from 'react-aria-components/ComboBox';
import { Group } from 'react-aria-components/Group';
import { Input } from 'react-aria-components/Input';
import { Popover } from 'react-aria-components/Popover';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import { type Entry, OFFER_ID, type OfferFor, OptionList } from './OptionList';
import { chosenOptions, matches, wordsOf } from './options';
import { type CommonSelectProps, drawn, entriesOf } from './SingleSelect';
import './multi-select.css';

export interface MultiSelectProps<T> extends CommonSelectProps<T> {
  /** The chosen options, or their values. */
  value?: unknown;
  /**
   * Gets the whole new list, not only what was added or removed.
   */
  onChange?: (options: T[]) => void;
  /** Backspace in the empty field takes the last choice away. */
  backspaceRemovesValue?: boolean;
  hideDownArrow?: boolean;
  /** False never opens the list: its owner shows one of its own. */
  menuIsOpen?: boolean;
  /** What is typed, where the owner keeps it. */
  inputValue?: string;
  /** Gets what is typed; a text that it returns takes its place. */
  onInputChange?: (typed: string) => unknown;
  onKeyDown?: (event: KeyboardEvent<HTMLInputElement>) => void;
  onFocus?: () => void;
  onBlur?: () => void;
}

/**
 * `CreatableSelect` passes `offerFor`; it stays out of the exported props.
 */
interface Props<T> extends MultiSelectProps<T> {
  offerFor?: OfferFor;
}

/** Several of many: what is chosen stands in the field, and typing finds more. */
export function MultiSelect<T>({
  options = [],
  value,
  onChange,
  placeholder,
  isDisabled,
  isRequired,
  isClearable = true,
  autoFocus,
  openMenuOnFocus,
  backspaceRemovesValue = true,
  hideDownArrow,
  menuIsOpen,
  filterOption,
  inputValue,
  onInputChange,
  onKeyDown,
  onFocus,
  onBlur,
  updateMenuState,
  offerFor,
  innerRef,
  className,
  id,
  name,
  getOptionValue,
  getOptionLabel,
  formatOptionLabel,
  valueRenderer,
  'aria-invalid': isInvalid,
  ...labels
}: Props<T>) {
  const say = useMessage();
  const look = { getOptionValue, getOptionLabel, formatOptionLabel, valueRenderer };
  const [ownText, setOwnText] = useState('');
  // The owner's text wins, even an empty one; `ownText` is still updated but isn't shown then.
  const typed = inputValue ?? ownText;
  const input = useRef<HTMLInputElement>(null);
  const chosen = chosenOptions(options, value, look);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the words of an option don't change with its drawing
  const entries = useMemo(() => entriesOf(options, look), [options]);

  const isListed = menuIsOpen !== false;
  // An owner's filter replaces the usual matching rather than adding to it. It isn't asked while
  // nothing is typed, when all entries are listed.
  const isFound = (option: T) => (filterOption ? filterOption(option, typed) : matches(option, typed, look));
  const found: Entry<T | undefined>[] = isListed
    ? entries.filter(({ option }) => !typed || isFound(option))
    : [];
  const offer = typed && isListed ? offerFor?.(typed) : undefined;
  // `filter` has made a new array, so this push leaves the remembered `entries` untouched.
  if (offer) found.push({ id: OFFER_ID, option: undefined, words: offer.words });

  const type = (text: string) => {
    const instead = onInputChange?.(text);
    setOwnText(typeof instead === 'string' ? instead : text);
  };
  // Compares by identity, so it relies on `option` being an element of this render's `chosen`.
  const remove = (option: T) => {
    onChange?.(chosen.filter((kept) => kept !== option));
    input.current?.focus();
  };
  const pick = (keys: readonly unknown[]) => {
    // The offer reports its own choice, so the other keys that come with it are left aside.
    if (keys.includes(OFFER_ID)) offer?.choose();
    else {
      const picked = keys.map((key) => options[Number(key)] as T);
      // A choice that is no option any more has no key, and stays.
      const kept = chosen.filter((option) => picked.includes(option) || !options.includes(option));
      // With options a, b, c and the choice x, a, where x is no option any more, the keys 0 and 2
      // keep x and a, add c, and report x, a, c. With no keys, x alone is kept and reported.
      const added = picked.filter((option) => !chosen.includes(option));
      // Whoever leaves the field picks what is chosen already.
      if (added.length > 0 || kept.length < chosen.length) onChange?.([...kept, ...added]);
    }
    // Empties the field after a pick of either kind. It goes through `type`, so the owner hears of
    // it too and may put another text in its place.
    type('');
  };

  return (
    <ComboBox
      className={classes('combo', 'combo--multi', className)}
      selectionMode="multiple"
      value={chosen.map((option) => options.indexOf(option)).filter((index) => index >= 0)}
      onChange={pick}
      inputValue={typed}
      onInputChange={type}
      items={found}
      allowsEmptyCollection={isListed && typed !== ''}
      menuTrigger={openMenuOnFocus ? 'focus' : 'input'}
      onOpenChange={updateMenuState}
      isDisabled={isDisabled}
      isRequired={isRequired}
      isInvalid={isInvalid}
      name={name}
      {...labels}
    >
      <Group className="field__input combo__field combo__field--multi" onClick={() => input.current?.focus()}>
        {chosen.map((option, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two choices may read the same
          <span key={index} className="combo__tag">
            <span className="combo__tag-words">{drawn(option, 'value', look)}</span>
            <button
              type="button"
              className="combo__tag-remove"
              aria-label={say('buttons.remove_named', { name: wordsOf(option, look) })}
              disabled={isDisabled}
              onClick={(event) => {
                // The field around would take this click as one on itself; `remove` already puts
                // the focus into the input.
                event.stopPropagation();
                remove(option);
              }}
            >
              <Icon name="remove" size="small" />
            </button>
          </span>
        ))}
        <Input
          ref={(element) => {
            // The input serves two holders: the focus calls here and the owner's ref, which may be
            // a function or an object.
            input.current = element;
            if (typeof innerRef === 'function') innerRef(element);
            else if (innerRef) innerRef.current = element;
          }}
          id={id}
          className="combo__input"
          placeholder={chosen.length ? undefined : (placeholder ?? say('select.placeholder'))}
          autoFocus={autoFocus}
          onFocus={onFocus}
          onBlur={onBlur}
          onKeyDown={(event) => {
            onKeyDown?.(event);
            const last = chosen.at(-1);
            // `typed` is still the text from before this key press. With "a" in the field,
            // Backspace deletes only the letter; the next press finds it empty and takes the last
            // tag.
            if (event.key === 'Backspace' && !typed && backspaceRemovesValue && last !== undefined)
              remove(last);
          }}
        />
        {!hideDownArrow && isListed && (
          <Button className="combo__arrow">
            <Icon name="chevron-down" size="small" />
          </Button>
        )}
      </Group>
      {isClearable && chosen.length > 1 && !isDisabled && (
        <IconButton
          className="combo__clear"
          icon="remove"
          size="small"
          label={say('buttons.clear')}
          onClick={() => onChange?.([])}
        />
      )}
      <Popover className="combo__menu" offset={4}>
        <OptionList
          entries={found}
          count={entries.length}
          draw={(option) => (option === undefined ? offer?.label : drawn(option, 'menu', look))}
        />
      </Popover>
    </ComboBox>
  );
}
