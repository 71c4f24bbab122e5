/*
 * Asks for a passcode, strips it of spaces and sends it to the check for its `kind`. The answer
 * doesn't come back through the call: `SecurityAPI` dispatches it, `SecurityStore` turns it into a
 * new access state or an `ERROR` event, and this page shows the error at the field. After a
 * success `SecurityGuard` fetches the meeting again and replaces the page once the key is there.
 */
import { type KeyboardEvent, useState } from 'react';
import { SessionKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { useHost } from '@/meeting/access/useHost';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Text, useMessage } from '@/ui/text';
import { SecurityAPI } from './SecurityAPI';
import { SecurityStore } from './SecurityStore';

/**
 * Serves as the input's id and name, as the key into the form data and as the place of the
 * notices, which have to agree.
 */
const FIELD = 'passcode';

/** A room system has the keys of a telephone: # is enter, * begins anew. */
function pressTelephoneKey(event: KeyboardEvent<HTMLInputElement>): void {
  if (event.key !== '#' && event.key !== '*') return;
  // Keeps the # or * itself out of the passcode.
  event.preventDefault();
  // The field has no `value` prop, so emptying the element directly lasts. `requestSubmit` fires
  // the submit event as a button would, which `form.submit()` doesn't.
  if (event.key === '*') event.currentTarget.value = '';
  else event.currentTarget.form?.requestSubmit();
}

/** Asks for the passcode that everybody has, or that only this person has. */
export function PasscodePage({ kind }: { kind: 'shared' | 'unique' }) {
  const say = useMessage();
  const host = useHost();
  // the page begins anew with the meeting, also when that couldn't be fetched
  const [notice, setNotice] = useState<FormNotice | undefined>(() =>
    SecurityStore.getAccess() === 'unreachable' ? { content: 'errors.generic_error', at: FIELD } : undefined,
  );
  // An accepted code leaves the button busy, because the meeting still has to be fetched with its
  // key. Should that fetch fail, access turns to "unreachable" and the button is free again.
  const isBusy = useStore(
    SecurityStore,
    () => SecurityStore.isChecking() || SecurityStore.getAccess() === 'allowed',
  );
  // With no selector, this call only listens: a failed check is an event and not state, so the
  // same error twice in a row is told twice.
  useStore(SecurityStore, null, {
    event: 'ERROR',
    onEvent: (content) => setNotice({ content, at: FIELD }),
  });
  const [isRoomSystem] = useState(() => Boolean(Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW)));

  const submit = (entries: FormData) => {
    // Codes are digits, which people read and paste in groups.
    const code = String(entries.get(FIELD)).replace(/\s/g, '');
    // "12 34" is sent as "1234", while nothing but spaces leaves an empty code, which gets the
    // error at once without a request.
    if (!code) setNotice({ content: `enter_${kind}_passcode.error.invalid_code`, at: FIELD });
    else if (kind === 'shared') void SecurityAPI.validateSharedPasscode(code);
    else void SecurityAPI.validateUniquePasscode(code);
  };
  return (
    <DoorPage
      host={host}
      title={<Text id={`enter_${kind}_passcode.heading`} />}
      description={
        <Text
          id={
            isRoomSystem ? `enter_${kind}_passcode.sipgw_description` : `enter_${kind}_passcode.description`
          }
        />
      }
    >
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={submit}>
        <TextField
          label={<Text id={`enter_${kind}_passcode.title`} />}
          id={FIELD}
          name={FIELD}
          className="fs-exclude"
          inputMode="numeric"
          autoComplete="off"
          maxLength={100}
          placeholder={say(`enter_${kind}_passcode.input.placeholder`)}
          autoFocus={Platform.isAutoFocusAllowed()}
          onKeyDown={isRoomSystem ? pressTelephoneKey : undefined}
        />
        <LoadingButton
          text={<Text id={`enter_${kind}_passcode.submit`} />}
          className={buttonClasses({ size: 'large', block: true })}
          loading={isBusy}
        />
      </GuidedForm>
    </DoorPage>
  );
}
