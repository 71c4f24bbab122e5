import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { type DialInNumber, DialInNumbersStore, PhoneNumberLink } from '@/dial-in-numbers';
import { classes } from '@/ui/classes';
import { Select } from '@/ui/select/Select';
import { useMessage } from '@/ui/text';
import { ConferenceCall, ConferenceCallActions } from '../state';

type Props = { showPicker?: boolean; className?: string };

const Rate = ({ rate }: { rate: string | null | undefined }) =>
  rate ? <span className="small quiet"> {rate}</span> : null;

/** The number by which the viewer calls in to this meeting. Another one is chosen for this device alone. */
export function DialInNumberPicker({ showPicker = true, className = 'number-picker__value' }: Props) {
  const say = useMessage();
  const [number, rate, code] = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded()
      ? [
          ConferenceCall.getPrimaryDialInNumberNumber(),
          ConferenceCall.getPrimaryDialInThirdPartyRate(),
          ConferenceCall.getModeratorPinOrAccessCode(),
        ]
      : [],
  );
  const options = useStore(DialInNumbersStore, () => DialInNumbersStore.all());
  return (
    <>
      {showPicker && (
        <Select<DialInNumber>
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
      )}
      <span className={classes(className)}>
        <PhoneNumberLink number={number} pin={code} />
        <Rate rate={rate} />
      </span>
    </>
  );
}
