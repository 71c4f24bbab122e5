/*
 * Edits a product's price and the address its subscribers go on to, and saves both in one
 * ProductActions.update call. Both inputs start from the product and live in local state until the
 * form is saved. The save compares that state with the product as it is then, and sends the id
 * with just the fields that differ.
 */
import { type HeldProduct, ProductActions } from '@/billing/products';
import { Card } from '@/ui/card/Card';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { Text } from '@/ui/text';
import '../frame/console-form.css';

/** What a product costs, and where people go on when they have subscribed to it. */
export function ProductGeneralForm({ product }: { product: HeldProduct }) {
  const { id, currency } = product;
  const saving = useSaving('reseller.general.update_success');
  // A missing address becomes an empty string here and again in the comparison on saving, so an
  // untouched field isn't taken for a change. The comparison uses the text as typed; the trim
  // applies to what is sent.
  const [address, setAddress] = useEdited(product.post_subscribe_url ?? '');
  // Compared before it is rounded: with 3600 stored, 3600.4 counts as a change and is sent as
  // 3600.
  const [amount, setAmount] = useEdited(product.billing_amount);
  return (
    <Card className="console-form" title={<Text id="reseller.general.title" />}>
      <SavingForm
        saving={saving}
        onSave={() =>
          ProductActions.update({
            id,
            ...(address !== (product.post_subscribe_url ?? '') && { post_subscribe_url: address.trim() }),
            ...(amount !== product.billing_amount && { billing_amount: Math.round(amount) }),
          })
        }
      >
        <Field
          id="billing_amount"
          label={<Text id="reseller.general.price" />}
          note={<Text id="reseller.general.price.note" />}
        >
          {(control) => (
            <CurrencyAmountInput {...control} value={amount} code={currency} onChange={setAmount} />
          )}
        </Field>
        <TextField
          id="url"
          label={<Text id="reseller.general.post_subscribe_url" />}
          value={address}
          onChange={({ target }) => setAddress(target.value)}
          autoComplete="off"
        />
      </SavingForm>
    </Card>
  );
}
