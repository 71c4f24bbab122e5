import { type InputHTMLAttributes, useState } from 'react';
import { classes } from '../classes';
import { useIntl } from '../text';
import { formatAmount, parseAmount } from './amounts';

type Props = Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> & {
  /** In the currency's smallest unit. */
  value: number;
  code: string;
  addedDecimalDigits?: number;
  /** Goes back with each change: whose amount this is. */
  referenceID?: string | number;
  onChange: (value: number, referenceID?: string | number) => void;
};

/** Money as people type it: what stands there stays until they leave, then it reads like every other amount. */
export function CurrencyAmountInput({
  value,
  code,
  addedDecimalDigits,
  referenceID,
  onChange,
  className,
  onBlur,
  ...input
}: Props) {
  const { locale } = useIntl();
  const form = { locale, code, ...(addedDecimalDigits !== undefined && { addedDecimalDigits }) };
  const [typed, setTyped] = useState<{ text: string; value: number }>();
  // Another amount from outside takes the place of what was typed.
  const text = typed?.value === value ? typed.text : formatAmount(value, form);
  return (
    <input
      type="text"
      inputMode="decimal"
      autoComplete="off"
      className={classes('field__input', className)}
      {...input}
      value={text}
      onChange={({ target }) => {
        const next = parseAmount(target.value, form);
        setTyped({ text: target.value, value: next });
        if (next === value) return;
        if (referenceID === undefined) onChange(next);
        else onChange(next, referenceID);
      }}
      onBlur={(event) => {
        setTyped(undefined);
        onBlur?.(event);
      }}
    />
  );
}
