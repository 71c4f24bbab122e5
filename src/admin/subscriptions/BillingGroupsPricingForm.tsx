/*
 * Edits the included minutes and the overage rate of each billing group and hands the result to
 * its owner, as it saves nothing itself. The terms at the start are kept apart from the edited
 * ones, and what is shown is the first with the second laid over them. The owner hears of the
 * starting terms once after mounting, then of both sets after each edit.
 */
import { useEffect, useState } from 'react';
import { groupText } from '@/billing/billing-groups';
import type { BillingGroupTerms } from '@/billing/products';
import { Field } from '@/ui/form/Field';
import { TextField } from '@/ui/form/TextField';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { Text } from '@/ui/text';
import type { GroupTerms } from './Subscription';

type Props = {
  billingGroups: readonly BillingGroupTerms[];
  currency: string;
  /** Gets the terms of all groups at the start and after each change, and apart those that were changed. */
  onChange: (terms: GroupTerms, changed: GroupTerms) => void;
};

/**
 * Missing or unreadable numbers become 0: a group 7 with free_usage "100" and no rate gives { "7":
 * { free_usage: 100, rate: 0 } }.
 */
const termsOf = (groups: readonly BillingGroupTerms[]): GroupTerms =>
  Object.fromEntries(
    groups.map(({ grouped_billing_id, free_usage, rate }) => [
      String(grouped_billing_id),
      { free_usage: Number(free_usage) || 0, rate: Number(rate) || 0 },
    ]),
  );

/** What a company's minutes by telephone cost, and how many are included: for each group of numbers. */
export function BillingGroupsPricingForm({ billingGroups, currency, onChange }: Props) {
  // Read once, on mounting. Other billingGroups later change the rows and the default notes, but
  // not these starting terms; a new set needs a remount.
  const [first] = useState(() => termsOf(billingGroups));
  const [changed, setChanged] = useState<GroupTerms>({});
  const terms: GroupTerms = { ...first, ...changed };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, with what it begins with
  useEffect(() => onChange(first, {}), []);
  const edit = (id: string, change: Partial<GroupTerms[string]>) => {
    // A changed entry is always whole. With 100 minutes at rate 2, a new rate of 3 puts {
    // free_usage: 100, rate: 3 } into the changed terms, untouched minutes included.
    const held = terms[id] ?? { free_usage: 0, rate: 0 };
    const next = { ...changed, [id]: { ...held, ...change } };
    setChanged(next);
    // Uses next, since the state set above is only visible in the next render. An emptied minutes
    // field reaches the owner as NaN.
    onChange({ ...first, ...next }, next);
  };
  return (
    <fieldset className="stack stack--wide minutes">
      <legend className="title">
        <Text id="billing_groups_form.title" />
      </legend>
      {billingGroups.map(({ grouped_billing_id, description, free_usage, rate }) => {
        const id = String(grouped_billing_id);
        const own = terms[id];
        return (
          <fieldset key={id} className="minutes__group">
            <legend className="strong">
              <Text id={groupText(description)} />
            </legend>
            <TextField
              type="number"
              min={0}
              label={<Text id="billing_groups_form.minutes_included" />}
              note={<Text id="billing_groups_form.default_minutes" values={{ minutes: free_usage }} />}
              // An emptied field stays empty until something is typed.
              value={Number.isNaN(own?.free_usage) ? '' : own?.free_usage}
              onChange={({ target }) => edit(id, { free_usage: Number.parseInt(target.value, 10) })}
            />
            <Field
              label={<Text id="billing_groups_form.overage_rate" />}
              note={
                <Text
                  id="billing_groups_form.default_rate"
                  values={{
                    rate: <CurrencyAmount value={Number(rate) || 0} code={currency} addedDecimalDigits={1} />,
                  }}
                />
              }
            >
              {(control) => (
                <CurrencyAmountInput
                  {...control}
                  value={own?.rate ?? 0}
                  code={currency}
                  addedDecimalDigits={1}
                  onChange={(next) => edit(id, { rate: next })}
                />
              )}
            </Field>
          </fieldset>
        );
      })}
    </fieldset>
  );
}
