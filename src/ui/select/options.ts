import type { ReactNode } from 'react';

/** What can be chosen. Callers' options may carry more. */
export interface SelectOption {
  readonly value?: unknown;
  readonly label?: ReactNode;
  readonly isDisabled?: boolean;
}

/** How options are read and drawn; every select takes these. */
export interface OptionLook<T> {
  getOptionValue?: (option: T) => unknown;
  getOptionLabel?: (option: T) => string;
  /** Draws an option, in the open list ("menu") and as what is chosen ("value"). */
  formatOptionLabel?: (option: T, place: { context: 'menu' | 'value' }) => ReactNode;
  /** Draws what is chosen alone. */
  valueRenderer?: (option: T) => ReactNode;
}

export const optionValue = <T>(option: T, { getOptionValue }: OptionLook<T>): unknown =>
  getOptionValue ? getOptionValue(option) : (option as SelectOption).value;

/** The option's words, for searching and for those who listen. */
export function wordsOf<T>(option: T, { getOptionLabel }: OptionLook<T>): string {
  const { label, value } = option as SelectOption;
  return getOptionLabel?.(option) ?? (typeof label === 'string' ? label : String(value ?? ''));
}

/** Ids come as numbers and as text: 5 chooses "5". */
const isSame = (a: unknown, b: unknown) =>
  a === b || (a == null ? b == null : b != null && String(a) === String(b));

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** The chosen options. `value` holds options, or the bare values of some; a value without an option is left out. */
export function chosenOptions<T>(options: readonly T[], value: unknown, look: OptionLook<T>): T[] {
  if (value === null) return [];
  const named = (wanted: unknown) => options.find((option) => isSame(optionValue(option, look), wanted));
  if (!(Array.isArray(value) ? isRecord(value[0]) : isRecord(value)))
    return [value]
      .flat()
      .map(named)
      .filter((option) => option !== undefined);
  return ([value].flat() as T[]).map((record) => {
    if (options.includes(record)) return record;
    // The options were read anew since it was chosen.
    const own = optionValue(record, look);
    return (own === undefined ? undefined : named(own)) ?? record;
  });
}

/** Whether typed text finds an option: by its words or its value, accents counting. */
export function matches<T>(option: T, typed: string, look: OptionLook<T>): boolean {
  const value = optionValue(option, look);
  const text = `${wordsOf(option, look)} ${isRecord(value) ? '' : (value ?? '')}`;
  return text.toLowerCase().includes(typed.trim().toLowerCase());
}
