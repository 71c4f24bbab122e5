import type { VideoType } from '@/core/constants';

export const VECTOR_TOOLS = ['LINE', 'ARROW', 'RECT', 'RECT_FILLED', 'CIRCLE', 'CIRCLE_FILLED'] as const;
export type VectorTool = (typeof VECTOR_TOOLS)[number];
export type WhiteboardTool = 'LASER_POINTER' | 'PEN' | 'TEXT' | 'ERASER' | VectorTool;

/** What is drawn on: a person's camera, a shared screen or film, a page of a document. */
export type AnnotationMedium = 'camera' | 'screenshare' | 'docshare';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** An eraser's stroke cuts away what lies below it. */
export type StrokeType = 'source-over' | 'destination-out';

interface Drawn extends Point {
  readonly id: string;
  readonly colour: string;
  readonly strokeType: StrokeType;
  /** Who drew it. */
  readonly participant_id: number;
  /** Where the service has put it in the drawing order; nothing until it has. */
  readonly place?: number;
}

/** A stroke of the pen or the eraser. `x` and `y` are how far it was moved. */
export interface LineShape extends Drawn {
  readonly shape: 'line';
  /** x0, y0, x1, y1, … */
  readonly points: readonly number[];
  readonly stroke_width: number;
}

export interface VectorShape extends Drawn {
  readonly shape: 'vector';
  readonly type: VectorTool;
  readonly width: number;
  readonly height: number;
  /** From the anchor to the far point, relative to `x` and `y`; nothing until it was dragged out. */
  readonly points: readonly number[];
  readonly stroke_size: number;
}

export interface TextShape extends Drawn {
  readonly shape: 'text';
  readonly text: string;
  readonly font_size: number;
  readonly width: number;
  readonly height: number;
}

export type WhiteboardShape = LineShape | VectorShape | TextShape;

export const isVectorTool = (tool: unknown): tool is VectorTool => VECTOR_TOOLS.includes(tool as VectorTool);

/** The one board that a meeting has of its own. */
export const sharedBoardId = (conferenceId: number | string): string => `shared_${conferenceId}`;

/** The layer over what somebody shows: their camera ("camera"), their screen or a film ("desktop"). */
export const videoBoardId = (
  videoType: VideoType | '' | undefined,
  participantId: number,
  conferenceId: number | string,
): string | undefined => (videoType ? `video-${videoType}-${participantId}-${conferenceId}` : undefined);

/** The layer over a page, counted from 0. */
export const pageBoardId = (documentId: number | string, page: number): string =>
  `docshare_${documentId}_${page}`;

export type BoardType = 'shared' | 'video' | 'docshare' | 'unknown';

export const boardTypeOf = (id: string): BoardType =>
  id.startsWith('shared_')
    ? 'shared'
    : id.startsWith('video-')
      ? 'video'
      : id.startsWith('docshare_')
        ? 'docshare'
        : 'unknown';

/** In the order in which they are drawn. What the service hasn't placed yet lies on top. */
export function putShape(
  shapes: readonly WhiteboardShape[],
  shape: WhiteboardShape,
): readonly WhiteboardShape[] {
  const held = shapes.findIndex(({ id }) => id === shape.id);
  if (held >= 0) {
    const place = shape.place ?? shapes[held]!.place;
    return shapes.with(held, place === undefined ? shape : { ...shape, place });
  }
  if (shape.place === undefined) return [...shapes, shape];
  let end = shapes.length;
  while (end > 0 && (shapes[end - 1]!.place ?? Number.POSITIVE_INFINITY) > shape.place) end -= 1;
  return end === shapes.length ? [...shapes, shape] : shapes.toSpliced(end, 0, shape);
}
