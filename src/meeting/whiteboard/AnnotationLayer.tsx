import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { late } from '@/ui/loading/late';
import type { AnnotationMedium } from './boards';
import { WhiteboardActions } from './WhiteboardActions';
import { WhiteboardErrorBoundary } from './WhiteboardErrorBoundary';
import { WhiteboardStore } from './WhiteboardStore';
import './board.css';

const Layer = late(async () => (await import('./canvas/WhiteboardCanvas')).WhiteboardCanvas);
const Controls = late(async () => (await import('./tools/WhiteboardControls')).WhiteboardControls);

type Props = {
  /** The board: the key of a page ("docshare_" …), or what `WhiteboardStore.getVideoWhiteboardId` gives. */
  id: string;
  /** The natural size of what lies below, where nobody else reports it; videos of participants report their own. */
  width?: number | undefined;
  height?: number | undefined;
  /** Who looks may draw, once they have pressed "Annotate". */
  canContribute?: boolean | undefined;
  mirrorHorizontally?: boolean | undefined;
  /** As the picture below fills its place. */
  fit?: 'contain' | 'cover' | undefined;
  /** The address of the page below, for a picture of both. */
  page?: string | undefined;
};

/**
 * Lets people draw on whatever else is seen. It covers the element that it is written in, which must be positioned; put
 * it right after the picture:
 *
 *   <figure style={{ position: 'relative' }}>
 *     <img src={page} onLoad={…} />
 *     <AnnotationLayer id={key} width={naturalWidth} height={naturalHeight} page={page} canContribute={mayDraw} />
 *   </figure>
 */
export function AnnotationLayer({ id, width, height, canContribute = false, page, ...rest }: Props) {
  const isAnnotating = useStore(WhiteboardStore, WhiteboardStore.isAnnotationActive);
  const hasShapes = useStore(WhiteboardStore, () => WhiteboardStore.hasShapes(id));
  const isOffered = useStore(Features, () => Features.enabled('FEATURE_FLAG_WHITEBOARD'));
  useEffect(() => {
    if (width && height) WhiteboardActions.setDimensions(id, width, height);
  }, [id, width, height]);
  const isPage = id.startsWith('docshare_');
  useEffect(() => {
    // what is drawn on a page comes when the page is looked at
    if (isPage && !WhiteboardStore.isLoaded(id)) WhiteboardActions.reload(id);
  }, [id, isPage]);
  // nothing of it is loaded before somebody draws
  if (!isOffered || !(isAnnotating || hasShapes)) return null;
  const mayDraw = isAnnotating && canContribute;
  return (
    <div className="board board--layer" data-theme="light">
      <WhiteboardErrorBoundary videoWhiteboard>
        <Layer id={id} canContribute={mayDraw} {...rest} />
      </WhiteboardErrorBoundary>
      {isAnnotating && <Controls id={id} canContribute={mayDraw} page={page} />}
    </div>
  );
}

/** Says what the caller lets people draw on; nothing while another one says it. Another medium puts the pen down. */
export function useAnnotationMedium(medium: AnnotationMedium | undefined): void {
  useEffect(() => {
    if (medium) WhiteboardActions.setAnnotationMedium(medium);
  }, [medium]);
}
