/*
 * Shows the form for a new card and hands what was typed to `CreditCardActions.replace`. The card
 * fields and the postal code are uncontrolled inputs that `send` takes from the submitted form
 * data, while the country is React state because it is picked in a controlled select. `send`
 * either returns an error with a message id or the result of the replacement, and `SavingForm`
 * receives it together with the `saving` state. The parent learns the end through `onDone`.
 */
import { useMemo, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { getCountries } from '@/ui/select/getCountries';
import { Select } from '@/ui/select/Select';
import { Text, useIntl, useMessage } from '@/ui/text';
import { CreditCardActions } from '../accounts/CreditCards';
import './cards.css';

/**
 * `onDone` gets true after a save and false when the person goes back without one.
 * `organizationId` is passed on as it is, undefined included.
 */
type Props = { organizationId?: number | undefined; onDone: (isSaved: boolean) => void };

/** Another card. What stands on it is read when it is sent, goes to the card company, and is nowhere else. */
export function CreditCardForm({ organizationId, onDone }: Props) {
  const say = useMessage();
  const saving = useSaving();
  const brand = useStore(Site, () => Site.get('display_name') ?? '');
  const { locale } = useIntl();
  // The list depends on the language alone, so it is built again when the locale changes and not
  // at each keystroke or selection.
  const countries = useMemo(() => getCountries(locale), [locale]);
  // The account's country is only the starting value: it is read on the first render, and later
  // changes to the account don't overwrite what was picked. An account without a country starts
  // with '', which `send` refuses.
  const [country, setCountry] = useState(() => Account.getCountryCode()?.toUpperCase() ?? '');

  const send = async (entries: FormData) => {
    // A field that is absent from the form data gives null, which becomes '' here, and surrounding
    // blanks go: ' 12 ' is sent as '12'. A field with nothing but blanks thus counts as empty in
    // the checks below.
    const text = (name: string) => String(entries.get(name) ?? '').trim();
    const typed = {
      number: text('number'),
      expires: text('expires'),
      security_code: text('security_code'),
    };
    // The order decides the message. With all three fields empty the card as a whole is missing;
    // with only an expiry date typed, this check passes and the next one asks for the number. A
    // missing expiry date or security code isn't caught here once there is a number.
    if (!Object.values(typed).some(Boolean)) return { error: 'credit_card.error.missing_card' };
    if (!typed.number) return { error: 'credit_card.error.missing_card_number' };
    if (!country) return { error: 'credit_card.error.missing_country' };
    // The country comes from state, not from `entries`. The postal code may be empty and then goes
    // along as ''.
    return CreditCardActions.replace(typed, { country, zip: text('zip') }, organizationId);
  };
  // Shared by the three card inputs. `as const` keeps `inputMode` the literal 'numeric'; as a
  // plain string it wouldn't fit the input's type.
  const common = { className: 'fs-exclude', spellCheck: false, inputMode: 'numeric' } as const;
  return (
    <SavingForm
      saving={saving}
      onSave={send}
      onSaved={() => onDone(true)}
      back={() => onDone(false)}
      backText="buttons.cancel"
    >
      <Field
        id="number"
        label={<Text id="credit_card.form.card" />}
        note={<Text id="credit_card.form.note" values={{ brand }} />}
      >
        {({ 'aria-labelledby': _, ...control }) => (
          <div className="plastic">
            <input
              {...control}
              {...common}
              name="number"
              autoComplete="cc-number"
              aria-label={say('credit_card.form.number')}
              placeholder={say('credit_card.form.number')}
            />
            <input
              {...common}
              id="expires"
              name="expires"
              autoComplete="cc-exp"
              aria-label={say('credit_card.form.expires')}
              placeholder={say('credit_card.form.expires_placeholder')}
            />
            <input
              {...common}
              id="security_code"
              name="security_code"
              autoComplete="cc-csc"
              aria-label={say('credit_card.form.security_code')}
              placeholder={say('credit_card.form.security_code_placeholder')}
            />
          </div>
        )}
      </Field>
      <Field label={<Text id="credit_card.form.country" />}>
        {(control) => (
          <Select
            {...control}
            options={countries}
            autoComplete="billing country"
            value={country}
            onChange={(option) => setCountry(option?.value ?? '')}
          />
        )}
      </Field>
      <TextField
        id="zip"
        name="zip"
        label={<Text id="credit_card.form.zip" />}
        className="fs-exclude"
        autoComplete="billing postal-code"
      />
      <p className="small quiet">
        <Text id="credit_card.SCA.mandate" values={{ brand }} />
      </p>
    </SavingForm>
  );
}
