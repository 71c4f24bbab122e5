/*
 * Keeps the shapes, size, undo entries and edited text of each board, by board id, along with what
 * is being annotated. Actions come in through receive, which holds most of them back until the
 * conference call is loaded, and the handlers then replace a whole board at a time through
 * #change. A stroke or vector in progress stays in a private field, is announced by events, and
 * becomes a shape with an undo entry when it ends. Changes that arrive from the service go into
 * the same shapes but leave no undo entry. Reading an unknown board gives an empty one.
 */
import { castDraft, type Draft } from 'immer';
import { type AnyAction, Dispatcher, type StoreEvents } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { ConferenceCall, InCallStore } from '@/meeting/state';
import {
  type AnnotationMedium,
  type Point,
  putShape,
  sharedBoardId,
  type TextShape,
  type VectorShape,
  videoBoardId,
  type WhiteboardShape,
} from './boards';
import { LaserPointers } from './LaserPointers';
import type { Stroke, TextPlaced } from './whiteboardPayloads';
import { fromWire } from './wire';

/** What undoing takes back: something that this client added or removed, or where (and what) something of its own was. */
export type WhiteboardUndoEntry =
  | { readonly type: 'delete'; readonly shape_id: string; readonly whiteboard_id: string }
  | {
      /**
       * The whole shape is kept here, because it is gone from the board by the time it is wanted
       * back.
       */
      readonly type: 'add';
      readonly shape_id: string;
      readonly whiteboard_id: string;
      readonly shape: WhiteboardShape;
    }
  | {
      /**
       * Serves for a move and for a rewriting alike: the old corner is in from, and for a text the
       * old words and their size are in words.
       */
      readonly type: 'move';
      readonly shape_id: string;
      readonly whiteboard_id: string;
      readonly from: Point;
      readonly words?: Pick<TextShape, 'text' | 'width' | 'height'>;
    };

/**
 * Wrapped in an object of its own so that it can be spread into a move entry; for other shapes an
 * empty object is spread instead and words stays absent.
 */
const wordsOf = ({ text, width, height }: TextShape) => ({ words: { text, width, height } });

/**
 * The id may belong to a text that is not on the board yet: a new text gets its id when editing
 * begins, and its shape when the words are put down.
 */
interface EditedText extends Point {
  readonly shape_id: string;
}

interface Board {
  /** In board pixels, in which all shapes are counted. */
  readonly width: number;
  readonly height: number;
  /** Whether that is its real size. */
  readonly hasResized: boolean;
  /** The service has said what is on it; from then on every change comes by itself. */
  readonly isLoaded: boolean;
  /**
   * In drawing order: a new shape is sorted in by its place, and those without a place go to the
   * end.
   */
  readonly shapes: readonly WhiteboardShape[];
  /**
   * Oldest first. An entry whose shape has changed hands meanwhile may stay in the list;
   * #getUndoable passes over it.
   */
  readonly undoQueue: readonly WhiteboardUndoEntry[];
  readonly editText?: EditedText | undefined;
}

/**
 * A board has no record until something first changes on it, so boards should be read through
 * getSize and not by index.
 */
interface WhiteboardState {
  readonly boards: Readonly<Record<string, Board>>;
  readonly medium: AnnotationMedium | undefined;
  readonly isAnnotating: boolean;
  readonly isSharedActive: boolean;
}

interface WhiteboardEvents extends StoreEvents {
  /** The stroke in hand got longer. */
  WHITEBOARD_DRAW: [stroke: Stroke];
  /** The shape in hand was dragged out, or put down. */
  WHITEBOARD_UPDATE_VECTOR: [];
  /** The stroke in hand is no more. */
  WHITEBOARD_GIVE_UP: [];
  /**
   * Carries the entry that was taken back, since by then it is no longer in the queue.
   */
  WHITEBOARD_UNDO: [entry: WhiteboardUndoEntry];
  /** A pointer has moved on this board. */
  WHITEBOARD_LASER: [whiteboardId: string];
}

/**
 * The start is kept apart from x and y because dragging can shift those to a corner or a centre,
 * and the next movement must again be measured from where the press was.
 */
type VectorInHand = VectorShape & { readonly whiteboard_id: string; readonly start: Point };

/**
 * One constant object for every unknown board, so that repeated reads give the same empty arrays
 * and not fresh ones that would look like a change.
 */
