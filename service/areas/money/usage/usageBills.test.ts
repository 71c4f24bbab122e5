/*
 * Checks that the invoice lines of `usageBills` multiply out, using charges that `usageOf` makes
 * from an invented year of calls. `yearOfCalls` keeps each meeting's free minutes in a map that
 * `left` reads for the next one, so the meetings have to be made one after another. The first test
 * compares each line with its charges in whole tenths, the second uses charges whose costs were
 * rounded singly.
 */
import { expect, test } from 'vitest';
import type { Account } from '../../people/accounts/Account';
import type { Charge } from './Usage';
import { usageBills } from './usageBills';
import { type Attended, usageOf } from './usageOf';
import type { UsageRate } from './usageRates';

/** The same numbers for the same seed: whoever sees a failure can see it again. */
function dice(seed: number) {
  let state = seed;
  return (below: number) => {
    // `Math.imul` and `>>> 0` keep the state a whole number from 0 to 2^32 - 1, so the division
    // below stays under 1 and `roll(4)` gives 0, 1, 2 or 3.
    state = (Math.imul(state, 1_103_515_245) + 12_345) >>> 0;
    return Math.floor((state / 2 ** 32) * below);
  };
}

const host = { id: 1, organization_id: 1, person: { name: 'Hanna', email: 'h@a.example' } } as Account;
const START = Date.UTC(2026, 0, 1);

/** A year of calls by telephone, with rates and included minutes of any kind; each month and group has its line. */
function yearOfCalls(seed: number, many: number) {
  const roll = dice(seed);
  const rates = [1, 2, 3].map(
    (group): UsageRate => ({
      grouped_billing_id: group,
      name: `group ${group}`,
      rate: roll(300) / 10,
      free_usage: roll(3) * 250,
    }),
  );
  const used = new Map<string, number>();
  const charges: Charge[] = [];
  let id = 0;
  for (let place = 0; place < many; place++) {
    const start = START + roll(365 * 24 * 60) * 60_000;
    const month = new Date(start).toISOString().slice(0, 7);
    const attended = Array.from({ length: 1 + roll(4) }, (_, participant_id): Attended => {
      const end = start + 1000 + roll(3600) * 1000;
      const [start_time, end_time] = [start, end].map((time) => new Date(time).toISOString());
      return {
        participant_id,
        name: '',
        start_time: start_time!,
        end_time: end_time!,
        grouped_billing_id: 1 + roll(3),
      };
    });
    const usage = usageOf(
      { id: place, subject: '', access_code: '', reference_number: null, department: '', host, attended },
      {
        currency: 'usd',
        rates,
        left: ({ grouped_billing_id, free_usage }) =>
          free_usage - (used.get(`${month} ${grouped_billing_id}`) ?? 0),
      },
      () => ++id,
    )!;
    for (const charge of usage.charges) {
      const key = `${month} ${charge.grouped_billing_id}`;
      used.set(key, (used.get(key) ?? 0) + charge.free_minutes);
      // A charge of March in group 2 gets invoice 3 and transaction 32, as if its month had been
      // billed already.
      const number = Number(charge.month.slice(5));
      charges.push({
        ...charge,
        billing_account_invoice_id: number,
        account_transaction_id: number * 10 + charge.grouped_billing_id!,
      });
    }
  }
  return charges;
}

test('each line of a bill is its minutes times its rate, however many calls stand behind it', () => {
  for (let seed = 1; seed <= 20; seed++) {
    const charges = yearOfCalls(seed, 400);
    for (const { lines } of usageBills(charges))
      for (const { account_transaction_id, quantity, rate, amount } of lines) {
        const own = charges.filter((charge) => charge.account_transaction_id === account_transaction_id);
        // Summing whole tenths keeps floating-point errors out. Three minutes at 1.5 cost 4.5,
        // which is 45 tenths, and the amount is then floor(50 / 10) = 5.
        const tenths = own.reduce((sum, { cost }) => sum + Math.round(cost! * 10), 0);
        expect(tenths, `seed ${seed}`).toBe(quantity * Math.round(rate * 10));
        expect(amount, `seed ${seed}`).toBe(Math.floor((tenths + 5) / 10));
      }
  }
});

test('charges that were rounded one by one make a line that multiplies, too', () => {
  const like = yearOfCalls(1, 1)[0]!;
  const old = { ...like, chargeable_minutes: 1, free_minutes: 0, rate: 0.5, cost: 1 };
  // Adding up the costs would give 10,000. The line has to come from its minutes instead: 10,000
  // times 0.5 is 5000.
  const [bill] = usageBills(Array.from({ length: 10_000 }, (_, id) => ({ ...old, id })));
  expect(bill!.lines).toMatchObject([{ quantity: 10_000, rate: 0.5, amount: 5000 }]);
});
