import { MultiSelect, type MultiSelectProps } from './MultiSelect';
import { SingleSelect, type SingleSelectProps } from './SingleSelect';

export type SelectProps<T> =
  ({ isMulti: true } & MultiSelectProps<T>) | ({ isMulti?: false } & SingleSelectProps<T>);

/**
 * Chooses one option, or with `isMulti` several: `<Field label="Host">{(control) => <Select {...control} … />}</Field>`.
 * For a few plain words `NativeSelect` is lighter.
 */
export function Select<T>({ isMulti, ...rest }: SelectProps<T>) {
  return isMulti ? (
    <MultiSelect {...(rest as MultiSelectProps<T>)} />
  ) : (
    <SingleSelect {...(rest as SingleSelectProps<T>)} />
  );
}
