/*
 * Shows the colours as radio buttons. Choosing one goes through an action, and the check mark
 * follows the store, not the click.
 */
import { type CSSProperties, useId } from 'react';
import { useStore } from '@/core/dispatcher';
import { useMessage } from '@/ui/text';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardToolStore } from '../WhiteboardToolStore';
import { COLOURS } from './colours';

export function WhiteboardColourPalette() {
  const say = useMessage();
  // Radio buttons with one name exclude each other, so a generated name keeps two palettes on a
  // page apart.
  const name = useId();
  const chosen = useStore(WhiteboardToolStore, WhiteboardToolStore.getActiveToolColour);
  return COLOURS.map(([colour, label]) => (
    <label
      key={colour}
      className="tools__ink"
      style={{ '--ink': colour } as CSSProperties}
      title={say(label)}
    >
      <input
        type="radio"
        name={name}
        checked={colour === chosen}
        onChange={() => WhiteboardActions.changeColour(colour)}
        aria-label={say(label)}
      />
    </label>
  ));
}
