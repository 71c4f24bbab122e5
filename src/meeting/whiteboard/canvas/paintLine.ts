import type { LineShape, Point } from '../boards';

type Line = Pick<LineShape, 'points' | 'colour' | 'strokeType' | 'stroke_width'> & Partial<Point>;

/**
 * A stroke of the pen or the eraser, from one of its points on; in board pixels. Most of what is on a board are
 * strokes, so they are drawn without the scene graph: opening a full board takes half the time.
 */
export function paintLine(
  context: CanvasRenderingContext2D,
  { points, colour, strokeType, stroke_width, x = 0, y = 0 }: Line,
  from = 0,
): void {
  context.globalCompositeOperation = strokeType;
  context.strokeStyle = colour;
  context.lineWidth = stroke_width;
  context.lineCap = 'round';
  context.lineJoin = 'round';
  context.beginPath();
  context.moveTo(points[from]! + x, points[from + 1]! + y);
  for (let i = from + 2; i < points.length; i += 2) context.lineTo(points[i]! + x, points[i + 1]! + y);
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
