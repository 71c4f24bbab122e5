import type { ReactNode } from 'react';
import { SingleSelect } from './SingleSelect';

export interface ResponsiveOption {
  readonly value: string | number;
  readonly label: string;
  /** What the list draws in place of the label. */
  readonly markup?: ReactNode;
  readonly disabled?: boolean;
}

interface Props {
  name?: string;
  value?: string | number | null;
  options: readonly ResponsiveOption[];
  /** `altered` tells that the user chose another value. */
  onChange: (change: { value: string | number; altered: boolean }) => void;
  disabled?: boolean;
  id?: string;
  'aria-label'?: string;
  'aria-labelledby'?: string;
}

/** Chooses one of a few, without searching. */
export function ResponsiveSelect({ value, options, onChange, disabled, ...rest }: Props) {
  return (
    <SingleSelect
      {...rest}
      isSearchable={false}
      isDisabled={disabled}
      options={options.map((option) => ({ ...option, isDisabled: option.disabled }))}
      value={value}
      formatOptionLabel={({ label, markup }, { context }) => (context === 'menu' && markup) || label}
      onChange={(option) => option && onChange({ value: option.value, altered: option.value !== value })}
    />
  );
}
