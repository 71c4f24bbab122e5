import { type InputHTMLAttributes, useState } from 'react';
import { classes } from '../classes';
import { useTypingOver } from '../form/useTypingOver';
import { useIntl, useMessage } from '../text';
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

/**
 * Money as people type it: what stands there stays until they leave, then it reads like every other amount. What isn't
 * clear stays longer, changes nothing, and keeps its form from being sent.
 */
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
  const say = useMessage();
  const typingOver = useTypingOver();
  const form = { locale, code, ...(addedDecimalDigits !== undefined && { addedDecimalDigits }) };
  const [typed, setTyped] = useState<{ text: string; value: number; isClear: boolean }>();
  // Another amount from outside takes the place of what was typed.
  const own = typed?.value === value ? typed : undefined;
  const unclear =
    own?.isClear === false ? say('amounts.unclear', { example: formatAmount(123450, form) }) : '';
  return (
    <input
      type="text"
      inputMode="decimal"
      autoComplete="off"
      className={classes('field__input', className)}
      {...typingOver}
      {...input}
      ref={(field) => field?.setCustomValidity(unclear)}
      value={own?.text ?? formatAmount(value, form)}
      onChange={({ target }) => {
        const next = parseAmount(target.value, form);
        setTyped({ text: target.value, value: next ?? value, isClear: next !== undefined });
        if (next === undefined || next === value) return;
        if (referenceID === undefined) onChange(next);
        else onChange(next, referenceID);
      }}
      onBlur={(event) => {
        if (!unclear) setTyped(undefined);
        onBlur?.(event);
      }}
    />
  );
}
