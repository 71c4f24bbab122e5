import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { Field } from '@/ui/form/Field';
import type { FormNotice } from '@/ui/form/GuidedForm';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { TextField } from '@/ui/form/TextField';
import { Toggle } from '@/ui/form/Toggle';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { PanelFailed } from '../PanelFailed';
import { SettingsForm } from '../SettingsForm';
import { useEdited } from '../useEdited';
import { DIALING_CODE_COUNTRIES } from './dialingCodeCountries';
import { phoneNumbers } from './phoneNumbers';

type Request = ReturnType<
  typeof phoneNumbers.create | typeof phoneNumbers.update | typeof phoneNumbers.delete
>;

const load = () => void sliceStore.dispatch(phoneNumbers.fetch());

/** At which field an error is shown. */
const PLACES: Readonly<Record<string, string>> = {
  'validations.phone_number.country_code_blank': 'phone-country',
  'validations.phone_number.phone_number_blank': 'phone-number',
};

/** Runs a request of the slice and tells what came of it, as forms of settings want it. */
function useSaving() {
  const [notice, setNotice] = useState<FormNotice>();
  const [isSaving, setSaving] = useState(false);
  async function send(request: Request, success: MessageId): Promise<boolean> {
    setNotice(undefined);
    setSaving(true);
    const outcome = await sliceStore.dispatch(request);
    setSaving(false);
    const fault = outcome?.error;
    setNotice(fault ? { content: fault, at: PLACES[String(fault)] } : { type: 'success', content: success });
    return !fault;
  }
  return { notice, setNotice, isSaving, send };
}

function NumberForm({ hasSms }: { hasSms: boolean }) {
  const { send, ...saving } = useSaving();
  const record = useShallowEqualSelector(phoneNumbers.getLast());
  const [typed, setTyped] = useEdited(record?.national_number ?? '');
  const [country_code, setCountry] = useEdited(record?.country_code ?? '');
  const [receive_sms, setSms] = useEdited(record?.receive_sms ?? false);

  const save = () => {
    const number = { country_code, national_number: typed.replace(/\D/g, ''), receive_sms };
    return send(
      record ? phoneNumbers.update({ id: record.id, ...number }) : phoneNumbers.create(number),
      'settings.phone_number.save_success',
    );
  };
  const remove = (id: number) =>
    void send(phoneNumbers.delete({ id }), 'settings.phone_number.remove_success');
  return (
    <SettingsForm
      saving={{ ...saving, save: async (request) => Boolean(await request()) }}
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
              value={country_code}
              onChange={({ target }) => setCountry(target.value)}
            >
              <option value="" disabled>
                <Text id="phone_join_modal.body.country" />
              </option>
              {DIALING_CODE_COUNTRIES.map(({ name, code, dialing_code }) => (
                <option key={code} value={code}>{`${name} (${dialing_code})`}</option>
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
    </SettingsForm>
  );
}

/** The telephone whose calls are recognised as the host's. */
export function PhoneNumberSettings() {
  const hasSms = useStore(Features, () => Features.enabled('FEATURE_FLAG_SEND_SMS'));
  const isLoaded = useShallowEqualSelector(phoneNumbers.isLoaded());
  const hasFailed = useShallowEqualSelector(phoneNumbers.getRequestStatus('fetch')) === 'rejected';
  useEffect(() => {
    load();
    return () => void sliceStore.dispatch(phoneNumbers.clear());
  }, []);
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
      {isLoaded ? <NumberForm hasSms={hasSms} /> : hasFailed ? <PanelFailed onRetry={load} /> : <Loading />}
    </>
  );
}
