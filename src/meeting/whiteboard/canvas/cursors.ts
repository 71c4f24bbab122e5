/*
 * Turns the tool in hand into a CSS cursor value, either a keyword or a ring drawn as an inline
 * SVG that points with its middle.
 */
import type { WhiteboardTool } from '../boards';

const drawn = (shapes: string, size: number) => {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">${shapes}</svg>`;
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}") ${size / 2} ${size / 2}, crosshair`;
};

const ring = (diameter: number, fill: string) => {
  // The diameter is kept between 6 and 100, and the 4 pixels on top leave room for the white
  // stroke, half of which lies outside the circle: a width of 2 gives a picture of 10 pixels with
  // a radius of 3.
  const size = Math.ceil(Math.min(Math.max(diameter, 6), 100)) + 4;
  const radius = (size - 4) / 2;
  const at = `cx="${size / 2}" cy="${size / 2}" r="${radius}"`;
  // seen on paper and on dark films
  return drawn(
    `<circle ${at} fill="${fill}" stroke="white" stroke-width="3"/><circle ${at} fill="none" stroke="#444"/>`,
    size,
  );
};

interface Look {
  /** What the tool leaves behind, in screen pixels. */
  readonly width: number;
  readonly colour: string;
}

/** The pointer says what it would leave behind. */
export function cursorOf(tool: WhiteboardTool | undefined, { width, colour }: Look): string {
  switch (tool) {
    case undefined:
      return '';
    case 'TEXT':
      return 'text';
    case 'ERASER':
      return ring(width, 'white');
    case 'LASER_POINTER':
      return ring(6, colour);
    case 'PEN':
      return ring(width, colour);
    default:
      return 'crosshair';
  }
}
