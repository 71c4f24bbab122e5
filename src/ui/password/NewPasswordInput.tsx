import { type ComponentProps, useState } from 'react';
import { PasswordComplexity } from './PasswordComplexity';
import { PasswordInput } from './PasswordInput';

type Props = Omit<ComponentProps<typeof PasswordInput>, 'value' | 'note'> & { value: string };

/** A password that is being chosen: its rules stand under the field once it has had the focus. */
export function NewPasswordInput({ value, onFocus, ...input }: Props) {
  const [wasFocused, setFocused] = useState(false);
  return (
    <PasswordInput
      autoComplete="new-password"
      {...input}
      value={value}
      onFocus={(event) => {
        setFocused(true);
        onFocus?.(event);
      }}
      note={<PasswordComplexity password={value} passwordFocused={wasFocused} />}
    />
  );
}
