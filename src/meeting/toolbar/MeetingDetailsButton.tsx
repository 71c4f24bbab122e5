/*
 * Draws the button that opens the meeting details and, when the call is encrypted, shows that with
 * a shield and a word.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { showDetails, useCommand } from '@/meeting/commands';
import { ConferenceCall } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

/** Among the facts above the pictures: how others get in, and whether anybody could listen. */
export function MeetingDetailsButton() {
  const say = useMessage();
  const look = useCommand(showDetails);
  const isEncrypted = useStore(ConferenceCall, ConferenceCall.isE2eeEnabled);
  // Not drawn inside an iframe, even when the command is there.
  if (!look || Platform.isIframe()) return null;
  const text = say(look.label);
  // The encrypted text takes the plain label in as its text parameter, so the button still says
  // what it opens.
  const label = isEncrypted ? say('button_bar.e2ee.enabled.tooltip', { text }) : text;
  return (
    <button
      type="button"
      className="room__fact"
      title={label}
      aria-label={label}
      onClick={() => showDetails.press()}
    >
      <Icon name={isEncrypted ? 'ShieldLockOutline' : look.icon} size="small" />
      {isEncrypted && (
        <span className="room__word">
          <Text id="button_bar.e2ee.word" />
        </span>
      )}
    </button>
  );
}
