/*
 * Asks for the current password and twice for the new one, and passes the three texts to
 * `changePassword` in one object. They live in this component's state, and the form's `onSaved`
 * empties them.
 */
import { useState } from 'react';
import { Platform } from '@/core/platform';
import { AccountActions } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { NewPasswordInput, PasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';

/**
 * Serves as the first state and as the one after saving. Its keys are also the names that `field`
 * accepts, so a further input needs a key here.
 */
const EMPTY = { currentPassword: '', password: '', passwordConfirmation: '' };

export function PasswordSettings() {
  const saving = useSaving('settings.your_password.update_sucess');
  const [typed, setTyped] = useState(EMPTY);
  // Makes the props that tie an input to its text in `typed`. They are spread last, so they win
  // over props of the same name written before them.
  const field = (name: keyof typeof EMPTY) => ({
    className: 'field__input fs-exclude',
    value: typed[name],
    onChange: ({ target }: { target: HTMLInputElement }) => setTyped({ ...typed, [name]: target.value }),
  });
  return (
    <SavingForm
      saving={saving}
      onSave={() => AccountActions.changePassword(typed)}
      onSaved={() => setTyped(EMPTY)}
    >
      <div className="stack half">
        <PasswordInput
          id="currentPassword"
          placeholder={<Text id="settings.your_password.input.placeholder.current_password" />}
          autoComplete="current-password"
          autoFocus={Platform.isAutoFocusAllowed()}
          {...field('currentPassword')}
        />
        <NewPasswordInput
          id="password"
          placeholder={<Text id="settings.your_password.input.placeholder.new_password" />}
          {...field('password')}
        />
        <PasswordInput
          id="password-confirm"
          placeholder={<Text id="settings.your_password.input.placeholder.confirm_password" />}
          autoComplete="new-password"
          {...field('passwordConfirmation')}
        />
      </div>
    </SavingForm>
  );
}
