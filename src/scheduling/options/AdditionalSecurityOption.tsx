/*
 * Offers three ways to secure a meeting as radio buttons, with a text field that appears only for
 * the shared passcode. The component keeps no state: its owner passes in the current choice and
 * gets a complete new one through `onChange`, which it must pass back before anything looks
 * different. Whether unique passcodes can be chosen depends on the one-time code, which is decided
 * outside.
 */
import { AdditionalSecurityType } from '@/core/constants';
import { Radio } from '@/ui/form/Radio';
import { TextField } from '@/ui/form/TextField';
import { Text } from '@/ui/text';
import './options.css';

const { NONE, SHARED_PASSCODE, UNIQUE_PASSCODES } = AdditionalSecurityType;

/**
 * Type and passcode travel together, so an owner can replace both at once with what it is given.
 */
interface Security {
  readonly additionalSecurityType: AdditionalSecurityType;
  readonly sharedPasscode: string;
}
type Props = Security & {
  /**
   * While this is off, unique passcodes can't be chosen, and the note under that choice changes to
   * another text.
   */
  oneTimeCodeEnabled: boolean;
  onChange: (security: Security) => void;
  /** The meeting exists already: this can't be changed any more. */
  isEditing?: boolean;
};

/** What people have to know besides the access code. */
export function AdditionalSecurityOption({
  oneTimeCodeEnabled,
  additionalSecurityType,
  sharedPasscode,
  onChange,
  isEditing = false,
}: Props) {
  // The common name makes the three buttons one group, in which the browser lets only one be
  // chosen.
  const choice = (type: AdditionalSecurityType) => ({
    name: 'additional_security',
    value: type,
    checked: additionalSecurityType === type,
    // The passcode goes along unchanged: after "1234" was typed, choosing NONE still reports
    // "1234", and going back to the shared passcode finds it again.
    onChange: () => onChange({ additionalSecurityType: type, sharedPasscode }),
  });
  // Disabling the fieldset disables all controls in it, the passcode field too. That field drops
  // white space, so "12 34" is reported as "1234"; other characters stay, as the numeric input
  // mode only suggests a keyboard.
  return (
    <fieldset id="additional_security" className="stack stack--tight" disabled={isEditing}>
      <legend className="strong">
        <Text id="schedule.security.additional_security.title" />
      </legend>
      <Radio {...choice(NONE)}>
        <b>
          <Text id="schedule.security.additional_security.none.label" />
        </b>
      </Radio>
      <Radio
        {...choice(SHARED_PASSCODE)}
        note={<Text id="schedule.security.additional_security.shared_passcode.description" />}
      >
        <b>
          <Text id="schedule.security.additional_security.shared_passcode.label" />
        </b>
      </Radio>
      {additionalSecurityType === SHARED_PASSCODE && (
        <TextField
          id="shared_passcode"
          fieldClassName="half security-option__passcode"
          className="fs-exclude"
          label={<Text id="schedule.security.additional_security.placeholder" />}
          inputMode="numeric"
          autoComplete="off"
          value={sharedPasscode}
          onChange={({ target }) =>
            onChange({ additionalSecurityType, sharedPasscode: target.value.replace(/\s/g, '') })
          }
        />
      )}
      <Radio
        {...choice(UNIQUE_PASSCODES)}
        disabled={!oneTimeCodeEnabled}
        note={
          <Text
            id={
              oneTimeCodeEnabled
                ? 'schedule.security.additional_security.unique_passcodes.description'
                : 'schedule.security.additional_security.disabled'
            }
          />
        }
      >
        <b>
          <Text id="schedule.security.additional_security.unique_passcodes.label" />
        </b>
      </Radio>
    </fieldset>
  );
}
