/*
 * Edits the billing address and the additional invoice contacts, for a company or for the
 * reseller's own site. The two exported components work out the owner, the stored contacts and how
 * contacts are saved; BillingAddressForm does the rest for both. It requests the address first and
 * shows the fields only after a good answer, reading the record from the store. Address and
 * contacts are separate forms with separate saving, so one can be saved without the other.
 */
import { useEffect, useMemo, useState } from 'react';
import { type BillingAddress, BillingAddressActions, BillingAddressStore } from '@/billing/accounts';
import { useStore } from '@/core/dispatcher';
import { changesIn } from '@/core/records';
import type { Failure } from '@/core/requests';
import { OrganizationsActions, OrganizationsStore } from '@/session/organization';
import { Site, SiteActions } from '@/session/site';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { useEditedRecord } from '@/ui/form/useEditedRecord';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { getCountries } from '@/ui/select/getCountries';
import { Select } from '@/ui/select/Select';
import { Text, useIntl } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';
import { getRegionOptions } from './regions';
import '../frame/console-form.css';
import './billing.css';

/**
 * Says whose address it is. The forms set one of the two ids and leave the other null.
 */
type Owner = Pick<BillingAddress, 'organization_id' | 'site_domain_id'>;
type Values = Omit<BillingAddress, 'id' | keyof Owner>;
/**
 * What the fields start from when the owner has no address yet.
 */
const EMPTY: Values = { name: '', tax_numbers: '', address: '', city: '', zip: '', country: '', state: '' };

/**
 * Turns stored contacts into the text of the input: a list of x and y becomes "x, y", a plain
 * string stays as it is, and null or undefined becomes empty.
 */
const listed = (contacts: unknown) =>
  Array.isArray(contacts) ? contacts.join(', ') : String(contacts ?? '');
/**
 * The way back from text to list. Spaces around an entry and empty entries drop out, so " x, ,y "
 * gives x and y.
 */
const listOf = (text: string) =>
  text
    .split(',')
    .map((contact) => contact.trim())
    .filter(Boolean);

/** What stands on the invoices of the company in view, and who gets them besides its administrators. */
export function CompanyBillingAddress() {
  // Also serves as the key of the form below: another company in view mounts a new form, so
  // nothing typed for one company carries over to the next.
  const id = useCompanyInView()?.id;
  const contacts = useStore(OrganizationsStore, () =>
    listed(id === undefined ? '' : OrganizationsStore.find(id)?.billing_contacts),
  );
  // The missing id becomes null because the address lookup compares strictly with null. The known
  // contacts are taken from the stored text, not from what was typed.
  return (
    <BillingAddressForm
      key={id}
      owner={{ organization_id: id ?? null, site_domain_id: null }}
      contacts={contacts}
      saveContacts={(billing_contacts) =>
        OrganizationsActions.update(id ?? '', { billing_contacts, known_billing_contacts: listOf(contacts) })
      }
    />
  );
}

/** The same for the reseller's own site. */
export function ResellerBillingAddress() {
  const id = useStore(Site, () => Site.get('id') ?? null);
  // Used twice: as the text the input starts from, and as the contacts known before the change.
  const contacts = useStore(Site, () => listed(Site.getInfo('billing_contacts')));
  return (
    <BillingAddressForm
      owner={{ organization_id: null, site_domain_id: id }}
      contacts={contacts}
      saveContacts={(text) =>
        SiteActions.setInfo(id ?? '', {
          billing_contacts: listOf(text),
          known_billing_contacts: listOf(contacts),
        })
      }
    />
  );
}

type Props = {
  /**
   * A new object on each render of the parent, which is why the form works with the two ids in it.
   */
  owner: Owner;
  contacts: string;
  /** Sends along who stood there before: what other people change meanwhile stays. */
  saveContacts: (
    contacts: string,
  ) => ReturnType<typeof SiteActions.setInfo | typeof OrganizationsActions.update>;
};

function BillingAddressForm({ owner, contacts, saveContacts }: Props) {
  // Taken apart so that the effect below can depend on plain values. Depending on the object would
  // send a new request whenever the parent renders.
  const { organization_id, site_domain_id } = owner;
  // The reseller may send companies' invoices to their administrators alone.
  const hasReaders = useStore(
    Site,
    () => organization_id === null || Site.get('billing_contact_invoicing') !== false,
  );
  // Both ids have to match, null included: a company's address is the one with its organization_id
  // and a null site_domain_id.
  const held = useStore(BillingAddressStore, () =>
    BillingAddressStore.all().find(
      (one) => one.organization_id === organization_id && one.site_domain_id === site_domain_id,
    ),
  );
  // Has three states: undefined while waiting, an object without error after success, and one with
  // an error after a failure. The rendering below shows one of loading, retry or the fields
  // accordingly.
  const [answer, setAnswer] = useState<{ error?: Failure | undefined }>();
  // Counting up runs the effect again, which is how a retry is made with unchanged ids.
  const [turn, setTurn] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the turn asks again
  useEffect(() => {
    // Brings the loading state back before each request, so a former error doesn't stay visible
    // during a retry.
    setAnswer(undefined);
    // Asks by one id only: the company's if there is one, else the site's.
    const whose = organization_id === null ? { site_domain_id } : { organization_id };
    // Belongs to this run of the effect. When the owner or the turn changes, or the form goes
    // away, the cleanup sets it to false and a late answer is ignored instead of overwriting the
    // newer one.
    let isWanted = true;
    void BillingAddressActions.index(whose).then(({ error }) => isWanted && setAnswer({ error }));
    return () => {
      isWanted = false;
    };
  }, [organization_id, site_domain_id, turn]);

  // Address is mounted only once the answer is there, so a held record is already available when
  // its fields start. The contacts don't depend on that request and show while it runs or after it
  // fails.
  return (
    <div className="console-form stack stack--wide">
      <PageHead title={<Text id="billing.header" />} />
      <section className="stack">
        <h2 className="title">
          <Text id="billing.subheader.billing_address" />
        </h2>
        <p className="quiet">
          <Text id="billing.invoice_title" />
        </p>
        {!answer && <Loading />}
        {answer?.error && <FetchFailed onRetry={() => setTurn(turn + 1)} />}
        {answer && !answer.error && <Address held={held} owner={owner} />}
      </section>
      {hasReaders && <Contacts stored={contacts} onSave={saveContacts} />}
    </div>
  );
}

