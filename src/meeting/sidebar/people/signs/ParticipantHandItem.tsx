/*
 * Draws the badge of a raised hand, bare for a viewer to whom toggleHand is not offered and inside
 * a button for one who has it. It doesn't check that the hand is up.
 */
import { toggleHand, useCommand } from '@/meeting/commands';
import { Badge } from '@/ui/badge/Badge';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** A hand is up: whoever may takes it down by a press. */
export function ParticipantHandItem({ participantId }: { participantId: number }) {
  const say = useMessage();
  const look = useCommand(toggleHand, participantId);
  // The icon has a title just when no button around it carries one.
  const sign = (
    <Badge kind="waiting">
      <Icon name="hand" title={look ? undefined : say('participants.hand_raised')} />
    </Badge>
  );
  if (!look) return sign;
  return (
    <button
      type="button"
      className="people__hand"
      title={say('participants.hand_raised_selectable')}
      aria-label={say('participants.hand_raised_selectable')}
      onClick={() => toggleHand.press(participantId)}
    >
      {sign}
    </button>
  );
}
