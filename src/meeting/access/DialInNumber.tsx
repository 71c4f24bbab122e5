/*
 * Reads the meeting's primary number, its rate and the code to key in from `ConferenceCall`, and
 * shows them as one phone link with the rate behind it.
 */
import { useStore } from '@/core/dispatcher';
import { PhoneNumberLink } from '@/dial-in-numbers';
import { ConferenceCall } from '@/meeting/state';
import { classes } from '@/ui/classes';

/**
 * An empty or missing rate renders nothing, not even the space that parts it from the number.
 */
export const Rate = ({ rate }: { rate: string | null | undefined }) =>
  rate ? <span className="small quiet"> {rate}</span> : null;

/** The number by which the viewer calls in to this meeting, and what it costs. */
export function DialInNumber({ className }: { className: string }) {
  // Before loading, the empty list leaves all three undefined.
  const [number, rate, code] = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded()
      ? [
          ConferenceCall.getPrimaryDialInNumberNumber(),
          ConferenceCall.getPrimaryDialInThirdPartyRate(),
          ConferenceCall.getModeratorPinOrAccessCode(),
        ]
      : [],
  );
  return (
    <span className={classes(className)}>
      <PhoneNumberLink number={number} pin={code} />
      <Rate rate={rate} />
    </span>
  );
}