/**
 * Without a held record saving creates one; with one it updates it. Which of the two applies
 * follows the store, through the held value passed down.
 */
function Address({ held, owner }: { held: BillingAddress | undefined; owner: Owner }) {
  const saving = useSaving('billing.success');
  const { locale } = useIntl();
  const countries = useMemo(() => getCountries(locale), [locale]);
  const [values, set] = useEditedRecord<Values>(held ?? EMPTY);
  // An empty list means the country has no regions to choose from, and the field is left out.
  const regions = getRegionOptions(values.country);
  const save = () => {
    // Picks the seven address fields by name, because a held record also carries its id and its
    // owner's ids, which must not count as typed values.
    const { name, tax_numbers, address, city, zip, country, state } = values;
    const lines = { name, tax_numbers, address, city, zip, country, state };
    // Unchanged values aren't sent: another administrator may have changed them since.
    return held
      ? BillingAddressActions.update(held.id, {
          id: held.id,
          ...changesIn<Partial<Values>>(held, lines),
          ...owner,
        })
      : BillingAddressActions.create({ ...lines, ...owner });
  };
  // Common props of the text fields. The name serves as the id, as the key of the value and as the
  // key of the change, so a field can't write into another. Without a given autoComplete, as for
  // tax_numbers, it is off.
  const text = (name: keyof Values, autoComplete?: string) => ({
    id: name,
    className: 'fs-exclude',
    value: values[name],
    autoComplete: autoComplete ?? 'off',
    onChange: ({ target }: { target: { value: string } }) => set({ [name]: target.value }),
  });
  // Choosing a country empties the state in the same change, since a region of the former country
  // wouldn't fit: from US with NY to CA leaves CA with no state until one is chosen. The label
  // says province for CA and state for other countries that have regions.
  return (
    <SavingForm saving={saving} onSave={save}>
      <TextField {...text('name', 'billing organization')} label={<Text id="billing.name" />} />
      <TextField {...text('tax_numbers')} label={<Text id="billing.tax_numbers" />} />
      <TextField
        {...text('address', 'billing street-address')}
        label={<Text id="billing_address.address.placeholder" />}
      />
      <TextField
        {...text('city', 'billing address-level2')}
        label={<Text id="billing_address.city.placeholder" />}
      />
      <TextField
        {...text('zip', 'billing postal-code')}
        label={<Text id="billing_address.postal_code.placeholder" />}
      />
      <Field id="country" label={<Text id="billing_address.country.placeholder" />}>
        {(control) => (
          <Select
            {...control}
            isRequired
            autoComplete="billing country"
            options={countries}
            value={values.country}
            onChange={(option) => option && set({ country: option.value, state: '' })}
          />
        )}
      </Field>
      {regions.length > 0 && (
        <Field
          id="state"
          label={
            <Text
              id={
                values.country === 'CA'
                  ? 'billing_address.province.placeholder'
                  : 'billing_address.state.placeholder'
              }
            />
          }
        >
          {(control) => (
            <Select
              {...control}
              isRequired
              autoComplete="billing address-level1"
              options={regions}
              value={values.state}
              onChange={(option) => option && set({ state: option.value })}
            />
          )}
        </Field>
      )}
    </SavingForm>
  );
}

/**
 * Has its own saving state, so its progress and result stay apart from those of the address.
 */
function Contacts({ stored, onSave }: { stored: string; onSave: Props['saveContacts'] }) {
  const saving = useSaving('billing.success');
  // Holds the text as typed. It is split into a list only on saving, if at all, so commas and
  // spaces can be typed freely.
  const [typed, setTyped] = useEdited(stored);
  return (
    <section className="stack money-part">
      <h2 className="title">
        <Text id="billing.subheader.additional_billing_contacts" />
      </h2>
      <p className="quiet">
        <Text id="billing.additional_billing_contacts.title" />
      </p>
      <SavingForm saving={saving} onSave={() => onSave(typed)}>
        <TextField
          id="email"
          className="fs-exclude"
          label={<Text id="billing.billing_contacts" />}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
          autoComplete="off"
          spellCheck={false}
        />
      </SavingForm>
    </section>
  );
}
