/*
 * Draws the fields of a dial-in number, new or existing, without keeping any of their values: each
 * shows what is in the draft and reports a change as a partial draft through onChange. Which
 * fields and choices appear depends on owner and company. A number with an owner gets a billing
 * amount; one without gets a choice of products, and that only when seen from the whole site. Some
 * fields bear on others: products decide the billing groups, and the number type can fix the
 * status.
 */
import { groupText } from '@/billing/billing-groups';
import { ProductBillingGroupsStore } from '@/billing/product-groups';
import { ProductsStore } from '@/billing/products';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { DialInNumber } from '@/dial-in-numbers';
import type { MessageId } from '@/locales';
import { Field } from '@/ui/form/Field';
import { TextField } from '@/ui/form/TextField';
import { CurrencyAmountInput } from '@/ui/money/CurrencyAmountInput';
import { CreatableSelect } from '@/ui/select/CreatableSelect';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';
import { useCodedCountries } from '../frame/useCodedCountries';
import { useCompanyCurrency } from '../users/companySubscriptions';
import { NUMBER_TYPES } from './DialInNumbersTable';
import { CarriersStore, DialInLocaleStore, dialInOptionList } from './dialInLists';
import { isAlwaysHidden, type NumberDraft } from './NumberDraft';
import '../frame/console-form.css';

type Props = {
  draft: NumberDraft;
  /**
   * Takes just the fields that changed. Some changes carry two fields that must move together, so
   * the caller has to merge the whole object into the draft.
   */
  onChange: (changes: Partial<NumberDraft>) => void;
  /** The number that is changed; a new one has none. */
  held?: DialInNumber | undefined;
  /** The company that it belongs to. */
  owner: number | undefined;
  /** Seen from one company, or from the whole site. */
  company: number | undefined;
};

/**
 * The order here is the order in the status menu. INACTIVE isn't offered in every case; see the
 * filter below.
 */
const STATUSES = ['VISIBLE', 'HIDDEN', 'INACTIVE'] as const;

