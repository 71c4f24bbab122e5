/*
 * Edits the rate and the free minutes of one group without keeping any state. Each change hands
 * the parent a whole new `GroupPrice`, with the other field copied from `value`, so the parent
 * must pass the result back in for it to show.
 */
import { groupText } from '@/billing/billing-groups';
import type { ProductBillingGroup } from '@/billing/product-groups';
import type { CatalogProduct } from '@/billing/products';
import { Field } from '@/ui/form/Field';
import { TextField } from '@/ui/form/TextField';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { Text, useMessage } from '@/ui/text';

/** What can be changed. Minutes that are no number stay one that isn't. */
export type GroupPrice = Pick<ProductBillingGroup, 'rate' | 'free_usage'>;

type Props = {
  product: CatalogProduct;
  /**
   * A key, which `groupText` turns into the id of a message.
   */
  group: string;
  value: GroupPrice;
  onChange: (value: GroupPrice) => void;
};

/** What a minute costs, and how many come with the product. */
export function ProductBillingGroupForm({ product, group, value, onChange }: Props) {
  const say = useMessage();
  // Emptying the minutes makes `valueAsNumber` NaN, which goes to the parent as it is and comes
  // back as an empty field. Whoever saves the value must therefore expect NaN.
  return (
    <>
      <p>
        <Text id="product_billing_group_form.product" /> <b>{product.display_name}</b>
      </p>
      <p>
        <Text id="product_billing_group_form.group" /> <b>{say(groupText(group))}</b>
      </p>
      <Field id="rate" label={<Text id="product_billing_group_form.rate" />}>
        {({ 'aria-labelledby': _, ...control }) => (
          <CurrencyAmountInput
            {...control}
            code={product.currency}
            addedDecimalDigits={1}
            value={value.rate}
            onChange={(rate) => onChange({ ...value, rate })}
          />
        )}
      </Field>
      <TextField
        id="free_usage"
        name="free_usage"
        type="number"
        min={0}
        label={<Text id="product_billing_group_form.minutes" />}
        value={Number.isNaN(value.free_usage) ? '' : value.free_usage}
        onChange={({ target }) => onChange({ ...value, free_usage: target.valueAsNumber })}
      />
    </>
  );
}
