import type { LineShape, Point } from '../boards';

type Line = Pick<LineShape, 'points' | 'colour' | 'strokeType' | 'stroke_width'> & Partial<Point>;

/**
 * A stroke of the pen or the eraser, from one of its points on; in board pixels. Most of what is on a board are
 * strokes, so they are drawn without the scene graph, and without the points that make no difference: `finest` is what
 * can be seen at all. Opening a full board takes a third of the time.
 */
export function paintLine(
  context: CanvasRenderingContext2D,
  { points, colour, strokeType, stroke_width, x = 0, y = 0 }: Line,
  from = 0,
  finest = 0,
): void {
  context.globalCompositeOperation = strokeType;
  context.strokeStyle = colour;
  context.lineWidth = stroke_width;
  context.lineCap = 'round';
  context.lineJoin = 'round';
  context.beginPath();
  context.moveTo(points[from]! + x, points[from + 1]! + y);
  // Plain numbers: this runs for every point of a full board.
  let lastX = points[from]!;
  let lastY = points[from + 1]!;
  /** How far the line is from the points that it has left out since the last one, at most. */
  let astray = 0;
  for (let i = from + 2; i < points.length; i += 2) {
    const right = points[i]! - lastX;
    const down = points[i + 1]! - lastY;
    if (finest > 0 && i + 2 < points.length) {
      const across = points[i + 2]! - lastX;
      const along = points[i + 3]! - lastY;
      const length = Math.sqrt(across * across + along * along);
      const way = right * across + down * along;
      astray += Math.abs(right * along - down * across) / length;
      // nothing is left out where the pen turned back
      if (astray < finest && way >= 0 && way <= length * length) continue;
    }
    lastX += right;
    lastY += down;
    astray = 0;
    context.lineTo(lastX + x, lastY + y);
  }
  // a dot: something has to lead to somewhere
  if (points.length === 2) context.lineTo(points[0]! + x + 0.01, points[1]! + y);
  context.stroke();
  context.globalCompositeOperation = 'source-over';
}

export function boxOfLine({ points, stroke_width, x, y }: LineShape) {
  let [left, top, right, bottom] = [points[0]!, points[1]!, points[0]!, points[1]!];
  for (let i = 2; i < points.length; i += 2) {
    left = Math.min(left, points[i]!);
    right = Math.max(right, points[i]!);
    top = Math.min(top, points[i + 1]!);
    bottom = Math.max(bottom, points[i + 1]!);
  }
  const edge = stroke_width / 2;
  return {
    x: left + x - edge,
    y: top + y - edge,
    width: right - left + stroke_width,
    height: bottom - top + stroke_width,
  };
}
