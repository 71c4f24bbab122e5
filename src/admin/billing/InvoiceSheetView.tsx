/*
 * Lays out one prepared invoice as a printable article: head, total, addresses, item tables, sums
 * and closing notes. It keeps no state and loads nothing; all figures come in through the `sheet`
 * prop and are drawn in the order in which its arrays hold them. Cells of the item tables go
 * through one local function that picks a format by the key a value carries, and amounts share the
 * invoice's one currency. Labels are message ids and follow the reader's language, while the brand
 * and the address lines are printed as they came.
 */
import type { InvoiceSheet, SheetValue } from '@/billing/accounts';
import { getTime } from '@/core/formats';
import { nameText } from '@/locales';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { FormattedNumber, Text } from '@/ui/text';
import './invoice-sheet.css';

const LONG_DAY = 'LL';

/** An invoice on paper, in the reader's language. The page prints it alone. */
export function InvoiceSheetView({ sheet }: { sheet: InvoiceSheet }) {
  const { number, billing_date, currency, total, parts, sums } = sheet;
  // The kind of a cell is told by which key is present, not by what it holds, so a count of 0 or
  // an empty text still takes its own branch. Only a missing value gives an empty cell, and its
  // `td` still stands, which keeps later columns under their heads.
  const draw = (value: SheetValue | undefined) => {
    if (!value) return null;
    if ('text' in value) return value.text;
    if ('message' in value) return <Text id={nameText(value.message)} />;
    if ('count' in value) return <FormattedNumber value={value.count} />;
    if ('day' in value) return getTime(value.day, LONG_DAY, 'GMT');
    // The percent style multiplies by 100 by itself, so the value is divided first: 12.5 becomes
    // 0.125 and reads as 12.5%.
    if ('percent' in value)
      return <FormattedNumber value={value.percent / 100} style="percent" maximumFractionDigits={2} />;
    return (
      <CurrencyAmount
        value={value.amount}
        code={currency}
        {...(value.added && { addedDecimalDigits: value.added })}
      />
    );
  };
  // A row brings a value for each column, the title's and the total's included: a table with two
  // `heads` has four columns and needs rows of four. Titles, heads and address lines serve as
  // React keys, so each must be unique among its siblings.
  return (
    <article className="sheet" data-theme="light">
      <header className="sheet__head">
        <b>{sheet.brand}</b>
        <p className="small">
          <Text id="invoice.title" values={{ id: number }} />
          <br />
          {getTime(billing_date, LONG_DAY, 'GMT')}
        </p>
      </header>
      <p className="poster">
        <CurrencyAmount value={total} code={currency} />
      </p>
      {sheet.automatic_billing && (
        <p className="small">
          <Text id="invoice.totals.auto_billing_message" />
        </p>
      )}
      <div className="sheet__who small">
        {[
          { title: 'invoice.addresses.bill_from', lines: sheet.from } as const,
          { title: 'invoice.addresses.bill_to', lines: sheet.to } as const,
        ].map(({ title, lines }) => (
          <address key={title}>
            <b>
              <Text id={title} />
            </b>
            {lines.map((line) => (
              <span key={line} dir="auto">
                {line}
              </span>
            ))}
          </address>
        ))}
      </div>
      {parts.map(({ title, heads, rows }) => (
        <table key={title} className="sheet__table">
          <thead>
            <tr>
              <th scope="col">
                <Text id={title} />
              </th>
              {heads.map((head) => (
                <th key={head} scope="col">
                  <Text id={head} />
                </th>
              ))}
              <th scope="col">
                <Text id="invoice.subscriptions.heading.total" />
              </th>
            </tr>
          </thead>
          <tbody>
            {rows.map((row, line) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the lines of an invoice never change
              <tr key={line}>
                {row.map((value, column) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: nor do its columns
                  <td key={column}>{draw(value)}</td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      ))}
      <dl className="sheet__sums">
        {sums.map(({ title, amount }) => (
          <div key={title}>
            <dt>
              <Text id={title} />
            </dt>
            <dd>
              <CurrencyAmount value={amount} code={currency} />
            </dd>
          </div>
        ))}
      </dl>
      {sheet.payee && (
        <p className="small">
          <Text id="invoice.check_instructions" values={{ vendor: sheet.payee }} />
        </p>
      )}
      <p className="small quiet">
        <Text id="invoice.footer" values={{ currency: currency.toUpperCase() }} />
      </p>
    </article>
  );
}
