/*
 * Lets a company ask for a dial-in number in a chosen country, with a greeting and notes. Country
 * and greeting are held in state, while the notes stay in their textarea and are read from the
 * form's data on sending. The request goes out through settle, and SavingForm gets its outcome.
 * After success a toast is shown and the user returns to the list.
 */
import { useState } from 'react';
import { RequestHelper, settle } from '@/core/requests';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { AdminUrls } from '../AdminUrls';
import { useCompanyInView } from '../company/companyInView';
import { useCodedCountries } from '../frame/useCodedCountries';
import '../frame/console-form.css';

/**
 * Serves both the way back and the end of a successful request.
 */
const toList = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/dial-in-numbers'));
/**
 * The longest greeting in characters. The textarea is controlled, so a change that would exceed
 * this is refused as a whole: pasting 15 characters after 190 leaves the 190 and doesn't cut the
 * text at 200. The notes differ, as maxLength has the browser enforce their limit.
 */
const LONGEST = 200;

/**
 * Nothing is dispatched here: no store keeps the requests, and the result goes straight back to
 * the caller.
 */
const DialInNumberRequestActions = {
  create: (request: {
    country_code: string;
    greeting: string;
    notes: string;
    organization_id?: number | undefined;
  }) => settle(() => RequestHelper.postJSON('/dial_in_number_requests', request)),
};

/** A company asks for a number of its own, and for what callers hear there. */
export function RequestDialInNumberPage() {
  const say = useMessage();
  // May be undefined, so its id and name are read with a fallback.
  const company = useCompanyInView();
  const saving = useSaving();
  // Empty until a country is picked, which is what send tests for.
  const [country_code, setCountry] = useState('');
  const [greeting, setGreeting] = useState('');
  const countries = useCodedCountries();
  // Without a country no request is made; the error is returned in the shape of a failed one, so
  // the form needs no separate path for it. The notes are found by the textarea's name, which has
  // to stay "notes", and a missing entry becomes an empty text instead of "null".
  const send = async (entries: FormData) =>
    country_code
      ? DialInNumberRequestActions.create({
          country_code,
          greeting,
          notes: String(entries.get('notes') ?? ''),
          organization_id: company?.id,
        })
      : { error: 'errors.validation.required.country_code' };
  return (
    <div className="console-form">
      <PageHead
        title={<Text id="dial_in_numbers.request.title" />}
        note={<Text id="dial_in_numbers.request.description" />}
      />
      <SavingForm
        saving={saving}
        saveText="dial_in_numbers.request.request_button"
        onSave={send}
        onSaved={() => {
          // The toast comes from here and not from useSaving, because this page is left right
          // afterwards.
          Toasts.success(say('dial_in_numbers.request.success_toast'));
          toList();
        }}
        back={toList}
      >
        <Field id="country_code" label={<Text id="dial_in_numbers.request.country" />}>
          {(control) => (
            <Select
              {...control}
              options={countries}
              value={country_code}
              placeholder={say('dialin_form.country_placeholder')}
              onChange={(option) => option && setCountry(option.value)}
            />
          )}
        </Field>
        <Field
          id="greeting"
          label={<Text id="dial_in_numbers.request.greeting" />}
          note={
            <>
              <Text id="dial_in_numbers.request.greeting_trail" />{' '}
              <Text id="dial_in_numbers.request.greeting_length" values={{ length: greeting.length }} />
            </>
          }
        >
          {({ 'aria-labelledby': _, ...control }) => (
            <textarea
              {...control}
              className="field__input"
              placeholder={say('dial_in_numbers.request.greeting_placeholder', {
                companyName: company?.name ?? '',
              })}
              value={greeting}
              onChange={({ target }) => target.value.length <= LONGEST && setGreeting(target.value)}
            />
          )}
        </Field>
        <Field
          id="notes"
          label={<Text id="dial_in_numbers.request.notes" />}
          note={<Text id="dial_in_numbers.request.notes_trail" />}
        >
          {({ 'aria-labelledby': _, ...control }) => (
            <textarea
              {...control}
              name="notes"
              className="field__input"
              maxLength={5000}
              placeholder={say('dial_in_numbers.request.notes_placeholder')}
            />
          )}
        </Field>
      </SavingForm>
    </div>
  );
}
