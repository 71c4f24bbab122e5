/*
 * Draws the public part of the contact form as a fragment, without a form or save of its own. The
 * surrounding form reads email, website and about by the `name` of their inputs, so those names
 * are a contract with its `save`. The birthday is passed in and reported back, as it is held by
 * the parent.
 */
import { useStore } from '@/core/dispatcher';
import { localDay } from '@/core/formats/localDay';
import { Account } from '@/session/account';
import { DateField } from '@/ui/dates';
import { Field } from '@/ui/form/Field';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import { Text } from '@/ui/text';

/**
 * Put into the empty website field on focus and taken out on blur if nothing was added. Submitting
 * with Enter skips the blur, so the parent's `save` strips a bare scheme as well.
 */
const SCHEME = 'https://';
/** An address that is pasted behind the scheme brings its own. */
const withOneScheme = (address: string) => address.replace(/^https:\/\/(?=[a-z]+:\/\/)/i, '');

/**
 * The birthday travels as a day without a time; the parent turns it into a moment when saving.
 */
type Props = {
  disabled: boolean;
  /** A day as "1990-01-31". */
  birthday: string | null;
  /**
   * null clears the birthday.
   */
  onBirthday: (day: string | null) => void;
};

/** What everybody can read on the public profile. */
export function PublicProfileFields({ disabled, birthday, onBirthday }: Props) {
  // What was changed in another window stands here too, where nobody has typed: all of it is saved together.
  const [email, about, held] = useStore(Account, () => [
    Account.getPersonPublicEmail() ?? '',
    Account.getPersonAbout() ?? '',
    Account.getPersonWebsite() ?? '',
  ]);
  const [website, setWebsite] = useEdited(held);
  // The username is shown for information: its input is disabled at all times, so the browser
  // leaves it out of the form data. The date field is given the control's props without `id`.
  return (
    <>
      <TextField
        id="username"
        name="username"
        className="fs-exclude"
        label={<Text id="settings.contact_details.public_username.placeholder" />}
        note={<Text id="settings.contact_details.public_username.note" />}
        value={Account.getPublicUsername() ?? ''}
        disabled
      />
      <TextField
        id="public-email"
        name="public-email"
        type="email"
        autoComplete="email"
        className="fs-exclude"
        label={<Text id="settings.contact_details.public_email.placeholder" />}
        defaultValue={email}
        disabled={disabled}
      />
      <TextField
        id="website"
        name="website"
        type="url"
        autoComplete="url"
        className="fs-exclude"
        label={<Text id="settings.contact_details.website.placeholder" />}
        placeholder={SCHEME}
        maxLength={256}
        value={website}
        onFocus={() => setWebsite(website || SCHEME)}
        onBlur={() => setWebsite(website === SCHEME ? '' : website)}
        onChange={(event) => setWebsite(withOneScheme(event.target.value))}
        disabled={disabled}
      />
      <Field id="date" label={<Text id="settings.contact_details.date_of_birth.placeholder" />}>
        {({ id: _, ...control }) => (
          <DateField
            {...control}
            className="fs-exclude"
            value={birthday}
            maxDate={localDay()}
            onChange={onBirthday}
            disabled={disabled}
          />
        )}
      </Field>
      <Field
        id="about"
        className="settings__whole-line"
        label={<Text id="settings.contact_details.about.placeholder" />}
      >
        {(control) => (
          <textarea
            {...control}
            name="about"
            className="field__input fs-exclude"
            rows={4}
            maxLength={2500}
            defaultValue={about}
            disabled={disabled}
          />
        )}
      </Field>
    </>
  );
}