const NEW_BOARD: Board = {
  width: 10,
  height: 10,
  hasResized: false,
  isLoaded: false,
  shapes: [],
  undoQueue: [],
};
/**
 * Set directly and not fitted into MOST, whose height it exceeds.
 */
const SHARED_SIZE = { width: 1400, height: 1050 };
/** What is laid over a picture has its shape, and at most this size. */
const MOST = { width: 2000, height: 1000 };

/**
 * Every board of the meeting: its own, and the layers over what people show. What somebody has in hand lies outside the
 * state: a movement of the pen is announced by an event of its own, so that only the board is drawn.
 */
class Whiteboards extends InCallStore<WhiteboardState, WhiteboardEvents> {
  /**
   * Its points array grows in place while drawing; the same object is handed out with each event.
   */
  #stroke: Stroke | undefined;
  /**
   * Unlike the stroke, this is replaced by a new object on each movement.
   */
  #vector: VectorInHand | undefined;
  #lasers = new LaserPointers();

  constructor(dispatcher = Dispatcher) {
    super({ boards: {}, medium: undefined, isAnnotating: false, isSharedActive: false }, dispatcher);
  }

  /**
   * What lies outside the state has to be cleared by hand here, before the base class sees the
   * action. A reset passes even when no call is loaded, and so does the action that brings the
   * call, as otherwise the first one could not get in. Anything else that arrives outside a call
   * is dropped.
   */
  protected override receive(action: AnyAction): void {
    const isReset = action.type === 'RESET_CONFERENCE_CALL_STORES' || action.type === 'ACCOUNT_SIGN_OUT';
    if (isReset) {
      this.#stroke = undefined;
      this.#vector = undefined;
      this.#lasers = new LaserPointers();
    }
    if (isReset || action.type === 'RECEIVE_CONFERENCE_CALL' || ConferenceCall.isLoaded())
      super.receive(action);
  }

