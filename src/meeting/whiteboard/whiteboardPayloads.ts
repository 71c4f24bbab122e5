/*
 * Gives the types of what the whiteboard's actions carry, and adds them to the dispatcher's own
 * list so that a dispatch is checked against its type. It has no effect at run time. Actions about
 * a board or shape mostly wrap their fields in `data`, while those for tools and laser pointers
 * carry them directly.
 */
import type { Nothing } from '@/core/dispatcher';
import type {
  AnnotationMedium,
  Point,
  StrokeType,
  VectorTool,
  WhiteboardShape,
  WhiteboardTool,
} from './boards';
import type { ReceivedShape } from './wire';

interface OnBoard {
  readonly whiteboard_id: string;
}
interface OfShape extends OnBoard {
  readonly shape_id: string;
}

/** Everything that this client has in hand, and has not put down yet. */
export interface Stroke extends OnBoard {
  readonly id: string;
  readonly width: number;
  readonly colour: string;
  readonly strokeType: StrokeType;
  readonly participant_id: number;
  /**
   * A flat list, x and y in turn, as in [10, 20, 30, 40] for two points. The field is readonly but
   * the array is not, so points can be added in place.
   */
  readonly points: number[];
}

export interface TextPlaced extends OfShape, Point {
  readonly text: string;
  readonly width: number;
  readonly height: number;
  readonly font_size: number;
  readonly colour: string;
}

interface Pointer extends OnBoard {
  readonly participant_id: number;
}
interface PointerLook extends Pointer {
  readonly colour: string;
  readonly width: number;
}

/**
 * Merges with the interface in the dispatcher, so the module path and the name ActionPayloads must
 * match it exactly.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    WHITEBOARD_START_DRAW: {
      data: OnBoard & {
        id: string;
        point: Point;
        /**
         * Undefined when no tool is in hand.
         */
        kind: WhiteboardTool | undefined;
        colour: string;
        width: number;
      };
    };
    /**
     * The same stroke goes by `id` when it starts, by `stroke_id` here and by `shape_id` when the
     * mouse is released.
     */
    WHITEBOARD_DRAW: { data: OnBoard & { stroke_id: string; point: Point } };
    WHITEBOARD_MOUSE_UP: { data: OfShape };
    /** What is in hand goes back to where it came from. */
    WHITEBOARD_GIVE_UP: Nothing;
    WHITEBOARD_MOVE_SHAPE: { data: OfShape & Point };
    WHITEBOARD_REMOVE_SHAPE: { data: OfShape };
    WHITEBOARD_UNDO: { data: OnBoard };
    WHITEBOARD_ADD_TEXT: { data: TextPlaced };
    /**
     * Takes the complete text box, so whoever changes just a part has to fill in the rest before
     * dispatching.
     */
    WHITEBOARD_UPDATE_TEXT: { data: TextPlaced };
    WHITEBOARD_EDIT_TEXT: { data: OfShape & Point };
    WHITEBOARD_END_TEXT: { data: OnBoard };
    WHITEBOARD_START_ADD_VECTOR_SHAPE: {
      data: OfShape & Point & { colour: string; type: VectorTool; stroke_size: number };
    };
    WHITEBOARD_UPDATE_VECTOR: { data: OfShape & Point };
    WHITEBOARD_FINISH_DRAWING_VECTOR: { data: OfShape };
    WHITEBOARD_CLEAR: { data: { id: string } };
    /**
     * Not wrapped in `data`, unlike its neighbours.
     */
    WHITEBOARD_SET_DIMENSIONS: { id: string; width: number; height: number };
    /**
     * Still in the form of the service, whereas WHITEBOARD_RECEIVED carries shapes that are
     * already converted.
     */
    WHITEBOARD_UPDATED_SHAPE: { data: ReceivedShape };
    WHITEBOARD_PLACED_SHAPE: { data: OnBoard & { id: string; place: number } };
    WHITEBOARD_DESTROYED_SHAPE: { data: OnBoard & { id: string } };
    /** The whole board as the service has it. */
    WHITEBOARD_RECEIVED: { data: OnBoard & { shapes: readonly WhiteboardShape[] } };
    WHITEBOARD_PIN: Nothing;
    WHITEBOARD_UNPIN: Nothing;
    WHITEBOARD_TOGGLE_SHARED_WHITEBOARD: { data: { pinned: boolean } };
    WHITEBOARD_LASER_POINTER_ENTER: PointerLook;
    WHITEBOARD_LASER_POINTER_DOWN: PointerLook & { point: Point };
    WHITEBOARD_LASER_POINTER_UP: PointerLook & { point: Point };
    /**
     * Has no colour or width: those come when the pointer enters or is pressed.
     */
    WHITEBOARD_LASER_POINTER_MOVE: Pointer & { point: Point };
    WHITEBOARD_LASER_POINTER_LEAVE: Pointer;
    WHITEBOARD_CHANGE_PEN_COLOUR: { colour: string };
    /**
     * A range input gives its value as a string, and the size picker passes it on as it is.
     */
    WHITEBOARD_CHANGE_PEN_SIZE: { size: number | string };
    WHITEBOARD_CHANGE_TEXT_SIZE: { size: number | string };
    WHITEBOARD_CHANGE_ERASER_SIZE: { size: number | string };
    WHITEBOARD_CHANGE_VECTOR_SIZE: { size: number | string };
    WHITEBOARD_USE_POINTER: Nothing;
    WHITEBOARD_USE_PEN: Nothing;
    WHITEBOARD_USE_TEXT: Nothing;
    WHITEBOARD_USE_ERASER: Nothing;
    WHITEBOARD_USE_VECTOR_SHAPE: { shape: VectorTool };
    WHITEBOARD_MAKE_INACTIVE: Nothing;
    WHITEBOARD_CAPTURE_SCREENSHOT: Nothing;
    WHITEBOARD_CAPTURE_SCREENSHOT_ERROR: Nothing;
    WHITEBOARD_SET_ANNOTATION_MEDIUM: { data: { medium: AnnotationMedium } };
    WHITEBOARD_ANNOTATION_START: Nothing;
    WHITEBOARD_ANNOTATION_STOP: Nothing;
  }
}
