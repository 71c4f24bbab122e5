import type { ReactNode } from 'react';
import { useMessage } from '../text';
import { MultiSelect, type MultiSelectProps } from './MultiSelect';
import type { Offer } from './OptionList';
import { chosenOptions, optionValue, type SelectOption, wordsOf } from './options';
import { SingleSelect, type SingleSelectProps } from './SingleSelect';

interface Creating {
  /** Gets the typed text when the new entry is chosen; without it the text is chosen as an option. */
  onCreateOption?: (typed: string) => void;
  formatCreateLabel?: (typed: string) => ReactNode;
  /** Whether typed text can become an entry; by default when it names no option yet. */
  isValidNewOption?: (typed: string) => boolean;
}

export type CreatableSelectProps<T> = Creating &
  (({ isMulti: true } & MultiSelectProps<T>) | ({ isMulti?: false } & SingleSelectProps<T>));

/** A select that also takes what isn't among its options. */
export function CreatableSelect<T extends SelectOption>({
  onCreateOption,
  formatCreateLabel,
  isValidNewOption,
  ...select
}: CreatableSelectProps<T>) {
  const say = useMessage();
  const isNew = (typed: string) =>
    !select.options?.some((option) =>
      [String(optionValue(option, select) ?? ''), wordsOf(option, select)].some(
        (text) => text.toLowerCase() === typed.toLowerCase(),
      ),
    );

  const offerFor = (text: string): Offer | undefined => {
    const typed = text.trim();
    if (!typed || !(isValidNewOption ?? isNew)(typed)) return undefined;
    const words = say('select.create', { text: typed });
    const choose = () => {
      if (onCreateOption) return onCreateOption(typed);
      const created = { value: typed, label: typed } as unknown as T;
      if (!select.isMulti) select.onChange?.(created);
      else select.onChange?.([...chosenOptions(select.options ?? [], select.value, select), created]);
    };
    return { words, label: formatCreateLabel?.(typed) ?? words, choose };
  };
  return select.isMulti ? (
    <MultiSelect {...select} offerFor={offerFor} />
  ) : (
    <SingleSelect {...select} offerFor={offerFor} />
  );
}
