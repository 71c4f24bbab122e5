/*
 * Edits one telephone number through two controls, a country select and a text input, without
 * keeping any state: each edit goes up through `onChange`, and the result comes back as `value`.
 * The stored number holds the calling code in front, while the input shows what follows it, so
 * both handlers translate between the two forms. Choosing a country swaps the code; typing goes
 * through `readNumber`, which can change the country as well.
 */
import { useStore } from '@/core/dispatcher';
import { PhoneNumberUtils } from '@/core/phone';
import type { MessageId } from '@/locales';
import { ConferenceCall } from '@/meeting/state';
import { Field } from '@/ui/form/Field';
import { InputGroup } from '@/ui/form/InputGroup';
import { getCountries } from '@/ui/select/getCountries';
import { Select } from '@/ui/select/Select';
import { Text, useIntl, useMessage } from '@/ui/text';
import { type CalledNumber, calledCountries, readNumber } from './calledNumber';
import './phone-number-field.css';

type Props = {
  id: string;
  label: MessageId;
  value: CalledNumber;
  onChange: (value: CalledNumber) => void;
};

/** A country, whose calling code stands before the number by itself. */
export function PhoneNumberField({ id, label, value, onChange }: Props) {
  const say = useMessage();
  const { locale } = useIntl();
  const countries = useStore(ConferenceCall, calledCountries);
  const { country_code, phone_number } = value;
  const callingCode = PhoneNumberUtils.getCountryCallingCode(country_code);
  // `calledCountries` gives small letters, so each option is lowered before it is compared.
  const offered = getCountries(locale).filter((country) => countries.includes(country.value.toLowerCase()));
  return (
    <Field label={<Text id={label} />} id={id}>
      {(control) => (
        <div className="phone-number">
          <Select
            aria-label={say('phone_join_modal.body.country')}
            options={offered}
            autoComplete="tel-country-code"
            value={country_code.toUpperCase()}
            onChange={(country) => {
              if (!country) return;
              const next = country.value.toLowerCase();
              // Cuts by the length of the old code, so the stored digits must begin with it. From
              // us to gb, 12025550143 leaves 2025550143 and becomes 442025550143. An empty
              // national part stays empty, so a calling code alone is never stored as a number.
              const national = phone_number.slice(callingCode.length);
              const code = PhoneNumberUtils.getCountryCallingCode(next);
              onChange({ country_code: next, phone_number: national && code + national });
            }}
          />
          <InputGroup>
            <span className="input-group__addon">+{callingCode}</span>
            <input
              type="tel"
              name={id}
              className="field__input fs-exclude"
              autoComplete="tel-national"
              value={phone_number.slice(callingCode.length)}
              onChange={({ target }) => onChange(readNumber(target.value, country_code))}
              {...control}
            />
          </InputGroup>
        </div>
      )}
    </Field>
  );
}
