import type { ReceivedShape } from '../../../../src/meeting/whiteboard/wire';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../meetings/Meeting';
import type { Visit } from '../meetings/visits';

/** A shape, with its place in the drawing order as its number. */
interface DrawnShape {
  id: number;
  meeting_id: number;
  /** The ids of the meeting and the board. */
  board: string;
  /** The ids of the meeting, the board and the shape. */
  key: string;
  shape: ReceivedShape;
}

declare module '../../../ground/area' {
  interface Tables {
    whiteboard_shapes: DrawnShape;
  }
}

/**
 * More than people draw in a day, on all boards of a meeting: 12,000 strokes of a hundred points. Whoever goes on by
 * hand ends there, before the boards fill the memory of all who look at them.
 */
const MOST_INK = 6_000_000;
/** The ink that a shape takes: its numbers and letters, and all that each one has. */
const inkOf = ({ points = [], text = '' }: ReceivedShape) => 300 + points.length + text.length;

/** The boards of all meetings, with their shapes and how much ink is on each. */
export class Boards {
  readonly #shapes: Service['tables']['whiteboard_shapes'];
  /** How much ink is on each board of a meeting. */
  readonly #filled = new Map<number, Map<string, number>>();

  constructor({ tables }: Pick<Service, 'tables'>) {
    this.#shapes = tables.whiteboard_shapes;
  }

  find(visit: Visit, whiteboardId: string, shapeId: string): DrawnShape | undefined {
    return this.#shapes.find({ key: `${boardKey(visit, whiteboardId)}/${shapeId}` })[0];
  }

  shapesOf(visit: Visit, whiteboardId: string): ReceivedShape[] {
    return this.#shapes.find({ board: boardKey(visit, whiteboardId) }).map(({ shape }) => shape);
  }

  /** The boards on which something is drawn. */
  used(visit: Visit): string[] {
    return [...this.#inkOf(visit).keys()];
  }

  private isFull(visit: Visit): boolean {
    return [...this.#inkOf(visit).values()].reduce((sum, one) => sum + one, 0) >= MOST_INK;
  }

  /** Keeps a new shape, or the new state of `held`; false where there is no room for it: the disk may be full too. */
  keep(visit: Visit, place: number, shape: ReceivedShape, held?: DrawnShape): boolean {
    const more = inkOf(shape) - (held ? inkOf(held.shape) : 0);
    if (more > 0 && this.isFull(visit)) return false;
    const board = boardKey(visit, shape.whiteboard_id);
    try {
      this.#shapes.put({
        id: place,
        meeting_id: visit.meeting.id,
        board,
        key: `${board}/${shape.id}`,
        shape,
      });
    } catch (error) {
      console.error('A shape could not be kept:', error);
      return false;
    }
    this.#count(visit, shape.whiteboard_id, more);
    return true;
  }

  remove(visit: Visit, { id, shape }: DrawnShape): void {
    this.#count(visit, shape.whiteboard_id, -inkOf(shape));
    this.#shapes.remove({ id });
  }

  clear(visit: Visit, whiteboardId: string): void {
    this.#shapes.remove({ board: boardKey(visit, whiteboardId) });
    this.#inkOf(visit).delete(whiteboardId);
  }

  forget({ id }: Meeting): void {
    this.#shapes.remove({ meeting_id: id });
    this.#filled.delete(id);
  }

  #inkOf({ meeting }: Visit): Map<string, number> {
    let boards = this.#filled.get(meeting.id);
    if (!boards) {
      boards = new Map();
      for (const { shape } of this.#shapes.find({ meeting_id: meeting.id }))
        boards.set(shape.whiteboard_id, (boards.get(shape.whiteboard_id) ?? 0) + inkOf(shape));
      this.#filled.set(meeting.id, boards);
    }
    return boards;
  }

  #count(visit: Visit, whiteboardId: string, more: number): void {
    const boards = this.#inkOf(visit);
    const now = (boards.get(whiteboardId) ?? 0) + more;
    if (now > 0) boards.set(whiteboardId, now);
    else boards.delete(whiteboardId);
  }
}

const boardKey = ({ meeting }: Visit, whiteboardId: string) => `${meeting.id}/${whiteboardId}`;
