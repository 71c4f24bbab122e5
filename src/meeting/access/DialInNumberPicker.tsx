/*
 * Lets the viewer swap the meeting's dial-in number. The options come from `DialInNumbersStore`,
 * the current number from `ConferenceCall`; a choice goes out through `ConferenceCallActions`, and
 * `DialInNumber` below reads the same number from the store rather than from the select.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { DialInNumbersStore, type DialInNumber as OtherNumber } from '@/dial-in-numbers';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { Select } from '@/ui/select/Select';
import { useMessage } from '@/ui/text';
import { DialInNumber, Rate } from './DialInNumber';

/** The viewer's number for this meeting, and others in its place: another one is chosen for this device alone. */
export function DialInNumberPicker() {
  const say = useMessage();
  // Options are told apart by `international_format`, so this is compared in that form, while the
  // change handler sends the option's `id`. An emptied selection is ignored.
  const number = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded() ? ConferenceCall.getPrimaryDialInNumberNumber() : undefined,
  );
  // Only read here, not fetched: `Numbers` in the panel sees to loading. While the list is empty,
  // the select is disabled.
  const options = useStore(DialInNumbersStore, () => DialInNumbersStore.all());
  return (
    <>
      <Select<OtherNumber>
        name="number"
        aria-label={say('how_to_join.dial')}
        options={options}
        value={number}
        getOptionValue={({ international_format }) => international_format}
        getOptionLabel={({ formatted_location_and_country }) => formatted_location_and_country}
        formatOptionLabel={(option, { context }) =>
          context === 'value' ? (
            option.formatted_location_and_country
          ) : (
            <>
              {option.formatted_location_and_country} - {option.international_format}
              <Rate rate={option.third_party_rate} />
            </>
          )
        }
        autoFocus={Platform.isAutoFocusAllowed()}
        isDisabled={options.length === 0}
        onChange={(option) => option && ConferenceCallActions.setPrimaryDialIn(option.id)}
      />
      <DialInNumber className="number-picker__value" />
    </>
  );
}