/** Everything that the reseller's administrators set of a dial-in number. */
export function DialInNumberForm({ draft, onChange, held, owner, company }: Props) {
  const say = useMessage();
  // The flag decides only whether the type field is drawn. The status field is locked by the
  // draft's own number_type, whether or not that field can be seen.
  const hasTypes = useStore(Features, () => Features.enabled('FEATURE_FLAG_CALL_ME'));
  const [locales, carriers] = [DialInLocaleStore.all(), CarriersStore.all()];
  const currency = useCompanyCurrency();
  // Belonging to a company is a matter of owner, not of company, which tells from where the number
  // is seen. A number without an owner can be seen from a company too.
  const isOwn = owner !== undefined;
  // One list serves both the number's own country and the countries for dialling out.
  const countries = useCodedCountries();
  // An owned number takes the groups for its owner's custom numbers, any other those of the
  // products in the draft. Since the second list depends on the products, choosing products also
  // sets grouped_billing_id to null, so that no group of the former products stays chosen.
  const groups = isOwn
    ? ProductBillingGroupsStore.getSelectOptionsForOrganizationCustomNumbers(owner)
    : ProductBillingGroupsStore.getSelectOptionsForProducts(draft.product_ids);
  // INACTIVE drops out in one case: a number without an owner, seen from one company. With owner
  // undefined and company 7 there remain VISIBLE and HIDDEN; with owner 7, or with company
  // undefined, all three are offered.
  const statuses = STATUSES.filter((status) => status !== 'INACTIVE' || isOwn || company === undefined);

  // Builds the carrier and the locale field, where a value outside the known list may be typed.
  // The draft's value is added to the options so that a new one can be shown as chosen, and the
  // Set keeps it from appearing twice: known a and b with draft c give a, b, c, with draft b just
  // a, b. Only the carrier can be cleared, which sets it to null. It is called as a function: as a
  // component defined in here it would be a new type on each render, and React would remount the
  // input while somebody types.
  const created = (
    name: 'carrier' | 'locale',
    texts: { label: MessageId; note: MessageId; placeholder: MessageId },
    known: readonly string[],
  ) => (
    <Field id={name} label={<Text id={texts.label} />} note={<Text id={texts.note} />}>
      {(control) => (
        <CreatableSelect
          {...control}
          options={dialInOptionList([...new Set([...known, ...(draft[name] ? [draft[name]] : [])])])}
          value={draft[name]}
          isClearable={name === 'carrier'}
          placeholder={say(texts.placeholder)}
          onChange={(option) => onChange({ [name]: option?.value ?? null })}
        />
      )}
    </Field>
  );
  // The phone number can be typed only for a new number; an existing one shows it disabled.
  // Country and status ignore an empty choice, so once set they can't be emptied here. The billing
  // amount takes aria-labelledby out of the field's control props before passing on the rest.
  return (
    <>
      <Field id="country_code" label={<Text id="dialin_numbers.country" />}>
        {(control) => (
          <Select
            {...control}
            options={countries}
            value={draft.country_code}
            placeholder={say('dialin_form.country_placeholder')}
            onChange={(option) => option && onChange({ country_code: option.value })}
          />
        )}
      </Field>
      <TextField
        id="phone_number"
        name="phone_number"
        type="tel"
        className="fs-exclude"
        label={<Text id="dialin_form.number" />}
        note={held ? undefined : <Text id="dialin_form.number_description" />}
        placeholder={say('dialin_form.number_placeholder')}
        autoComplete="off"
        disabled={held !== undefined}
        value={draft.phone_number}
        onChange={({ target }) => onChange({ phone_number: target.value })}
      />
      <Field
        id="dialout_country_codes"
        label={<Text id="dialin_form.dialout_country_codes" />}
        note={<Text id="dialin_form.dialout_country_codes_description" />}
      >
        {(control) => (
          <Select
            {...control}
            isMulti
            options={countries}
            value={draft.dialout_country_codes}
            isClearable={false}
            onChange={(chosen) => onChange({ dialout_country_codes: chosen.map(({ value }) => value) })}
          />
        )}
      </Field>
      <TextField
        id="location"
        name="location"
        label={<Text id="dialin_form.location" />}
        note={<Text id="dialin_form.location_description" />}
        placeholder={say('dialin_form.location_placeholder')}
        autoComplete="off"
        value={draft.location}
        onChange={({ target }) => onChange({ location: target.value })}
      />
      {created(
        'carrier',
        {
          label: 'dialin_form.carrier',
          note: 'dialin_form.carrier_description',
          placeholder: 'dialin_form.carrier_placeholder',
        },
        carriers,
      )}
      {created(
        'locale',
        {
          label: 'dialin_form.locale',
          note: 'dialin_form.locale_description',
          placeholder: 'dialin_form.locale_placeholder',
        },
        locales,
      )}
      <hr />
      {hasTypes && (
        <Field
          id="number_type"
          label={<Text id="dialin_form.number_type" />}
          note={<Text id="dialin_form.number_type_description" />}
        >
          {(control) => (
            <Select
              {...control}
              options={Object.entries(NUMBER_TYPES).map(([value, text]) => ({ value, label: say(text) }))}
              value={draft.number_type}
              onChange={(option) => {
                // The options come from Object.entries, whose keys are strings, while the draft
                // holds a number: "2" becomes 2. Without an option the type is 0.
                const number_type = Number(option?.value ?? 0);
                // An always hidden type sets the status in the same change, because the status
                // field is disabled from then on and nobody could correct it. For other types the
                // spread of false adds nothing, so the change leaves out status, and a HIDDEN set
                // earlier isn't turned back.
                onChange({ number_type, ...(isAlwaysHidden(number_type) && { status: 'HIDDEN' }) });
              }}
            />
          )}
        </Field>
      )}
      <TextField
        id="billing_code"
        name="billing_code"
        label={<Text id="dialin_form.billing_code" />}
        autoComplete="off"
        value={draft.billing_code}
        onChange={({ target }) => onChange({ billing_code: target.value })}
      />
      {isOwn ? (
        <Field
          id="billing_amount"
          label={<Text id="dialin_form.billing_amount" />}
          note={<Text id="dialin_form.billing_amount_description" />}
        >
          {({ 'aria-labelledby': _, ...control }) => (
            <CurrencyAmountInput
              {...control}
              code={currency}
              value={draft.billing_amount}
              onChange={(billing_amount) => onChange({ billing_amount })}
            />
          )}
        </Field>
      ) : (
        company === undefined && (
          <Field id="product_ids" label={<Text id="dialin_form.product" />}>
            {(control) => (
              <Select
                {...control}
                isMulti
                options={ProductsStore.getSelectOptions()}
                value={draft.product_ids}
                onChange={(chosen) =>
                  onChange({ product_ids: chosen.map(({ value }) => value), grouped_billing_id: null })
                }
              />
            )}
          </Field>
        )
      )}
      <Field
        id="grouped_billing_id"
        label={<Text id="dialin_form.group" />}
        note={<Text id="dialin_form.group_description" />}
      >
        {(control) => (
          <Select
            {...control}
            options={groups.map(({ value, label }) => ({ value, label: say(groupText(label)) }))}
            value={draft.grouped_billing_id}
            isClearable
            onChange={(option) => onChange({ grouped_billing_id: option?.value ?? null })}
          />
        )}
      </Field>
      <Field id="status" label={<Text id="dialin_form.status" />}>
        {(control) => (
          <Select
            {...control}
            options={statuses.map((status) => ({
              value: status,
              label: say(`dialin_numbers.status.${status}`),
            }))}
            value={draft.status}
            isDisabled={isAlwaysHidden(draft.number_type)}
            onChange={(option) => option && onChange({ status: option.value })}
          />
        )}
      </Field>
    </>
  );
}
