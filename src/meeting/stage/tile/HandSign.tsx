import { toggleHand, useCommand } from '@/meeting/commands';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** Somebody's hand is up: seen by all, taken down by a press of whoever may. */
export function HandSign({ participantId }: { participantId: number }) {
  const say = useMessage();
  const look = useCommand(toggleHand, participantId);
  if (!look)
    return (
      <span className="tile__hand tile__hand--still" title={say('participants.hand_raised')}>
        <Icon name="hand" size="small" title={say('participants.hand_raised')} />
      </span>
    );
  return (
    <button
      type="button"
      className="tile__hand"
      title={say(look.label)}
      aria-label={say('participants.hand_raised_selectable')}
      onClick={(event) => {
        event.stopPropagation();
        toggleHand.press(participantId);
      }}
    >
      <Icon name="hand" size="small" />
    </button>
  );
}
