/*
 * Carries whiteboard changes both ways between the stores and `WhiteboardChannel`. Messages from
 * the channel pass through `listeners` and become dispatches; what the viewer does is dispatched
 * and, where it concerns others, sent with `tell`. A new shape is read back from the store by
 * `send`, so its dispatch has to come first. Strokes and vector shapes stay local until they are
 * finished. `subscribe` connects all of this and `unsubscribe` takes the same handlers off again.
 */
import { VideoType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { MediaActions, MediaStreamStore } from '@/media';
import { ConferenceCall, FullScreenActions, InCallModalActions, Presentations } from '@/meeting/state';
import type { AnnotationMedium, Point, TextShape, VectorTool } from './boards';
import { WhiteboardChannel, type WhiteboardMessages } from './WhiteboardChannel';
import { WhiteboardStore, type WhiteboardUndoEntry } from './WhiteboardStore';
import { WhiteboardToolStore } from './WhiteboardToolStore';
import type { TextPlaced } from './whiteboardPayloads';
import { fromWire, toWire } from './wire';

/** How long it is news where a person points. */
const POINTING_MS = 200;

/**
 * Mapped from the channel's messages, so a new kind of message without a listener here doesn't
 * compile. `full` is the one that is exempt.
 */
type Listeners = {
  readonly [E in Exclude<keyof WhiteboardMessages, 'full'>]: (message: WhiteboardMessages[E][0]) => void;
};

const listeners: Listeners = {
  update_shape: ({ data }) => dispatch({ type: 'WHITEBOARD_UPDATED_SHAPE', data }),
  destroy_shape: ({ data }) => dispatch({ type: 'WHITEBOARD_DESTROYED_SHAPE', data }),
  placed_shape: ({ data }) => dispatch({ type: 'WHITEBOARD_PLACED_SHAPE', data }),
  board({ data: { whiteboard_id, shapes } }) {
    // Shapes for which `fromWire` gives null or undefined become an empty list and drop out, so
    // one unknown shape doesn't cost the rest of the board.
    const known = shapes.flatMap((shape) => fromWire(shape) ?? []);
    dispatch({ type: 'WHITEBOARD_RECEIVED', data: { whiteboard_id, shapes: known } });
    // what a dead line has swallowed; the service knows a shape that comes twice
    for (const { id, place } of WhiteboardStore.getShapes(whiteboard_id))
      if (place === undefined) send(whiteboard_id, id);
  },
  // Whoever comes late or was cut off gets what is there now; what has gone meanwhile goes with it.
  boards: ({ data: { ids } }) => {
    // The set asks once for each board. If a and b are announced and b and c are filled here, a, b
    // and c are fetched; asking for c is how its emptiness becomes known.
    for (const id of new Set([...ids, ...WhiteboardStore.getFilled()])) reload(id);
  },
  pin_whiteboard: () => dispatch({ type: 'WHITEBOARD_PIN' }),
  disable_shared_whiteboard: () => dispatch({ type: 'WHITEBOARD_UNPIN' }),
  laser_pointer_enter: ({ data: { whiteboard_id, participant_id, colour, width } }) =>
    dispatch({ type: 'WHITEBOARD_LASER_POINTER_ENTER', whiteboard_id, participant_id, colour, width }),
  laser_pointer_down: ({ data: { x, y, ...data } }) =>
    dispatch({ type: 'WHITEBOARD_LASER_POINTER_DOWN', ...data, point: { x, y } }),
  laser_pointer_move: ({ data: { x, y, ...data } }) =>
    dispatch({ type: 'WHITEBOARD_LASER_POINTER_MOVE', ...data, point: { x, y } }),
  laser_pointer_up: ({ data: { x, y, ...data } }) =>
    dispatch({ type: 'WHITEBOARD_LASER_POINTER_UP', ...data, point: { x, y } }),
  laser_pointer_leave: ({ data: { whiteboard_id, participant_id } }) =>
    dispatch({ type: 'WHITEBOARD_LASER_POINTER_LEAVE', whiteboard_id, participant_id }),
};
/**
 * `Object.keys` is typed as plain strings, hence the cast. `subscribe` and `unsubscribe` both walk
 * this list, so they cover the same events.
 */
const events = Object.keys(listeners) as (keyof Listeners)[];

const tell = (action: string, data: object = {}) => WhiteboardChannel.perform(action, data);
const getOwnId = () => ConferenceCall.getParticipantId();
/**
 * Adds the viewer's own id and sends. Unlike strokes, pointer movements are not dispatched on this
 * path.
 */
const point = (action: string, data: object) =>
  WhiteboardChannel.perform(action, { ...data, participant_id: getOwnId() }, { within: POINTING_MS });

/** With the spotlight the button goes that puts the pen down: the tools would stay over whoever speaks next. */
function followSpotlight(): void {
  const isOnCamera =
    WhiteboardStore.isAnnotationActive() && WhiteboardStore.getAnnotationMedium() === 'camera';
  // Only the end of a spotlight puts the pen down; one that passes from a participant to another
  // leaves the tools as they are.
  if (isOnCamera && !ConferenceCall.getSpotlightedParticipantId()) WhiteboardActions.stopAnnotation();
}

/** What was drawn on the screen that the viewer shared before doesn't belong on the next one. */
function beginShare(): void {
  const board = WhiteboardStore.getVideoWhiteboardId(VideoType.DESKTOP, getOwnId() ?? 0);
  // A screen or second camera that is already being shared keeps its drawing, because the board is
  // cleared only when neither is running.
  const isSharing = MediaStreamStore.isScreenSharing() || MediaStreamStore.isSharing2ndCamera();
  if (board && !isSharing && WhiteboardStore.hasShapes(board)) WhiteboardActions.clear(board);
}

/** Asks for all that is on a board. */
function reload(whiteboard_id: string): void {
  // Returns nothing: the shapes come later as a `board` message, which `listeners` puts into the
  // store.
  tell('fetch_shapes', { whiteboard_id, participant_id: getOwnId() });
}

/** What was put on the board here goes to everybody. */
function send(whiteboard_id: string, shape_id: string): void {
  // Reads the store, so callers dispatch first. A shape that isn't there is silently left out, for
  // example one that was removed in the meantime.
  const shape = WhiteboardStore.getShape(whiteboard_id, shape_id);
  if (shape) tell('add_shape', toWire(shape, whiteboard_id));
}

/**
 * Tells the others what the undo did, not what was undone: "add" means that the shape is back in
 * the store and is sent whole, "delete" that it went. Otherwise the values in `from` are sent
 * again, and `words` wins where both have the same key.
 */
function sendUndo({ type, whiteboard_id, shape_id, ...entry }: WhiteboardUndoEntry): void {
  if (type === 'add') send(whiteboard_id, shape_id);
  if (type === 'delete') tell('destroy_shape', { shape_id, whiteboard_id });
  else if ('from' in entry) tell('update_shape', { whiteboard_id, shape_id, ...entry.from, ...entry.words });
}

/** Everything that people do on boards: drawn here first, then told to the others. */
export const WhiteboardActions = {
  subscribe(participant_token: string | undefined): void {
    // Listeners come before the subscription below, so that the `boards` message told on
    // connecting finds them in place. The cast is there because TypeScript can't tell in a loop
    // that event and listener belong together.
    for (const event of events) WhiteboardChannel.on(event, listeners[event] as never);
    WhiteboardStore.on('WHITEBOARD_UNDO', sendUndo);
    ConferenceCall.on('spotlight_participant_changed', followSpotlight);
    MediaStreamStore.on('START_SCREEN_SHARING', beginShare);
    WhiteboardChannel.subscribe({ participant_token });
  },
  unsubscribe(): void {
    WhiteboardChannel.unsubscribe();
    // `off` has to get the very function that `on` got, so these handlers must stay named
    // functions of the module; an inline arrow would remain registered.
    WhiteboardStore.off('WHITEBOARD_UNDO', sendUndo);
    ConferenceCall.off('spotlight_participant_changed', followSpotlight);
    MediaStreamStore.off('START_SCREEN_SHARING', beginShare);
    for (const event of events) WhiteboardChannel.off(event, listeners[event] as never);
  },
  reload,

  laserPointerEnter: (whiteboard_id: string, colour: string, width: number) =>
    point('laser_pointer_enter', { whiteboard_id, colour, width }),
  laserPointerDown: (whiteboard_id: string, x: number, y: number, colour: string, width: number) =>
    point('laser_pointer_down', { whiteboard_id, x, y, colour, width }),
  laserPointerMove: (whiteboard_id: string, x: number, y: number) =>
    point('laser_pointer_move', { whiteboard_id, x, y }),
  laserPointerUp: (whiteboard_id: string, x: number, y: number, colour: string, width: number) =>
    point('laser_pointer_up', { whiteboard_id, x, y, colour, width }),
  laserPointerLeave: (whiteboard_id: string) => point('laser_pointer_leave', { whiteboard_id }),

  // Tool, colour and width are read once, when the stroke begins. The moves that follow carry only
  // points.
  mouseDown: (whiteboard_id: string, id: string, x: number, y: number) =>
    dispatch({
      type: 'WHITEBOARD_START_DRAW',
      data: {
        ...{ whiteboard_id, id, point: { x, y } },
        kind: WhiteboardToolStore.getActiveTool(),
        colour: WhiteboardToolStore.getActiveToolColour(),
        width: WhiteboardToolStore.getActiveToolWidth(),
      },
    }),
  // Not told to the others, who get the whole stroke from `mouseUp`.
  mouseMove: (whiteboard_id: string, stroke_id: string, x: number, y: number) =>
    dispatch({ type: 'WHITEBOARD_DRAW', data: { whiteboard_id, stroke_id, point: { x, y } } }),
  /** The stroke in hand ends here, wherever the pen went. */
  mouseUp(whiteboard_id: string, shape_id: string): void {
    // Asked before the dispatch, which ends the stroke. A second call for the same stroke, or one
    // for a stroke that was given up, therefore sends nothing.
    const isInHand = WhiteboardStore.getStroke(whiteboard_id)?.id === shape_id;
    dispatch({ type: 'WHITEBOARD_MOUSE_UP', data: { whiteboard_id, shape_id } });
    if (isInHand) send(whiteboard_id, shape_id);
  },

  // The cast checks nothing: callers must start this only while a vector tool is active.
  startAddVectorShape: (whiteboard_id: string, shape_id: string, x: number, y: number) =>
    dispatch({
      type: 'WHITEBOARD_START_ADD_VECTOR_SHAPE',
      data: {
        ...{ whiteboard_id, shape_id, x, y },
        colour: WhiteboardToolStore.getActiveToolColour(),
        type: WhiteboardToolStore.getActiveTool() as VectorTool,
        stroke_size: WhiteboardToolStore.getActiveToolWidth(),
      },
    }),
  updateVector: (whiteboard_id: string, shape_id: string, x: number, y: number) =>
    dispatch({ type: 'WHITEBOARD_UPDATE_VECTOR', data: { whiteboard_id, shape_id, x, y } }),
  // The others see the shape from here on; until now `updateVector` has changed it only locally.
  finishDrawingVector(whiteboard_id: string, shape_id: string): void {
    dispatch({ type: 'WHITEBOARD_FINISH_DRAWING_VECTOR', data: { whiteboard_id, shape_id } });
    send(whiteboard_id, shape_id);
  },

  /** Lets go of the stroke or the shape in hand, as if it had never been begun. */
  giveUp: () => dispatch({ type: 'WHITEBOARD_GIVE_UP' }),

  removeShape(whiteboard_id: string, shape_id: string): void {
    dispatch({ type: 'WHITEBOARD_REMOVE_SHAPE', data: { whiteboard_id, shape_id } });
    tell('destroy_shape', { whiteboard_id, shape_id });
  },
  moveShape(whiteboard_id: string, shape_id: string, x: number, y: number): void {
    dispatch({ type: 'WHITEBOARD_MOVE_SHAPE', data: { whiteboard_id, shape_id, x, y } });
    tell('update_shape', { whiteboard_id, shape_id, x, y });
  },
  // Tells nobody itself. The store's own WHITEBOARD_UNDO event leads to `sendUndo`, which does.
  undo: (whiteboard_id: string) => dispatch({ type: 'WHITEBOARD_UNDO', data: { whiteboard_id } }),

  /** Opens the editor: for a new text at this point of the board, or one that stands there. */
  editText: (whiteboard_id: string, shape_id: string, { x, y }: Point) =>
    dispatch({ type: 'WHITEBOARD_EDIT_TEXT', data: { whiteboard_id, shape_id, x, y } }),
  /** Closes it, and leaves everything as it was. */
  endText: (whiteboard_id: string) => dispatch({ type: 'WHITEBOARD_END_TEXT', data: { whiteboard_id } }),
  addTextBox(
    whiteboard_id: string,
    shape_id: string,
    box: Pick<TextShape, 'text' | 'x' | 'y' | 'width' | 'height'> &
      Partial<Pick<TextShape, 'font_size' | 'colour'>>,
  ) {
    const font_size = WhiteboardToolStore.getTextSize();
    const colour = WhiteboardToolStore.getActiveToolColour();
    // `box` comes after the tool's values and overrides them: with a tool size of 24 and a box
    // size of 16 the text gets 16. The ids come last, so nothing in `box` can replace them.
    dispatch({ type: 'WHITEBOARD_ADD_TEXT', data: { font_size, colour, ...box, whiteboard_id, shape_id } });
    send(whiteboard_id, shape_id);
  },
  updateTextBox(
    whiteboard_id: string,
    shape_id: string,
    box: Pick<TextShape, 'text'> & Partial<Pick<TextShape, 'x' | 'y' | 'width' | 'height'>>,
  ) {
    const held = WhiteboardStore.getShape(whiteboard_id, shape_id);
    // The text may have been removed by somebody else while its editor was open; then there is
    // nothing to update and nothing is sent.
    if (held?.shape !== 'text') return;
    const { x, y, width, height, font_size, colour } = held;
    // What `box` leaves out stays as held: a text at 40, 60 that gets only x 50 ends at 50, 60.
    // Size and colour follow `box`, so an edit keeps them whatever the tools are set to now.
    const data: TextPlaced = {
      ...{ x, y, width, height },
      ...box,
      font_size,
      colour,
      whiteboard_id,
      shape_id,
    };
    dispatch({ type: 'WHITEBOARD_UPDATE_TEXT', data });
    tell('update_shape', data);
  },

  // The choices from here to `makeInactive` stay with the viewer: they are dispatched and not told
  // to the channel.
  changeColour: (colour: string) => dispatch({ type: 'WHITEBOARD_CHANGE_PEN_COLOUR', colour }),
  changePenSize: (size: number | string) => dispatch({ type: 'WHITEBOARD_CHANGE_PEN_SIZE', size }),
  changeTextSize: (size: number | string) => dispatch({ type: 'WHITEBOARD_CHANGE_TEXT_SIZE', size }),
  changeEraserSize: (size: number | string) => dispatch({ type: 'WHITEBOARD_CHANGE_ERASER_SIZE', size }),
  changeVectorSize: (size: number | string) => dispatch({ type: 'WHITEBOARD_CHANGE_VECTOR_SIZE', size }),
  selectLaserPointerTool: () => dispatch({ type: 'WHITEBOARD_USE_POINTER' }),
  selectPenTool: () => dispatch({ type: 'WHITEBOARD_USE_PEN' }),
  selectTextTool: () => dispatch({ type: 'WHITEBOARD_USE_TEXT' }),
  selectEraserTool: () => dispatch({ type: 'WHITEBOARD_USE_ERASER' }),
  selectVectorShapeTool: (shape: VectorTool) => dispatch({ type: 'WHITEBOARD_USE_VECTOR_SHAPE', shape }),
  makeInactive: () => dispatch({ type: 'WHITEBOARD_MAKE_INACTIVE' }),

  clear(id: string): void {
    dispatch({ type: 'WHITEBOARD_CLEAR', data: { id } });
    // Harmless extra work for `beginShare`, which clears a board without asking through the
    // dialog.
    InCallModalActions.hideConfirmClearWhiteboard();
    tell('clear_shapes', { id });
  },
  // Only told to the channel; unlike `clear`, it dispatches nothing here.
  clearVideoAnnotations: () => tell('clear_video_annotations'),
  setDimensions: (id: string, width: number, height: number) =>
    dispatch({ type: 'WHITEBOARD_SET_DIMENSIONS', id, width, height }),

  /** Opens the meeting's own board for everybody. One thing has the stage. */
  enableSharedWhiteboard(): void {
    // Without an id there is nothing to pin, so whatever is on the stage must not be stopped
    // either.
    const id = WhiteboardStore.getSharedId();
    if (!id) return;
    if (MediaStreamStore.isScreenSharing()) MediaActions.stopScreenSharing();
    if (Presentations.isActive('document')) Presentations.stop('document');
    tell('pin_whiteboard', { id });
    WhiteboardActions.selectPenTool();
    // Shows the board here at once, without waiting for a `pin_whiteboard` message.
    dispatch({ type: 'WHITEBOARD_TOGGLE_SHARED_WHITEBOARD', data: { pinned: true } });
  },
  disableSharedWhiteboard(): void {
    // Leaves the expanded view before the board goes, since the board may be what fills it.
    FullScreenActions.exitExpanded();
    tell('disable_shared_whiteboard');
    dispatch({ type: 'WHITEBOARD_TOGGLE_SHARED_WHITEBOARD', data: { pinned: false } });
  },

  setAnnotationMedium: (medium: AnnotationMedium) =>
    dispatch({ type: 'WHITEBOARD_SET_ANNOTATION_MEDIUM', data: { medium } }),
  startAnnotation: () => dispatch({ type: 'WHITEBOARD_ANNOTATION_START' }),
  stopAnnotation: () => dispatch({ type: 'WHITEBOARD_ANNOTATION_STOP' }),
};
