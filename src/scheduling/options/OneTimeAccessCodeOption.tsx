import { AdditionalSecurityType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Radio } from '@/ui/form/Radio';
import { Text } from '@/ui/text';
import './options.css';

const { NONE, SHARED_PASSCODE, UNIQUE_PASSCODES } = AdditionalSecurityType;

type Props = {
  oneTimeCodeEnabled: boolean;
  additionalSecurityType: AdditionalSecurityType;
  /** Called with the security that goes with the choice. */
  onChange: (enabled: boolean, type: AdditionalSecurityType) => void;
  /** The meeting exists already: this can't be changed any more. */
  isEditing?: boolean;
};

/** Whether meetings are held in the host's own room, or each behind a code of its own. */
export function OneTimeAccessCodeOption({
  oneTimeCodeEnabled,
  additionalSecurityType,
  onChange,
  isEditing = false,
}: Props) {
  const isOffered = useStore(Features, () => Features.enabled('FEATURE_FLAG_ONE_TIME_ACCESS_CODE'));
  const [pin = '', passcode] = useStore(Account, () => [Account.getAccessCode(), Account.getSecurityCode()]);
  if (!isOffered) return null;
  // Passcodes for each participant need a code for each meeting.
  const typeWithout =
    additionalSecurityType !== UNIQUE_PASSCODES ? additionalSecurityType : passcode ? SHARED_PASSCODE : NONE;
  return (
    <fieldset id="one_time_access_code" className="stack stack--tight" disabled={isEditing}>
      <legend className="strong">
        <Text id="schedule.security.one_time_access_code.title" />
      </legend>
      <Radio
        id="one_time_disabled"
        name="one_time_access_code"
        value="disabled"
        checked={!oneTimeCodeEnabled}
        onChange={() => onChange(false, typeWithout)}
        note={<Text id="schedule.security.one_time_access_code.disabled.description" values={{ pin }} />}
      >
        <b>
          <Text id="schedule.security.one_time_access_code.disabled.label" />
        </b>
      </Radio>
      <Radio
        id="one_time_enabled"
        name="one_time_access_code"
        value="enabled"
        checked={oneTimeCodeEnabled}
        onChange={() => onChange(true, additionalSecurityType)}
        note={<Text id="schedule.security.one_time_access_code.enabled.description" />}
      >
        <b>
          <Text id="schedule.security.one_time_access_code.enabled.label" />
        </b>
      </Radio>
    </fieldset>
  );
}
