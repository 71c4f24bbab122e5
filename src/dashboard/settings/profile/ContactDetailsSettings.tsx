/*
 * Edits the person's name and address and, behind a feature flag, the public profile. Most fields
 * are uncontrolled and are read from the form's data by their `name` on save, while birthday and
 * password live in state here. Accounts that can't log in see the same fields disabled and get no
 * save handler.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { Account, AccountActions } from '@/session/account';
import { useSession } from '@/ui/contexts';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { PasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';
import { PublicProfileFields } from './PublicProfileFields';

/** A chosen day as its noon in UTC: that is the same day nearly everywhere. */
const noonOf = (day: string | null) => day && new Date(`${day}T12:00Z`).toISOString();

/** Name and address; with public profiles also what strangers may read. */
export function ContactDetailsSettings() {
  const saving = useSaving('settings.contact_details.save_success');
  const { sso } = useSession();
  const isPublic = useStore(Features, () => Features.enabled('FEATURE_FLAG_PUBLIC_USERNAME'));
  // Name and email fall back to '' because they fill text fields. The username stays undefined
  // when there is none, which hides the link to the public profile.
  const [name = '', email = '', username, isReadOnly] = useStore(Account, () => [
    Account.getPersonName(),
    Account.getPersonEmail(),
    Account.getPublicUsername(),
    Boolean(Account.get('no_login')),
  ]);
  // Held here and not in PublicProfileFields because `save` needs it: the date field has no `name`
  // and so isn't read from the form data. null stands for no birthday.
  const [birthday, setBirthday] = useEdited(useStore(Account, () => Account.getPersonDateOfBirth() ?? null));
  // Emptied after each successful save, so the password has to be typed again for the next one.
  const [currentPassword, setCurrentPassword] = useState('');

  const save = (entries: FormData) => {
    const typed = (field: string) => String(entries.get(field) ?? '');
    return AccountActions.changeContactDetails({
      name: typed('name'),
      email: sso ? email : typed('email'),
      currentPassword,
      ...(isPublic && {
        publicEmail: typed('public-email'),
        // The field begins the address by itself.
        website: typed('website').replace(/^https:\/\/$/, ''),
        dateOfBirth: noonOf(birthday),
        about: typed('about'),
      }),
    });
  };
  // Without `onSave` the form has nothing to call, which goes with the disabled fields and the
  // absent password input of a read-only account.
  return (
    <SavingForm saving={saving} onSave={isReadOnly ? undefined : save} onSaved={() => setCurrentPassword('')}>
      {isPublic && username && (
        <Link to={`/user/${encodeURIComponent(username)}`}>
          <Icon name="globe" size="small" space="after" />
          <Text id="settings.contact_details.view_public_profile" />
        </Link>
      )}
      <p className="quiet">
        <Text
          id={
            isReadOnly
              ? 'settings.contact_details.description.no_login'
              : 'settings.contact_details.description'
          }
        />
      </p>
      <div className="pair">
        <TextField
          id="name"
          name="name"
          className="fs-exclude"
          label={<Text id="settings.contact_details.name.placeholder" />}
          autoComplete="name"
          maxLength={320}
          defaultValue={name}
          disabled={isReadOnly}
        />
        {!sso && (
          <TextField
            id="email"
            name="email"
            type="email"
            className="fs-exclude"
            label={<Text id="settings.contact_details.email.placeholder" />}
            autoComplete="email"
            maxLength={256}
            defaultValue={email}
            disabled={isReadOnly}
          />
        )}
        {isPublic && (
          <PublicProfileFields disabled={isReadOnly} birthday={birthday} onBirthday={setBirthday} />
        )}
        {!isReadOnly && (
          <PasswordInput
            id="currentPassword"
            className="field__input fs-exclude"
            placeholder={<Text id="settings.contact_details.input.placeholder.current_password" />}
            autoComplete="new-password"
            autoFocus={Platform.isAutoFocusAllowed()}
            value={currentPassword}
            onChange={(event) => setCurrentPassword(event.target.value)}
          />
        )}
      </div>
    </SavingForm>
  );
}