  protected override handlers = this.handle({
    // The shared board's id is made from the call and the viewer in it, so ConferenceCall has to
    // handle this same action first. Once the size is set, later arrivals of the call leave the
    // board alone.
    RECEIVE_CONFERENCE_CALL: (state) => {
      this.waitFor(ConferenceCall);
      const id = this.getSharedId();
      if (id && !this.hasResized(id)) this.#change(state, id, () => ({ ...SHARED_SIZE, hasResized: true }));
    },

    // The picture is scaled, up or down, until it touches one of the limits. 800 by 200 gives the
    // factors 2.5 and 5, so 2.5 is taken and the board is 2000 by 500; 500 by 500 gives 4 and 2
    // and becomes 1000 by 1000.
    WHITEBOARD_SET_DIMENSIONS: (state, { id, width, height }) => {
      // Written as a negated comparison so that NaN is turned away together with zero and negative
      // sizes.
      if (!(width > 0 && height > 0)) return;
      const factor = Math.min(MOST.width / width, MOST.height / height);
      const size = { width: Math.floor(width * factor), height: Math.floor(height * factor) };
      const held = this.state.boards[id];
      // A very thin picture can round down to nothing: 1 by 5000 is scaled by 0.2, and its width
      // becomes 0.
      if (!size.width || !size.height) return;
      // The same size reported again must not make a new board object, or whoever watches it would
      // draw for nothing.
      if (held?.hasResized && held.width === size.width && held.height === size.height) return;
      Logger.info(`Whiteboard ${id} => ${size.width}x${size.height}`);
      this.#change(state, id, () => ({ ...size, hasResized: true }));
    },

    // The stroke begins with a single point and is not on the board's list yet. An eraser differs
    // from a pen just in its strokeType, and both end up as line shapes.
    WHITEBOARD_START_DRAW: (_, { data }, emit) => {
      const { id, whiteboard_id, kind, colour, width, point } = data;
      this.#stroke = {
        id,
        whiteboard_id,
        colour,
        width,
        strokeType: kind === 'ERASER' ? 'destination-out' : 'source-over',
        participant_id: this.#getOwnId(),
        points: [point.x, point.y],
      };
      emit('WHITEBOARD_DRAW', this.#stroke);
    },
    // Points for another board, or for a stroke that has ended or been replaced, are ignored.
    WHITEBOARD_DRAW: (_, { data: { whiteboard_id, stroke_id, point } }, emit) => {
      const stroke = this.getStroke(whiteboard_id);
      if (stroke?.id !== stroke_id) return;
      // Appending avoids copying a long stroke for each point. As the array stays the same, the
      // event is what tells listeners that it grew.
      stroke.points.push(point.x, point.y);
      emit('WHITEBOARD_DRAW', stroke);
    },
    WHITEBOARD_MOUSE_UP: (state, { data }) => this.#endStroke(state, data),

    // The empty points mark a shape that has not been dragged yet; finishing looks at them to tell
    // a press from a drag.
    WHITEBOARD_START_ADD_VECTOR_SHAPE: (_, { data }, emit) => {
      const { whiteboard_id, shape_id: id, x, y, colour, type, stroke_size } = data;
      this.#vector = {
        ...{ whiteboard_id, id, x, y, colour, type, stroke_size, start: { x, y } },
        ...{ shape: 'vector', strokeType: 'source-over', participant_id: this.#getOwnId() },
        ...{ width: 0, height: 0, points: [] },
      };
      emit('WHITEBOARD_UPDATE_VECTOR');
    },
    WHITEBOARD_UPDATE_VECTOR: (_, { data: { whiteboard_id, shape_id, x, y } }, emit) => {
      const vector = this.getDrawingVector(whiteboard_id);
      if (vector?.id !== shape_id) return;
      // dragOut returns no start, so the one from the press survives the spread.
      this.#vector = { ...vector, ...dragOut(vector, { x, y }) };
      emit('WHITEBOARD_UPDATE_VECTOR');
    },
    // The hand is emptied before anything is checked, so a finish that names another board or
    // shape also lets go of what was held, and adds nothing.
    WHITEBOARD_FINISH_DRAWING_VECTOR: (state, { data: { whiteboard_id, shape_id } }, emit) => {
      const vector = this.#vector;
      this.#vector = undefined;
      emit('WHITEBOARD_UPDATE_VECTOR');
      if (vector?.whiteboard_id !== whiteboard_id || vector.id !== shape_id) return;
      // a mere press leaves nothing that anybody could see, or take back
      if (vector.points.length === 0) return;
      // The board id and the start belong to the dragging alone and are taken off before the shape
      // is stored.
      const { whiteboard_id: _id, start: _start, ...shape } = vector;
      this.#add(state, whiteboard_id, shape);
    },

    // Nothing was added to a board while drawing, so emptying the hand is enough and no undo entry
    // is needed. Both events are sent, whichever of the two was held.
    WHITEBOARD_GIVE_UP: (_state, _action, emit) => {
      this.#stroke = undefined;
      this.#vector = undefined;
      emit('WHITEBOARD_GIVE_UP');
      emit('WHITEBOARD_UPDATE_VECTOR');
    },

    // Notes where the editor is to open; the shapes stay as they are until the text is put down.
    WHITEBOARD_EDIT_TEXT: (state, { data: { whiteboard_id, shape_id, x, y } }) =>
      this.#change(state, whiteboard_id, () => ({ editText: { shape_id, x, y } })),
    WHITEBOARD_END_TEXT: (state, { data: { whiteboard_id } }) =>
      this.#change(state, whiteboard_id, () => ({ editText: undefined })),
    WHITEBOARD_ADD_TEXT: (state, { data }) => this.#putText(state, data),
    WHITEBOARD_UPDATE_TEXT: (state, { data }) => this.#putText(state, data),

    // The old position, and for a text its words, are read before the change, so that one kind of
    // entry can restore either.
    WHITEBOARD_MOVE_SHAPE: (state, { data: { whiteboard_id, shape_id, x, y } }) => {
      const shape = this.getShape(whiteboard_id, shape_id);
      if (!shape) return;
      const from = { x: shape.x, y: shape.y };
      const words = shape.shape === 'text' ? wordsOf(shape) : {};
      this.#change(state, whiteboard_id, ({ shapes, undoQueue }) => ({
        shapes: putShape(shapes, { ...shape, x, y }),
        undoQueue: [...undoQueue, { type: 'move', shape_id, whiteboard_id, from, ...words }],
      }));
    },
    // The undo entry keeps the shape itself, and a shape that is already gone leaves no entry
    // behind.
    WHITEBOARD_REMOVE_SHAPE: (state, { data: { whiteboard_id, shape_id } }) => {
      const held = this.getShape(whiteboard_id, shape_id);
      if (!held) return;
      // it comes back on top: the service gives it another place
      const { place: _place, ...shape } = held;
      this.#change(state, whiteboard_id, ({ shapes, undoQueue }) => ({
        shapes: shapes.filter((one) => one !== held),
        undoQueue: [...undoQueue, { type: 'add', shape_id, whiteboard_id, shape }],
      }));
    },
    // Cutting the queue at the entry also drops the newer ones, which were passed over because
    // they can't be taken back. With entries a, b and c, where c has lost its shape, b is undone
    // and a remains.
    WHITEBOARD_UNDO: (state, { data: { whiteboard_id } }, emit) => {
      const entry = this.#getUndoable(whiteboard_id);
      if (!entry) return;
      this.#change(state, whiteboard_id, ({ shapes, undoQueue }) => ({
        undoQueue: undoQueue.slice(0, undoQueue.lastIndexOf(entry)),
        shapes: takeBack(shapes, entry),
      }));
      emit('WHITEBOARD_UNDO', entry);
    },
    // The undo entries go with the shapes, while the board's size and an open text editor stay.
    WHITEBOARD_CLEAR: (state, { data: { id } }) =>
      this.#change(state, id, () => ({ shapes: [], undoQueue: [] })),

    // What fromWire can't turn into a shape is skipped. No undo entry is made, as this is not an
    // act of the viewer here.
    WHITEBOARD_UPDATED_SHAPE: (state, { data }) => {
      const shape = fromWire(data);
      if (shape)
        this.#change(state, data.whiteboard_id, ({ shapes }) => ({ shapes: putShape(shapes, shape) }));
    },
    // Only the place is filled in. putShape leaves a shape that it already holds at its index in
    // the list.
    WHITEBOARD_PLACED_SHAPE: (state, { data: { whiteboard_id, id, place } }) => {
      const shape = this.getShape(whiteboard_id, id);
      if (shape)
        this.#change(state, whiteboard_id, ({ shapes }) => ({
          shapes: putShape(shapes, { ...shape, place }),
        }));
    },
    // Looking first avoids a new board object when the shape is already gone. Undo entries for it
    // may remain and are passed over later.
    WHITEBOARD_DESTROYED_SHAPE: (state, { data: { whiteboard_id, id } }) => {
      if (this.getShape(whiteboard_id, id))
        this.#change(state, whiteboard_id, ({ shapes }) => ({
          shapes: shapes.filter((one) => one.id !== id),
        }));
    },
    WHITEBOARD_RECEIVED: (state, { data: { whiteboard_id, shapes: received } }) => {
      // what was drawn a moment ago is still on its way there
      const known = new Set(received.map(({ id }) => id));
      this.#change(state, whiteboard_id, ({ shapes, undoQueue }) => {
        // With A placed and B unplaced here, and A and C received, B is kept and the list becomes
        // A, C, B. A placed shape that is missing from the received list is let go.
        const onTheWay = shapes.filter(({ id, place }) => place === undefined && !known.has(id));
        for (const { id } of onTheWay) known.add(id);
        return {
          isLoaded: true,
          shapes: [...received, ...onTheWay],
          // else whoever draws looks for each of them anew, stroke after stroke
          undoQueue: undoQueue.filter(({ shape_id }) => known.has(shape_id)),
        };
      });
    },

    WHITEBOARD_PIN: (state) => {
      state.isSharedActive = true;
    },
    WHITEBOARD_UNPIN: (state) => {
      state.isSharedActive = false;
    },
    WHITEBOARD_TOGGLE_SHARED_WHITEBOARD: (state, { data: { pinned } }) => {
      state.isSharedActive = pinned;
    },
    // Hearing of the same medium again must not end annotating; a different one does.
    WHITEBOARD_SET_ANNOTATION_MEDIUM: (state, { data: { medium } }) => {
      if (medium === state.medium) return;
      state.medium = medium;
      state.isAnnotating = false;
    },
    WHITEBOARD_ANNOTATION_START: (state) => {
      state.isAnnotating = true;
    },
    WHITEBOARD_ANNOTATION_STOP: (state) => {
      state.isAnnotating = false;
    },

    WHITEBOARD_LASER_POINTER_ENTER: (_, { whiteboard_id: board, participant_id, ...look }) =>
      this.#lasers.begin(board, participant_id, 'tail', look),
    WHITEBOARD_LASER_POINTER_DOWN: (_, { whiteboard_id: board, participant_id, ...look }) =>
      this.#lasers.begin(board, participant_id, 'stroke', look),
    WHITEBOARD_LASER_POINTER_UP: (_, { whiteboard_id: board, participant_id, ...look }) =>
      this.#lasers.begin(board, participant_id, 'tail', look),
    // The event depends on what move answers, so a movement that it doesn't take up causes no
    // drawing.
    WHITEBOARD_LASER_POINTER_MOVE: (_, { whiteboard_id: board, participant_id, point }, emit) => {
      if (this.#lasers.move(board, participant_id, point)) emit('WHITEBOARD_LASER', board);
    },
    WHITEBOARD_LASER_POINTER_LEAVE: (_, { whiteboard_id: board, participant_id }, emit) => {
      this.#lasers.end(board, participant_id);
      emit('WHITEBOARD_LASER', board);
    },
  });

  /**
   * Answers the whole board, not just its size, and falls back to NEW_BOARD; the readers below
   * rely on that and need no check of their own.
   */
  getSize = (id: string) => this.state.boards[id] ?? NEW_BOARD;
  hasResized = (id: string) => this.getSize(id).hasResized;
  isLoaded = (id: string) => this.getSize(id).isLoaded;
  getShapes = (id: string) => this.getSize(id).shapes;
  getShape = (id: string, shapeId: string) => this.getShapes(id).find((one) => one.id === shapeId);
  hasShapes = (id: string | undefined) => id !== undefined && this.getShapes(id).length > 0;
  sharedHasShapes = () => this.hasShapes(this.getSharedId());
  /** Boards on which there is something, as far as this client knows. */
  getFilled = () => Object.keys(this.state.boards).filter(this.hasShapes);
  canUndo = (id: string) => this.#getUndoable(id) !== undefined;
  getEditedText = (id: string) => this.getSize(id).editText;

  /**
   * Answers for the one board that the stroke is on, so that other boards don't draw it too.
   */
  getStroke = (id: string) => (this.#stroke?.whiteboard_id === id ? this.#stroke : undefined);
  getDrawingVector = (id: string) => (this.#vector?.whiteboard_id === id ? this.#vector : undefined);
  getLaserPointers = (id: string) => this.#lasers.getAllSessions(id);
  /** Whether the viewer has a pen or a shape in hand here: nothing may come between. */
  isDrawing = () => this.#stroke !== undefined || this.#vector !== undefined;

  getAnnotationMedium = () => this.state.medium;
  isAnnotationActive = () => this.state.isAnnotating;
  isSharedWhiteboardActive = () => this.state.isSharedActive;

  /** Nothing before the meeting is known, and the viewer in it. */
  getSharedId = (): string | undefined => {
    const id = ConferenceCall.isLoaded() ? ConferenceCall.get('id') : undefined;
    return id && ConferenceCall.getParticipantId() !== undefined ? sharedBoardId(id) : undefined;
  };
  /**
   * Undefined without a loaded call or without a video type, so callers have to be ready for a
   * video that has no board.
   */
  getVideoWhiteboardId = (videoType: Parameters<typeof videoBoardId>[0], participantId: number) => {
    const id = ConferenceCall.isLoaded() ? ConferenceCall.get('id') : undefined;
    return id ? videoBoardId(videoType, participantId, id) : undefined;
  };

  /** People move and rewrite what is their own; what was erased stays where it was. */
  isDraggable = ({ strokeType, participant_id }: WhiteboardShape) =>
    strokeType === 'source-over' && participant_id === this.#getOwnId();

  /**
   * While the participant is unknown this is NaN, which equals nothing, so isDraggable is then
   * false for every shape.
   */
  #getOwnId = () => Number(ConferenceCall.getParticipantId());

  /** The newest thing that can be taken back: what others cleared meanwhile can't. */
  #getUndoable(id: string): WhiteboardUndoEntry | undefined {
    // A removal can be undone while its shape is missing, an addition or a move while its shape is
    // there. An entry of type add whose shape is back on the board is therefore skipped, as is a
    // delete or move whose shape has gone.
    return this.getSize(id).undoQueue.findLast(
      ({ type, shape_id }) => (type === 'add') === !this.getShape(id, shape_id),
    );
  }

  /** What a board becomes is put together by hand: a draft of thousands of shapes would take longer than the change. */
  #change(state: Draft<WhiteboardState>, id: string, change: (board: Board) => Partial<Board>): void {
    // Read from the state and not from the draft, so a second call for the same board in one
    // handler would start from the old board and lose the first change. Each handler puts its
    // whole change into one call.
    const board = this.getSize(id);
    state.boards[id] = castDraft({ ...board, ...change(board) });
  }

  /**
   * The entry is named for what undoing will do: adding a shape is taken back by a delete.
   */
  #add(state: Draft<WhiteboardState>, whiteboard_id: string, shape: WhiteboardShape): void {
    this.#change(state, whiteboard_id, ({ shapes, undoQueue }) => ({
      shapes: putShape(shapes, shape),
      undoQueue: [...undoQueue, { type: 'delete', shape_id: shape.id, whiteboard_id }],
    }));
  }

  /**
   * The hand is emptied first, so a stroke that doesn't match the given board and id is dropped
   * and not stored.
   */
  #endStroke(state: Draft<WhiteboardState>, data: { whiteboard_id: string; shape_id: string }): void {
    const stroke = this.#stroke;
    this.#stroke = undefined;
    if (stroke?.whiteboard_id !== data.whiteboard_id || stroke.id !== data.shape_id) return;
    const { id, colour, strokeType, participant_id, width: stroke_width, points } = stroke;
    // From here on the points belong to the state, so the array that was extended in place is
    // frozen; another push would throw.
    const shape = { id, colour, strokeType, participant_id, stroke_width, points: Object.freeze(points) };
    // The points are already board coordinates, so the offset starts at zero and changes when the
    // line is moved.
    this.#add(state, stroke.whiteboard_id, { shape: 'line', x: 0, y: 0, ...shape });
  }

  /**
   * Adding and updating run through here alike; whether the id is already on the board decides
   * what undoing will do. The id has to be that of a text, because the cast doesn't check it.
   * Putting the text down also closes the editor.
   */
  #putText(state: Draft<WhiteboardState>, { whiteboard_id, shape_id, ...data }: TextPlaced): void {
    const held = this.getShape(whiteboard_id, shape_id) as TextShape | undefined;
    const shape: TextShape = {
      ...{ ...data, id: shape_id, shape: 'text', strokeType: 'source-over' },
      participant_id: this.#getOwnId(),
    };
    // A rewritten text gets a move entry with its old corner and words; a new one is simply
    // deleted by undoing.
    const entry: WhiteboardUndoEntry = held
      ? { type: 'move', shape_id, whiteboard_id, from: { x: held.x, y: held.y }, ...wordsOf(held) }
      : { type: 'delete', shape_id, whiteboard_id };
    this.#change(state, whiteboard_id, ({ shapes, undoQueue }) => ({
      shapes: putShape(shapes, shape),
      undoQueue: [...undoQueue, entry],
      editText: undefined,
    }));
  }
}

