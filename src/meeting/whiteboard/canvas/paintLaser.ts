import { DECAY_STEPS, type LaserSession } from '../LaserPointers';

/** In board pixels. */
const NAME_SIZE = 22;
/** In those of the screen: on a phone the board is small. */
const LEAST_NAME_SIZE = 11;

/** Who points, beside where they do. */
export function paintName(
  context: CanvasRenderingContext2D,
  { colour, points: [newest], decayStep }: LaserSession,
  name: string,
  { fontFamily, scale }: { fontFamily: string; scale: number },
): void {
  if (!newest || decayStep > 0) return;
  context.font = `600 ${Math.max(NAME_SIZE, LEAST_NAME_SIZE / scale)}px ${fontFamily}`;
  context.fillStyle = colour;
  context.fillText(name, newest.x + 18, newest.y - 10);
}

/** A tail of dots that shrink, a line, or the dots into which the line falls. In board pixels. */
export function paintLaser(
  context: CanvasRenderingContext2D,
  { colour, width, style, points, decayStep }: LaserSession,
): void {
  context.fillStyle = colour;
  context.strokeStyle = colour;
  if (style === 'stroke' && decayStep === 0) {
    context.lineWidth = width;
    context.lineCap = 'round';
    context.lineJoin = 'round';
    context.beginPath();
    for (const { x, y } of points) context.lineTo(x, y);
    context.lineTo(points.at(-1)!.x + 0.01, points.at(-1)!.y);
    context.stroke();
    return;
  }
  for (const [i, { x, y }] of points.entries()) {
    const left =
      style === 'tail' ? (points.length - i) / points.length : (DECAY_STEPS - decayStep) / DECAY_STEPS;
    context.beginPath();
    context.arc(x, y, (width / (style === 'tail' ? 2 : 3)) * left ** 2, 0, 2 * Math.PI);
    context.fill();
  }
}
