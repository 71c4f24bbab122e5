/*
 * Keeps which drawing tool is chosen, and the colours and sizes that go with the tools. Handlers
 * change single fields in answer to toolbar actions, and also to board actions such as pinning,
 * annotating or adding a text, which WhiteboardStore handles for its own state. No tool at all is
 * a state of its own, in which things on the board can be chosen and moved. Screenshot actions
 * leave the state alone and are passed on as events with a message id.
 */
import { Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { type AnnotationMedium, isVectorTool, VECTOR_TOOLS, type WhiteboardTool } from './boards';
import './whiteboardPayloads';

interface WhiteboardToolState {
  readonly tool: WhiteboardTool | undefined;
  readonly colour: string;
  readonly laserColour: string;
  readonly penSize: number;
  readonly textSize: number;
  readonly vectorSize: number;
  readonly eraserSize: number;
  /** The last one seen, to notice a change. */
  readonly medium: AnnotationMedium | undefined;
}

interface WhiteboardToolEvents extends StoreEvents {
  WHITEBOARD_CAPTURE_SCREENSHOT: [message: MessageId];
  WHITEBOARD_CAPTURE_SCREENSHOT_ERROR: [message: MessageId];
}

/**
 * Also what signing out goes back to, so a new field needs its first value here to be reset as
 * well.
 */
const AT_FIRST: WhiteboardToolState = {
  tool: undefined,
  colour: '#000000',
  laserColour: '#f7412d',
  penSize: 5,
  textSize: 32,
  vectorSize: 3,
  eraserSize: 10,
  medium: undefined,
};

/**
 * Takes numbers and strings alike and cuts off the fraction: "12" gives 12 and 7.9 gives 7. Text
 * without a leading number gives NaN, which is stored as it is.
 */
const wholeSize = (size: number | string) => Number.parseInt(String(size), 10);

/** What people draw with, on every board. It belongs to the page: the next meeting finds the pen as this one left it. */
class WhiteboardTools extends Store<WhiteboardToolState, WhiteboardToolEvents> {
  constructor(dispatcher = Dispatcher) {
    super(AT_FIRST, dispatcher);
  }

  protected override handlers = this.handle({
    WHITEBOARD_CHANGE_PEN_COLOUR: (state, { colour }) => {
      state.colour = colour;
      // The laser has a colour of its own until a colour is first chosen; after that both are the
      // same.
      state.laserColour = colour;
      // Choosing a colour with nothing in hand takes up the pen, while a tool already chosen is
      // kept.
      state.tool ??= 'PEN';
    },
    WHITEBOARD_CHANGE_PEN_SIZE: (state, { size }) => {
      state.penSize = wholeSize(size);
    },
    WHITEBOARD_CHANGE_TEXT_SIZE: (state, { size }) => {
      state.textSize = wholeSize(size);
    },
    WHITEBOARD_CHANGE_ERASER_SIZE: (state, { size }) => {
      state.eraserSize = wholeSize(size);
    },
    WHITEBOARD_CHANGE_VECTOR_SIZE: (state, { size }) => {
      state.vectorSize = wholeSize(size);
    },
    // somebody else has opened the board: whoever may draw there can begin at once
    WHITEBOARD_PIN: (state) => {
      state.tool ??= 'PEN';
    },
    WHITEBOARD_USE_POINTER: (state) => {
      state.tool = 'LASER_POINTER';
    },
    WHITEBOARD_USE_PEN: (state) => {
      state.tool = 'PEN';
    },
    WHITEBOARD_USE_TEXT: (state) => {
      state.tool = 'TEXT';
    },
    WHITEBOARD_USE_ERASER: (state) => {
      state.tool = 'ERASER';
    },
    WHITEBOARD_USE_VECTOR_SHAPE: (state, { shape }) => {
      // A name that isn't among VECTOR_TOOLS leaves the tool in hand as it was.
      if (isVectorTool(shape)) state.tool = shape;
    },
    WHITEBOARD_MAKE_INACTIVE: (state) => {
      state.tool = undefined;
    },
    // one text at a time: what was written can be moved at once
    WHITEBOARD_ADD_TEXT: (state) => {
      state.tool = undefined;
    },
    // Unlike pinning, this takes the pen even if another tool was chosen.
    WHITEBOARD_ANNOTATION_START: (state) => {
      state.tool = 'PEN';
    },
    WHITEBOARD_ANNOTATION_STOP: (state) => {
      state.tool = undefined;
    },
    WHITEBOARD_SET_ANNOTATION_MEDIUM: (state, { data: { medium } }) => {
      // The same medium may be announced repeatedly, and then the tool must stay in hand.
      if (medium === state.medium) return;
      state.medium = medium;
      state.tool = undefined;
    },
    WHITEBOARD_CAPTURE_SCREENSHOT: (_state, _action, emit) =>
      emit('WHITEBOARD_CAPTURE_SCREENSHOT', 'whiteboard_controls.capture_screenshot'),
    WHITEBOARD_CAPTURE_SCREENSHOT_ERROR: (_state, _action, emit) =>
      emit('WHITEBOARD_CAPTURE_SCREENSHOT_ERROR', 'whiteboard_controls.capture_screenshot_error'),
    // Object.assign writes each field into the draft, and void keeps the handler from returning
    // that draft as a result.
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, AT_FIRST),
  });

  getVectorShapes = () => VECTOR_TOOLS;
  getPenSize = () => this.state.penSize;
  getTextSize = () => this.state.textSize;
  getEraserSize = () => this.state.eraserSize;
  getVectorSize = () => this.state.vectorSize;
  getActiveToolColour = () => this.state.colour;
  getLaserLineColour = () => this.state.laserColour;
  getActiveTool = () => this.state.tool;
  /**
   * Zero for the laser, for text and for no tool; a text's size has to be asked for with
   * getTextSize.
   */
  getActiveToolWidth = (): number => {
    if (this.isPenActive()) return this.state.penSize;
    if (this.isEraserActive()) return this.state.eraserSize;
    return this.isVectorShapeActive() ? this.state.vectorSize : 0;
  };

  isInactive = () => this.state.tool === undefined;
  isLaserPointerActive = () => this.state.tool === 'LASER_POINTER';
  isPenActive = () => this.state.tool === 'PEN';
  isTextActive = () => this.state.tool === 'TEXT';
  isEraserActive = () => this.state.tool === 'ERASER';
  isVectorShapeActive = () => isVectorTool(this.state.tool);
}

export const WhiteboardToolStore = new WhiteboardTools();
