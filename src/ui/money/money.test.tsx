// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { InLanguage } from '@/ui/text/InEnglish';
import { formatAmount, parseAmount } from './amounts';
import { CurrencyAmountInput } from './CurrencyAmountInput';

const usd = { locale: 'en', code: 'usd' };
const euro = { locale: 'de', code: 'eur' };

test.each([
  [usd, '9.99', 999],
  [usd, '1,234.5', 123450],
  [usd, '0,5', 50],
  [usd, '10,00', 1000],
  [usd, '.5', 50],
  [usd, '12,', 1200],
  [usd, '1,234', 123400],
  [usd, '1.234,50', 123450],
  [usd, '1.234.567', 123456700],
  [usd, "1'234.50", 123450],
  [usd, '-5', 500],
  [usd, 'USD 5', 500],
  [usd, '', 0],
  [usd, '90071992547409.91', 9007199254740991],
  [{ ...usd, addedDecimalDigits: 1 }, '1.234', 123.4],
  [{ ...usd, addedDecimalDigits: 1 }, '0,015', 1.5],
  [{ locale: 'en', code: 'inr' }, '12,34,567.50', 123456750],
  [{ locale: 'en', code: 'jpy' }, '1,200', 1200],
  [{ locale: 'da', code: 'dkk' }, '36 kr.', 3600],
  [euro, '12,34', 1234],
  [euro, '12,34 €', 1234],
  [euro, '1.234,5', 123450],
  [euro, '1.234', 123400],
  [euro, '12.34', 1234],
  [{ locale: 'fr', code: 'eur' }, '1 234,56 €', 123456],
  [{ locale: 'es', code: 'eur' }, '12,3', 1230],
])('%j reads %s as %d, and writes it so that it is read again', (form, typed, expected) => {
  expect(parseAmount(typed, form)).toBe(expected);
  expect(parseAmount(formatAmount(expected, form), form)).toBe(expected);
});

test('what can be read in two ways, or in none, is no amount', () => {
  const unclear = ['abc', '1.2.3', '1.005', '1,234,5', '$0.0012.50', '12 50', '€5', '1e3', '9'.repeat(17)];
  for (const typed of unclear) expect(parseAmount(typed, usd), typed).toBeUndefined();
  expect(parseAmount('1,234', euro)).toBeUndefined();
  expect(parseAmount('1,234', { ...usd, addedDecimalDigits: 1 })).toBeUndefined();
});

test('keeps what is typed until the field is left, and follows another amount', () => {
  const heard: number[] = [];
  function Form() {
    const [value, setValue] = useState(100);
    const change = (next: number) => {
      heard.push(next);
      setValue(next);
    };
    return (
      <InLanguage>
        <CurrencyAmountInput aria-label="Amount" value={value} code="usd" onChange={change} />
        <button type="button" onClick={() => setValue(0)}>
          Reset
        </button>
      </InLanguage>
    );
  }
  render(<Form />);
  const field = screen.getByLabelText<HTMLInputElement>('Amount');
  const type = (value: string) => fireEvent.change(field, { target: { value } });
  for (const text of ['1', '1.', '1.5']) type(text);
  expect([field.value, heard]).toEqual(['1.5', [150]]);
  fireEvent.blur(field);
  expect(field.value).toBe('$1.50');
  fireEvent.click(screen.getByText('Reset'));
  expect(field.value).toBe('$0.00');
});
