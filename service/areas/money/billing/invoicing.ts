import { sumBy } from 'es-toolkit';
import { AccountTransactionType as T } from '../../../../src/core/constants/billing';
import type { Company } from '../../people/organizations/Company';
import type { Invoice, LedgerEntry } from './Ledger';

export const CHARGES: readonly T[] = [
  T.SUBSCRIPTION_CHARGE,
  T.USAGE_CHARGE,
  T.ONE_TIME_CHARGE,
  T.STORAGE_CHARGE,
  T.TAX,
];

/** What is added for the state, by the currency of the bill: its name, and hundredths of a percent. */
const TAXES: Readonly<Record<string, readonly [name: string, rate: number]>> = {
  usd: ['Sales tax', 875],
  cad: ['HST', 1300],
  gbp: ['VAT', 2000],
  eur: ['VAT', 2100],
  inr: ['GST', 1800],
  dkk: ['VAT', 2500],
};

/** The tax on an amount, to the nearest smallest unit; all in whole numbers. */
export function taxOn(amount: number, currency: string) {
  const [item, rate] = TAXES[currency] ?? ['Tax', 0];
  return { item, tax_rate: rate / 100, amount: Math.floor((2 * amount * rate + 10_000) / 20_000) };
}

export const invoiceNumber = (organization_id: number, billing_date: string) =>
  `${billing_date.slice(0, 7)}-${String(organization_id).padStart(4, '0')}`;

export const pdfName = (number: string) => `Invoice-${number}.pdf`;

/** A month's bill: `charges` stand on it, `others` were paid, credited or taken back since the last one. */
export function drawUp(
  bill: Pick<Invoice, 'id' | 'billing_date' | 'since' | 'currency' | 'automatic_billing' | 'pervious'>,
  company: Pick<Company, 'id' | 'customer_id' | 'package_code'>,
  charges: readonly LedgerEntry[],
  others: readonly LedgerEntry[],
): Invoice {
  const sum = (entries: readonly LedgerEntry[], ...types: T[]) =>
    sumBy(
      entries.filter(({ transaction_type }) => types.includes(transaction_type)),
      ({ amount }) => amount,
    );
  const figures = {
    subscription_charge: sum(charges, T.SUBSCRIPTION_CHARGE),
    usage_charge: sum(charges, T.USAGE_CHARGE),
    one_time_charges: sum(charges, T.ONE_TIME_CHARGE),
    storage_charge: sum(charges, T.STORAGE_CHARGE),
    taxes: sum(charges, T.TAX),
    current_charge_including_tax: sum(charges, ...CHARGES),
    payments: sum(others, T.PAYMENT),
    credits: sum(others, T.CREDIT),
    debits: sum(others, T.OTHER_DEBIT, T.REFUND),
  };
  return {
    ...bill,
    ...figures,
    number: invoiceNumber(company.id, bill.billing_date),
    organization_id: company.id,
    customer_id: company.customer_id,
    package_code: company.package_code,
    current:
      bill.pervious +
      figures.payments +
      figures.credits +
      figures.debits +
      figures.current_charge_including_tax,
    payment_allocated: 0,
    promocode: '',
    discount: null,
  };
}
