/*
 * Builds the Konva node for one shape of a board. The kind of shape is settled first, and for
 * vector shapes then the type; each node gets the same basis of place and blending, to which its
 * branch adds geometry and colours.
 */
import type { Shape } from 'konva/lib/Shape';
import { Arrow } from 'konva/lib/shapes/Arrow';
import { Ellipse } from 'konva/lib/shapes/Ellipse';
import { Line } from 'konva/lib/shapes/Line';
import { Rect } from 'konva/lib/shapes/Rect';
import { Text } from 'konva/lib/shapes/Text';
import type { WhiteboardShape } from '../boards';

/** The head of an arrow, in board pixels. */
const ARROW_HEAD = 20;
/** The editor has the same. */
const LINE_HEIGHT = 1.4;

interface Options {
  readonly fontFamily: string;
  /** Words stay readable where the board is seen in a mirror. */
  readonly isMirrored: boolean;
}

/** What a shape looks like, in board pixels. */
export function shapeNode(shape: WhiteboardShape, { fontFamily, isMirrored }: Options): Shape {
  const { x, y, colour, strokeType } = shape;
  // The nodes take no part in Konva's hit detection, so finding the shape under a pointer can't
  // rely on them. The two other switches spare extra work when a shape has both fill and stroke.
  const all = {
    ...{ x, y, listening: false, perfectDrawEnabled: false, shadowForStrokeEnabled: false },
    globalCompositeOperation: strokeType,
  };
  const round = { lineCap: 'round', lineJoin: 'round' } as const;
  if (shape.shape === 'line') {
    const points = shape.points as number[];
    return new Line({ ...all, ...round, points, stroke: colour, strokeWidth: shape.stroke_width });
  }
  if (shape.shape === 'text') {
    const { text, font_size: fontSize, width } = shape;
    // Flipping happens around the left edge, so the offset moves the words back into their box: at
    // a width of 100, what was at 0 lands at 100, and the reverse.
    const mirror = isMirrored ? { scaleX: -1, offsetX: width } : {};
    return new Text({
      ...{ ...all, ...mirror, text, width, fontSize, fontFamily },
      ...{ fill: colour, lineHeight: LINE_HEIGHT },
    });
  }
  const { type, width, height, points, stroke_size } = shape;
  const stroke = { ...all, stroke: colour, strokeWidth: stroke_size };
  const fill = type.endsWith('_FILLED') ? { fill: colour } : {};
  switch (type) {
    case 'ARROW': {
      const head = { pointerLength: ARROW_HEAD, pointerWidth: ARROW_HEAD };
      return new Arrow({ ...stroke, ...round, ...head, fill: colour, points: points as number[] });
    }
    case 'LINE':
      return new Line({ ...stroke, ...round, fill: colour, points: points as number[] });
    case 'RECT':
    case 'RECT_FILLED':
      return new Rect({ ...stroke, ...fill, lineJoin: 'round', width, height });
    default:
      // Konva places an ellipse by its middle, so x and y are the centre here, not a corner.
      return new Ellipse({ ...stroke, ...fill, radiusX: width / 2, radiusY: height / 2 });
  }
}
