/*
 * Offers the shapes that the tool store lists as a row of icon buttons, and a press takes that
 * shape in hand through WhiteboardActions.
 */
import { IconButton } from '@/ui/button/IconButton';
import type { IconName } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';
import type { VectorTool } from '../boards';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardToolStore } from '../WhiteboardToolStore';

/**
 * The Record type demands an icon for each VectorTool, so a new shape does not compile until it
 * has one here.
 */
const ICONS: Readonly<Record<VectorTool, IconName>> = {
  LINE: 'slash',
  ARROW: 'arrow-up-right',
  RECT: 'square-o',
  RECT_FILLED: 'square',
  CIRCLE: 'circle-o',
  CIRCLE_FILLED: 'circle',
};

export function WhiteboardShapePicker() {
  const say = useMessage();
  return WhiteboardToolStore.getVectorShapes().map((shape) => (
    <IconButton
      key={shape}
      className={shape.endsWith('_FILLED') ? 'tools__filled' : undefined}
      icon={ICONS[shape]}
      label={say(`whiteboard.shape.${shape}`)}
      onClick={() => WhiteboardActions.selectVectorShapeTool(shape)}
    />
  ));
}
