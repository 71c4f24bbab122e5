/*
 * Renders the meeting's shared board with its caption, canvas, hint and tools. The stores say
 * which board it is and whether it is empty; `canContribute` and `canDrawHere` together decide
 * whether the canvas and the tools accept drawing. Closing goes through `WhiteboardActions` and
 * ends the board for everybody.
 */
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, type PresentationProps } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { WhiteboardCanvas } from './canvas/WhiteboardCanvas';
import { canDrawHere } from './mayDraw';
import { WhiteboardControls } from './tools/WhiteboardControls';
import { useIsDrawing } from './useIsDrawing';
import { WhiteboardActions } from './WhiteboardActions';
import { WhiteboardErrorBoundary } from './WhiteboardErrorBoundary';
import { WhiteboardStore } from './WhiteboardStore';
import './board.css';

/** The board that the meeting has of its own: paper, by day and by night. */
export function SharedWhiteboard({ canContribute }: Pick<PresentationProps, 'canContribute'>) {
  const id = useStore(WhiteboardStore, WhiteboardStore.getSharedId);
  // The hint needs this and `isDrawing`: it also stays away while a drawing is under way on a
  // board that has no shapes yet.
  const isEmpty = useStore(WhiteboardStore, () => !WhiteboardStore.sharedHasShapes());
  const isDrawing = useIsDrawing();
  // Both are needed to draw, but `canContribute` alone is enough to close the board. Whoever may
  // contribute but can't draw here sees the other hint, "whiteboard.empty.phone".
  const draws = canContribute && canDrawHere();
  // Only picks the wording of the caption; the right to draw comes from `draws`.
  const isForAll = useStore(ConferenceCall, ConferenceCall.isConversationMode);
  // Stays below the hooks, since React needs the same hooks to run in each render.
  if (!id) return null;
  return (
    <figure className="shared-board">
      <figcaption className="shared-board__by">
        <Icon name="whiteboard" size="small" />
        <Text id="whiteboard.draw" />
        {canDrawHere() && (
          <span className="shared-board__may">
            <Text id={isForAll ? 'whiteboard.everyone_draws' : 'whiteboard.moderators_draw'} />
          </span>
        )}
        {canContribute && (
          <button
            type="button"
            className="shared-board__end"
            onClick={WhiteboardActions.disableSharedWhiteboard}
          >
            <Icon name="remove" size="small" />
            <Text id="whiteboard.close_for_all" />
          </button>
        )}
      </figcaption>
      <div className="board board--paper" data-theme="light">
        <WhiteboardErrorBoundary>
          <WhiteboardCanvas id={id} canContribute={draws} />
        </WhiteboardErrorBoundary>
        {isEmpty && !isDrawing && canContribute && (
          <p className="board__hint">
            <Text id={draws ? 'whiteboard.empty' : 'whiteboard.empty.phone'} />
          </p>
        )}
        <WhiteboardControls id={id} canContribute={draws} />
      </div>
    </figure>
  );
}
