/*
 * Lets an administrator pick an existing group of numbers for a product or name a new one, then
 * leads to the page where it is priced. Nothing is tied to the product here: the group's id only
 * travels in the next address, and the pricing page does the rest. A new group is created first,
 * because that address needs its id.
 */
import { useState } from 'react';
import { groupText } from '@/billing/billing-groups';
import { DialInBillingGroupActions, DialInBillingGroupsStore } from '@/billing/product-groups';
import type { CatalogProduct } from '@/billing/products';
import { RequestHelper } from '@/core/requests';
import { Field } from '@/ui/form/Field';
import { Radio } from '@/ui/form/Radio';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';
import { productAddress } from '../products/productAddress';
import { productGroupAddress } from './ProductDialInGroups';
import '../frame/console-form.css';

/** Which group of numbers a product gets: one that is there, or a new one. */
export function SelectBillingGroupPage({ product }: { product: CatalogProduct }) {
  const say = useMessage();
  const saving = useSaving();
  // Read once, when the page opens, so the list on offer stays the same while the form is in use.
  const [options] = useState(() => DialInBillingGroupsStore.getGroupOptionsForProduct(product.id));
  const [isNew, setNew] = useState(false);
  // Null means nothing chosen yet. It is compared with null and not tested for truth, so an id of
  // 0 would count as a choice.
  const [chosen, setChosen] = useState<number | null>(null);
  // Kept apart from the chosen group, so switching between the two radio buttons loses neither.
  const [name, setName] = useState('');
  // For id 12 the last part of the address becomes add/12, which the add route reads back as its
  // group.
  const goOn = (id: number) => RequestHelper.navigate(productGroupAddress(product.slug, `add/${id}`));
  // An existing group needs no request, so that branch moves on and returns undefined. A new one
  // moves on only if the answer carries data; the outcome is returned either way, so the form
  // learns of a failure and the page stays.
  const next = async () => {
    if (!isNew) {
      if (chosen !== null) goOn(chosen);
      return undefined;
    }
    // The one typed name serves as both name and description, without the spaces around it.
    const outcome = await DialInBillingGroupActions.create({ name: name.trim(), description: name.trim() });
    if (outcome.data) goOn(outcome.data.id);
    return outcome;
  };
  return (
    <div className="console-form">
      <PageHead title={<Text id="select_group.title" />} />
      <SavingForm
        saving={saving}
        saveText="buttons.next"
        canSave={isNew || chosen !== null}
        onSave={next}
        back={() => RequestHelper.navigate(productAddress(product.slug))}
      >
        <Radio name="kind" checked={!isNew} onChange={() => setNew(false)}>
          <Text id="select_group.choose_existing" />
        </Radio>
        <Radio name="kind" checked={isNew} onChange={() => setNew(true)}>
          <Text id="select_group.create_new" />
        </Radio>
        {isNew ? (
          <TextField
            id="name"
            name="name"
            label={<Text id="select_group.group_name" />}
            autoComplete="off"
            maxLength={100}
            value={name}
            onChange={({ target }) => setName(target.value)}
          />
        ) : (
          <Field id="group" label={<Text id="select_group.select_group" />}>
            {(control) => (
              <Select
                {...control}
                options={options.map(({ value, label }) => ({ value, label: say(groupText(label)) }))}
                value={chosen}
                onChange={(option) => option && setChosen(option.value)}
              />
            )}
          </Field>
        )}
      </SavingForm>
    </div>
  );
}
