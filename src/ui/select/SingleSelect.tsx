import { type KeyboardEvent, type ReactNode, type Ref, useMemo, useRef, useState } from 'react';
import { Autocomplete } from 'react-aria-components/Autocomplete';
import { Button } from 'react-aria-components/Button';
import { Input } from 'react-aria-components/Input';
import { Popover } from 'react-aria-components/Popover';
import { SearchField } from 'react-aria-components/SearchField';
import { Select as AriaSelect, SelectValue } from 'react-aria-components/Select';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import { type Entry, OFFER_ID, type OfferFor, OptionList } from './OptionList';
import { chosenOptions, matches, type OptionLook, type SelectOption, wordsOf } from './options';
import './select-box.css';

/** With fewer options, a search field would be more to read than the list. */
const WORTH_SEARCHING = 9;

export interface CommonSelectProps<T> extends OptionLook<T> {
  options?: readonly T[];
  placeholder?: string;
  isDisabled?: boolean;
  isRequired?: boolean;
  isClearable?: boolean;
  autoFocus?: boolean;
  /** Opens the list when the select gets the focus. */
  openMenuOnFocus?: boolean;
  /** How typed text finds options; by their words and values unless given. */
  filterOption?: (option: T, typed: string) => boolean;
  /** Called when the list opens and closes. */
  updateMenuState?: (isOpen: boolean) => void;
  /** Gets what can be focused. */
  innerRef?: Ref<HTMLElement>;
  className?: string;
  id?: string;
  name?: string;
  'aria-label'?: string;
  'aria-labelledby'?: string;
  'aria-describedby'?: string;
  'aria-invalid'?: boolean;
}

export interface SingleSelectProps<T> extends CommonSelectProps<T> {
  /** The chosen option, or its value. */
  value?: unknown;
  onChange?: (option: T | null) => void;
  isSearchable?: boolean;
  offerFor?: OfferFor;
  /** What the browser may fill in by itself: "country". */
  autoComplete?: string;
}

export const entriesOf = <T,>(options: readonly T[], look: OptionLook<T>): Entry<T>[] =>
  options.map((option, id) => ({
    id,
    option,
    words: wordsOf(option, look),
    isDisabled: (option as SelectOption).isDisabled,
  }));

/** How an option is drawn in the list, or as what is chosen. */
export const drawn = <T,>(option: T, context: 'menu' | 'value', look: OptionLook<T>): ReactNode => {
  if (context === 'value' && look.valueRenderer) return look.valueRenderer(option);
  return (
    look.formatOptionLabel?.(option, { context }) ?? (option as SelectOption).label ?? wordsOf(option, look)
  );
};

/** One of many: a button that shows what is chosen, and a list that can be searched when it is long. */
export function SingleSelect<T>({
  options = [],
  value,
  onChange,
  placeholder,
  isSearchable = true,
  isClearable = false,
  isDisabled,
  isRequired,
  autoFocus,
  openMenuOnFocus,
  offerFor,
  updateMenuState,
  filterOption,
  innerRef,
  className,
  id,
  name,
  autoComplete,
  getOptionValue,
  getOptionLabel,
  formatOptionLabel,
  valueRenderer,
  ...aria
}: SingleSelectProps<T>) {
  const say = useMessage();
  const look = { getOptionValue, getOptionLabel, formatOptionLabel, valueRenderer };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the words of an option don't change with its drawing
  const entries = useMemo(() => entriesOf(options, look), [options]);
  const [chosen] = chosenOptions(options, value, look);
  const [typed, setTyped] = useState('');
  const offer = typed ? offerFor?.(typed) : undefined;
  const list = (
    <OptionList<T | undefined>
      entries={offer ? [...entries, { id: OFFER_ID, option: undefined, words: offer.words }] : entries}
      draw={(option) => (option === undefined ? offer?.label : drawn(option, 'menu', look))}
    />
  );
  const hasSearch = offerFor || (isSearchable && options.length >= WORTH_SEARCHING);
  const { 'aria-invalid': isInvalid, ...labels } = aria;
  const [isOpen, setOpen] = useState(false);
  // The focus comes back to the field when the list closes, and must not open it again.
  const hasClosed = useRef(false);
  // The closed field would choose the first match of every letter, before anybody has seen it.
  const search = (event: KeyboardEvent) => {
    const { key, ctrlKey, metaKey, altKey } = event;
    const isText = key.length === 1 && key !== ' ' && !ctrlKey && !metaKey && !altKey;
    if (!hasSearch || isDisabled || !(isText || key === 'ArrowLeft' || key === 'ArrowRight')) return;
    event.preventDefault();
    event.stopPropagation();
    setTyped(isText ? key : '');
    setOpen(true);
  };

  return (
    <AriaSelect
      className={classes('combo', className)}
      value={chosen === undefined ? null : options.indexOf(chosen)}
      onChange={(key) => (key === OFFER_ID ? offer?.choose() : onChange?.(options[Number(key)] ?? null))}
      isDisabled={isDisabled}
      isRequired={isRequired}
      isInvalid={isInvalid}
      autoFocus={autoFocus}
      name={name}
      autoComplete={autoComplete}
      isOpen={isOpen}
      onOpenChange={(open) => {
        hasClosed.current = !open;
        setOpen(open);
        setTyped('');
        updateMenuState?.(open);
      }}
      {...labels}
    >
      <div className="combo__opener" onKeyDownCapture={search}>
        <Button
          ref={innerRef as Ref<HTMLButtonElement>}
          id={id}
          onFocus={() => openMenuOnFocus && !hasClosed.current && setOpen(true)}
          onBlur={() => {
            hasClosed.current = false;
          }}
          className={classes('field__input', 'combo__field', isOpen && 'is-open')}
        >
          <SelectValue className="combo__value">
            {chosen === undefined ? (
              <span className="combo__placeholder">{placeholder ?? say('select.placeholder')}</span>
            ) : (
              drawn(chosen, 'value', look)
            )}
          </SelectValue>
          <Icon name="chevron-down" size="small" />
        </Button>
      </div>
      {isClearable && chosen !== undefined && !isDisabled && (
        <IconButton
          className="combo__clear"
          icon="remove"
          size="small"
          label={say('buttons.clear')}
          onClick={() => onChange?.(null)}
        />
      )}
      <Popover className="combo__menu" offset={4}>
        {hasSearch ? (
          <Autocomplete<Entry<T | undefined>>
            inputValue={typed}
            onInputChange={setTyped}
            filter={(_words, _typed, { value: entry }) => {
              if (!entry || entry.option === undefined) return true;
              return filterOption ? filterOption(entry.option, typed) : matches(entry.option, typed, look);
            }}
          >
            <SearchField className="combo__search" aria-label={say('select.search')} autoFocus>
              <Icon name="search" size="small" />
              <Input className="combo__input" role="combobox" aria-expanded />
            </SearchField>
            {list}
          </Autocomplete>
        ) : (
          list
        )}
      </Popover>
    </AriaSelect>
  );
}
