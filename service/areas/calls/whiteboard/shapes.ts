import { z } from 'zod';
import type { ReceivedShape } from '../../../../src/meeting/whiteboard/wire';

/** Far beyond the edge of any board. */
const Length = z.number().min(-20_000).max(20_000);
const Size = z.number().min(0).max(20_000);
const Colour = z.string().regex(/^#[0-9a-f]{3,8}$/i);
const Id = z.string().min(1).max(100);
export const BoardId = z.string().min(1).max(100);

const Words = z.string().max(5_000);

const Drawn = z.object({
  whiteboard_id: BoardId,
  shape_id: Id,
  x: Length,
  y: Length,
  colour: Colour,
  stroke_type: z.enum(['source-over', 'destination-out']).default('source-over'),
});

/** A shape as clients send it. Who drew it is known without their word. */
export const NewShape = z.discriminatedUnion('shape', [
  Drawn.extend({
    shape: z.literal('line'),
    // a quarter of an hour without lifting the pen
    points: z
      .array(Length)
      .min(2)
      .max(100_000)
      .refine(({ length }) => length % 2 === 0),
    width: Size,
  }),
  Drawn.extend({
    shape: z.literal('vector'),
    vector_type: z.enum(['LINE', 'ARROW', 'RECT', 'RECT_FILLED', 'CIRCLE', 'CIRCLE_FILLED']),
    // none until it was dragged out
    points: z.array(Length).refine(({ length }) => length === 0 || length === 4),
    width: Size,
    height: Size,
    stroke_size: Size,
  }),
  Drawn.extend({ shape: z.literal('text'), text: Words, font_size: Size, width: Size, height: Size }),
]);

/** A shape that its author has moved or rewritten. */
export const ChangedShape = z.object({
  whiteboard_id: BoardId,
  shape_id: Id,
  x: Length.optional(),
  y: Length.optional(),
  width: Size.optional(),
  height: Size.optional(),
  text: Words.optional(),
});

export const NamedShape = z.object({ whiteboard_id: BoardId, shape_id: Id });

export const Pointing = z.object({
  whiteboard_id: BoardId,
  x: Length.optional(),
  y: Length.optional(),
  colour: Colour.optional(),
  width: Size.optional(),
});

/** The same shape as clients receive it. */
export function received(
  { shape_id: id, colour: stroke, ...shape }: z.infer<typeof NewShape>,
  participant_id: number,
  place: number,
): ReceivedShape {
  const all = { id, stroke, participant_id, place };
  if (shape.shape === 'line') {
    const { width: stroke_width, ...line } = shape;
    return { ...line, ...all, stroke_width };
  }
  if (shape.shape === 'text') return { ...shape, ...all };
  const { vector_type: type, ...vector } = shape;
  return { ...vector, ...all, type };
}
