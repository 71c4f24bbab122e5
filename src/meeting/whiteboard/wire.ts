/*
 * Translates shapes between the form of the board and that of the service. The two directions are
 * not mirror images: a colour is sent as `colour` but comes back as `stroke`, and a line's
 * thickness leaves as `width` and returns as `stroke_width`. A new field therefore needs its name
 * settled in both functions.
 */
import type { StrokeType, VectorTool, WhiteboardShape } from './boards';

/** A shape as the service tells of it. It hears of one under other keys: see `toWire`. */
export interface ReceivedShape {
  readonly id: string;
  readonly whiteboard_id: string;
  readonly shape: WhiteboardShape['shape'];
  readonly x: number;
  readonly y: number;
  readonly stroke: string;
  readonly stroke_type: StrokeType;
  readonly participant_id: number;
  readonly place?: number;
  readonly points?: readonly number[];
  readonly stroke_width?: number;
  readonly type?: VectorTool;
  readonly stroke_size?: number;
  readonly width?: number;
  readonly height?: number;
  readonly text?: string;
  readonly font_size?: number;
}

/**
 * Leaves out `place`, which the service assigns.
 */
export function toWire(shape: WhiteboardShape, whiteboard_id: string): object {
  const { x, y, id: shape_id, colour, strokeType: stroke_type, participant_id } = shape;
  const all = { x, y, shape_id, shape: shape.shape, colour, whiteboard_id, stroke_type, participant_id };
  if (shape.shape === 'line') return { ...all, points: shape.points, width: shape.stroke_width };
  if (shape.shape === 'text') {
    const { text, font_size, width, height } = shape;
    return { ...all, text, font_size, width, height };
  }
  // What is left here is a vector, whose `type` is sent as `vector_type`.
  const { width, height, points, type: vector_type, stroke_size } = shape;
  return { ...all, width, height, points, vector_type, stroke_size };
}

/**
 * Fills in what the service left out, and gives undefined for a kind of shape it does not know, so
 * callers must check.
 */
export function fromWire(data: ReceivedShape): WhiteboardShape | undefined {
  const { id, x, y, stroke, stroke_type = 'source-over', place } = data;
  const { points = [], width = 0, height = 0 } = data;
  // The id may arrive as a string, and '1' would not equal the viewer's 1.
  const participant_id = Number(data.participant_id);
  const all = { id, x, y, colour: stroke, strokeType: stroke_type, participant_id, ...(place && { place }) };
  // Thousands of them arrive at once: the store looks no further into what is frozen. Freezing their points too would
  // make an object of each number.
  switch (data.shape) {
    case 'line':
      // The points are the received array itself, not a copy.
      return Object.freeze({ ...all, shape: 'line', points, stroke_width: data.stroke_width ?? 1 });
    case 'text': {
      const { text = '', font_size = 32 } = data;
      return Object.freeze({ ...all, shape: 'text', text, font_size, width, height });
    }
    case 'vector': {
      const { type = 'LINE', stroke_size = 1 } = data;
      return Object.freeze({ ...all, shape: 'vector', type, stroke_size, points, width, height });
    }
    default:
      return undefined;
  }
}