/**
 * A move needs its shape to be on the board, which #getUndoable has made sure of; without it the
 * result would have no id. For an add, the shape has no place and so goes on top. Where no words
 * were kept, spreading undefined changes nothing.
 */
function takeBack(shapes: readonly WhiteboardShape[], entry: WhiteboardUndoEntry) {
  if (entry.type === 'add') return putShape(shapes, entry.shape);
  if (entry.type === 'delete') return shapes.filter(({ id }) => id !== entry.shape_id);
  const shape = shapes.find(({ id }) => id === entry.shape_id);
  return putShape(shapes, { ...shape, ...entry.from, ...entry.words } as WhiteboardShape);
}

/** The corner from which a shape is drawn, its size, and where its far end is. */
function dragOut({ type, start }: VectorInHand, { x, y }: Point) {
  // Dragging from 100,100 to 40,160 gives a rectangle the corner 40,100, the size 60 by 60 and the
  // far point 0,60. A circle is anchored at its middle, 70,130, with the far point at -30,30. A
  // line stays anchored at its start, with the far point at -60,60.
  const corner = { x: Math.min(start.x, x), y: Math.min(start.y, y) };
  const width = Math.abs(x - start.x);
  const height = Math.abs(y - start.y);
  const isRound = type === 'CIRCLE' || type === 'CIRCLE_FILLED';
  const isLine = type === 'LINE' || type === 'ARROW';
  // The points below are relative to this anchor, so changing x and y is enough to move the whole
  // shape.
  const anchor = isLine ? start : isRound ? { x: corner.x + width / 2, y: corner.y + height / 2 } : corner;
  return { ...anchor, width, height, points: [0, 0, x - anchor.x, y - anchor.y] };
}

/**
 * One instance for the whole page, so everything that imports it shares the same boards and the
 * same hand.
 */
export const WhiteboardStore = new Whiteboards();
