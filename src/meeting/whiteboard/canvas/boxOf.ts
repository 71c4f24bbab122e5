import type { WhiteboardShape } from '../boards';
import { boxOfLine } from './paintLine';

/** The place that a shape takes on its board. */
export function boxOf(shape: WhiteboardShape) {
  if (shape.shape === 'line') return boxOfLine(shape);
  const { x, y, width, height } = shape;
  if (shape.shape === 'text') return { x, y, width, height };
  const { type, points } = shape;
  // a line hangs from its beginning, an ellipse from its middle
  if (type === 'LINE' || type === 'ARROW')
    return { x: x + Math.min(0, points[2]!), y: y + Math.min(0, points[3]!), width, height };
  return type.startsWith('CIRCLE')
    ? { x: x - width / 2, y: y - height / 2, width, height }
    : { x, y, width, height };
}
