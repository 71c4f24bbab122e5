/*
 * Loads the account's phone number into a slice when the page opens and shows a form for it once
 * the slice is loaded. The form creates, updates or deletes the one record through the same slice,
 * depending on whether a record exists. On leaving the page the slice is cleared.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { Toggle } from '@/ui/form/Toggle';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Loading } from '@/ui/loading/Loading';
import { Text, useIntl } from '@/ui/text';
import { DIALING_CODE_COUNTRIES } from './dialingCodeCountries';
import { phoneNumbers } from './phoneNumbers';

/**
 * Stands outside the components because both the first fetch and the retry button use it. The
 * outcome is read from the slice, not from the promise.
 */
const load = () => void sliceStore.dispatch(phoneNumbers.fetch());

/**
 * Mounted only after the slice is loaded, so a missing `record` means that no number is stored,
 * not that it is still on its way.
 */
function NumberForm({ hasSms }: { hasSms: boolean }) {
  const saving = useSaving('settings.phone_number.save_success');
  const record = useShallowEqualSelector(phoneNumbers.getLast());
  // Without a record the fields start empty and SMS off. The empty country matches the disabled
  // first option, which serves as a prompt that can't be chosen again.
  const [typed, setTyped] = useEdited(record?.national_number ?? '');
  const [country_code, setCountry] = useEdited(record?.country_code ?? '');
  const [receive_sms, setSms] = useEdited(record?.receive_sms ?? false);

  // Whatever isn't a digit is dropped before comparing and sending: "(030) 123-45" becomes
  // "03012345". Respacing a number is therefore no change, and text without digits becomes '',
  // which the slice's validation refuses as blank.
  const save = () => {
    const number = { country_code, national_number: typed.replace(/\D/g, '') };
    if (!record) return sliceStore.dispatch(phoneNumbers.create({ ...number, receive_sms }));
    // what is as it was isn't sent: another window may have changed it since
    const isSame = country_code === record.country_code && number.national_number === record.national_number;
    // Spreading false adds nothing. Country and number go together if either differs, because
    // validation checks both as soon as `country_code` is present. If just the SMS toggle was
    // flipped, the changes are `{ receive_sms: true }` and that check is skipped.
    const changes = { ...(!isSame && number), ...(receive_sms !== record.receive_sms && { receive_sms }) };
    return sliceStore.dispatch(phoneNumbers.update({ id: record.id, ...changes }));
  };
  // Goes through the same `saving` as the form, with a success message of its own. The button is
  // gone while `isSaving` holds, so a removal can't be started during a save.
  const remove = (id: number) =>
    void saving.save(
      () => sliceStore.dispatch(phoneNumbers.delete({ id })),
      'settings.phone_number.remove_success',
    );
  const { locale } = useIntl();
  // Country names in the user's language come from the browser by region code. For English locales
  // the names in DIALING_CODE_COUNTRIES are shown instead.
  const names = new Intl.DisplayNames([locale], { type: 'region' });
  return (
    <SavingForm
      saving={saving}
      onSave={save}
      saveText={record ? 'buttons.update' : 'buttons.save'}
      actions={
        record &&
        !saving.isSaving && (
          <Button id="remove-button" look="tertiary" onClick={() => remove(record.id)}>
            <Text id="buttons.remove" />
          </Button>
        )
      }
    >
      <div className="pair">
        <Field id="phone-country" label={<Text id="phone_join_modal.body.country" />}>
          {(control) => (
            <NativeSelect
              {...control}
              className="fs-exclude"
              autoFocus={Platform.isAutoFocusAllowed()}
              autoComplete="tel-country-code"
              value={country_code}
              onChange={({ target }) => setCountry(target.value)}
            >
              <option value="" disabled>
                <Text id="phone_join_modal.body.country" />
              </option>
              {DIALING_CODE_COUNTRIES.map(({ name, code, dialing_code }) => (
                <option key={code} value={code}>
                  {`${locale.startsWith('en') ? name : names.of(code)} (${dialing_code})`}
                </option>
              ))}
            </NativeSelect>
          )}
        </Field>
        <TextField
          id="phone-number"
          className="fs-exclude"
          label={<Text id="settings.phone_number.number.placeholder" />}
          type="tel"
          autoComplete="tel-national"
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
        />
      </div>
      {hasSms && (
        <Toggle id="sms-toggle" checked={receive_sms} onChange={() => setSms(!receive_sms)}>
          <Text id="settings.phone_number.sms_notifications" />
        </Toggle>
      )}
    </SavingForm>
  );
}

/** The telephone whose calls are recognised as the host's. */
export function PhoneNumberSettings() {
  // Governs both the SMS paragraph here and the toggle in the form. Without it the stored
  // `receive_sms` stays as it is, since an unchanged value isn't sent.
  const hasSms = useStore(Features, () => Features.enabled('FEATURE_FLAG_SEND_SMS'));
  const isLoaded = useShallowEqualSelector(phoneNumbers.isLoaded());
  const hasFailed = useShallowEqualSelector(phoneNumbers.getRequestStatus('fetch')) === 'rejected';
  // The empty list makes this one fetch for each mount. The cleanup empties the shared slice, so
  // that the record doesn't outlive the page.
  useEffect(() => {
    load();
    return () => void sliceStore.dispatch(phoneNumbers.clear());
  }, []);
  // `isLoaded` is asked first: once there is data, a failed fetch doesn't take the form away. The
  // failure view appears only while nothing is loaded.
  return (
    <>
      <div className="stack stack--tight quiet">
        <p>
          <Text id="settings.phone_number.pinless_description" />
        </p>
        {hasSms && (
          <p>
            <Text id="settings.phone_number.sms_description" />
          </p>
        )}
        <p>
          <b>
            <Text id="settings.phone_number.notice" />
          </b>
          <br />
          <Text id="settings.phone_number.main_office_lines" />
        </p>
      </div>
      {isLoaded ? <NumberForm hasSms={hasSms} /> : hasFailed ? <FetchFailed onRetry={load} /> : <Loading />}
    </>
  );
}
