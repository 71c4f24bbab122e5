import type { Service } from '../../../ground/service';
import type { Charge } from './Usage';
import { costOf } from './usageRates';

/** What one group of numbers came to in a month: a transaction of its own. */
export interface UsageLine {
  account_transaction_id: number;
  billing_group: string;
  grouped_billing_id: number;
  rate: number;
  /** Chargeable minutes, and those that the plan included. */
  quantity: number;
  free_quantity: number;
  amount: number;
}
export interface UsageBill {
  organization_id: number;
  billing_account_invoice_id: number;
  /** The first moment after the month. */
  billing_date: string;
  currency: string;
  lines: UsageLine[];
}

/** The invoices on which these charges stand, one for each company and month that is over. */
export function usageBills(charges: readonly Charge[]): UsageBill[] {
  const bills = new Map<number, UsageBill>();
  for (const charge of charges) {
    const { billing_account_invoice_id: id, account_transaction_id, organization_id, currency } = charge;
    if (id === null) continue;
    const bill = bills.get(id) ?? {
      organization_id,
      billing_account_invoice_id: id,
      billing_date: after(charge.month),
      currency,
      lines: [],
    };
    bills.set(id, bill);
    if (account_transaction_id !== null) add(bill.lines, charge, account_transaction_id);
  }
  return [...bills.values()];
}

/** What hasn't stood on an invoice, up to a moment. Give each line its transaction's id, then `markBilled`. */
export function unbilledCharges(service: Service, organization_id: number, below: string) {
  const charges = service.tables.charges.find({
    organization_id,
    conference_call_end_time: { below },
    billing_account_invoice_id: null,
  });
  const lines: Omit<UsageLine, 'account_transaction_id'>[] = [];
  for (const charge of charges) if (charge.grouped_billing_id !== null) add(lines as UsageLine[], charge, 0);
  return { charges, lines: lines.sort((a, b) => a.grouped_billing_id - b.grouped_billing_id) };
}

/** Writes into the charges, calls and meetings on which invoice they stand, and in which of its transactions. */
export function markBilled(
  { tables, transaction }: Service,
  charges: readonly Charge[],
  billing_account_invoice_id: number,
  transactionOf: (charge: Charge) => number | null,
): void {
  transaction(() => {
    for (const charge of charges) {
      const bill = { billing_account_invoice_id, account_transaction_id: transactionOf(charge) };
      tables.charges.put({ ...charge, ...bill });
      for (const call of tables.calls.find({ minute_usage_id: charge.id }))
        tables.calls.put({ ...call, ...bill });
      tables.meetingSummaries.change(charge.conference_call_id, { billing_account_invoice_id });
    }
  });
}

/** Minutes of one group at one price make one line. */
function add(lines: UsageLine[], charge: Charge, account_transaction_id: number) {
  const { grouped_billing_id, rate } = charge;
  let line = lines.find((one) => one.grouped_billing_id === grouped_billing_id && one.rate === rate);
  if (!line) {
    line = {
      account_transaction_id,
      billing_group: charge.billing_group!,
      grouped_billing_id: grouped_billing_id!,
      rate: rate!,
      quantity: 0,
      free_quantity: 0,
      amount: 0,
    };
    lines.push(line);
  }
  line.quantity += charge.chargeable_minutes;
  line.free_quantity += charge.free_minutes;
  // Minutes times rate, as everybody checks it, also where older charges were rounded one by one.
  line.amount = Math.round(costOf(line.quantity, line.rate));
}

function after(month: string): string {
  const date = new Date(`${month}-01T00:00:00Z`);
  date.setUTCMonth(date.getUTCMonth() + 1);
  return date.toISOString();
}
