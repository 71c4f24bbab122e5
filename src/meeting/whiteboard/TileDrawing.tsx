/*
 * Lays the drawing of a participant's video over their tile, and renders nothing while that board
 * has no shapes. No `canContribute` is passed on, so the canvas isn't told that the viewer may
 * draw.
 */
import type { VideoType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { late } from '@/ui/loading/late';
import { WhiteboardErrorBoundary } from './WhiteboardErrorBoundary';
import { WhiteboardStore } from './WhiteboardStore';
import './board.css';

const Layer = late(async () => (await import('./canvas/WhiteboardCanvas')).WhiteboardCanvas);

type Props = {
  participantId: number;
  videoType: VideoType | '' | undefined;
  mirrorHorizontally: boolean;
  fit: 'contain' | 'cover';
};

/** What was drawn on somebody's camera, over their tile: to be looked at alone. */
export function TileDrawing({ participantId, videoType, ...rest }: Props) {
  // Gives the id only if the board has shapes, so one value answers both which board and whether
  // to show it.
  const board = useStore(WhiteboardStore, () => {
    const id = WhiteboardStore.getVideoWhiteboardId(videoType, participantId);
    return WhiteboardStore.hasShapes(id) ? id : undefined;
  });
  if (!board) return null;
  return (
    <div className="board board--layer board--seen">
      <WhiteboardErrorBoundary videoWhiteboard>
        <Layer id={board} {...rest} />
      </WhiteboardErrorBoundary>
    </div>
  );
}
