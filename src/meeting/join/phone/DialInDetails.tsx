/*
 * Lists the meeting's dial-in numbers and its access code, both read through the `ConferenceCall`
 * store and so redrawn when it changes. Where the platform supports it, a number is a link that
 * dials and then enters the code; elsewhere it is plain text.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { ConferenceCall } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import './dial-in-details.css';

type Props = {
  onGoBack: () => void;
  /** Goes on with the meeting's screen while the sound is on the phone. */
  onClose?: () => void;
  /**
   * Used for the button of `onClose` alone, which isn't drawn without that callback.
   */
  closeText?: MessageId;
};

/** The numbers to call, and the code to enter then. */
export function DialInDetails({
  onGoBack,
  onClose,
  closeText = 'conference_details.view_meeting_room',
}: Props) {
  const numbers = useStore(ConferenceCall, ConferenceCall.getPrimaryDialInNumbers);
  // In the link, the number keeps just its digits and plus sign, and two commas make the phone
  // pause before it sends the code: "+1 555-0100" with code 1234 becomes "tel:+15550100,,1234#".
  const code = useStore(ConferenceCall, ConferenceCall.getAccessCode);
  return (
    <>
      <dl className="dial-in-details">
        {numbers.map((number) => (
          <div key={number.id} className="dial-in-details__row">
            <dt>{number.formatted_location_and_country}</dt>
            <dd className="strong">
              {Platform.supportsTelLink() ? (
                <a href={`tel:${number.international_format.replace(/[^\d+]/g, '')},,${code}#`}>
                  {number.international_format}
                </a>
              ) : (
                number.international_format
              )}
            </dd>
          </div>
        ))}
        <div className="dial-in-details__row">
          <dt>
            <Text id="how_to_join.access_code" />
          </dt>
          <dd className="strong">{code}</dd>
        </div>
      </dl>
      <div className="line line--wrap">
        {onClose && (
          <Button look="accent" size="large" onClick={onClose}>
            <Text id={closeText} />
          </Button>
        )}
        <Button look="tertiary" size="large" onClick={onGoBack}>
          <Text id="buttons.back" />
        </Button>
      </div>
    </>
  );
}
