/*
 * Marks a raised hand on a tile, either as a button that runs the toggleHand command for this
 * participant or as a plain icon. The command's look decides first, then a feature flag and the
 * list of hidden elements can still take the button away.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { toggleHand, useCommand } from '@/meeting/commands';
import { useHiddenElements } from '@/ui/contexts';
import { UI_MAP_IDS } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

const { PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__CHANGE_RAISED_HAND: CHANGE_RAISED_HAND } = UI_MAP_IDS;

/** A raised hand: seen by all, taken down by a press of those who may. */
export function HandSign({ participantId }: { participantId: number }) {
  const say = useMessage();
  const look = useCommand(toggleHand, participantId);
  const { hiddenElements } = useHiddenElements();
  const isReduced = useStore(Features, () => Features.enabled('FEATURE_FLAG_HIDE_EXTRA_TILE_CONTROLS'));
  // Any one of the three is enough for the still icon: the hand stays visible, only the press
  // goes.
  if (!look || isReduced || hiddenElements?.includes(CHANGE_RAISED_HAND))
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
        // Without this a tap would go on to the tile's own click handler, which brings or hides
        // its overlay.
        event.stopPropagation();
        toggleHand.press(participantId);
      }}
    >
      <Icon name="hand" size="small" />
    </button>
  );
}
