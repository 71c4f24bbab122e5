import { throttle } from 'es-toolkit/function';
import { useEffect, useLayoutEffect, useRef } from 'react';
import { isVectorTool, type Point, type WhiteboardTool } from '../boards';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardToolStore } from '../WhiteboardToolStore';

/** How large a laser pointer is, in board pixels. */
const LASER_WIDTH = 20;
/** Thirty movements a second look smooth, and reach everybody. */
const LASER_MS = 33;
/** What lies closer together than this can't be seen apart, in board pixels. */
const NEAR = 0.7;

/** A longer stroke goes on as another one: nobody waits for its end to see it, and each fits into one message. */
const MOST_POINTS = 5_000;

/** What a pointer, or the cross of the keyboard, does with the tool in hand, from the moment it presses. */
export interface Hand {
  move(points: readonly Point[]): void;
  end(point: Point): void;
}

export const newId = () => crypto.randomUUID();

function draw(board: string, start: Point): Hand {
  let id = newId();
  let last = start;
  let count = 0;
  WhiteboardActions.mouseDown(board, id, start.x, start.y);
  return {
    move(points) {
      for (const point of points) {
        if (Math.hypot(point.x - last.x, point.y - last.y) < NEAR) continue;
        count += 1;
        if (count % MOST_POINTS === 0) {
          WhiteboardActions.mouseUp(board, id);
          id = newId();
          WhiteboardActions.mouseDown(board, id, last.x, last.y);
        }
        last = point;
        WhiteboardActions.mouseMove(board, id, point.x, point.y);
      }
    },
    end: () => WhiteboardActions.mouseUp(board, id),
  };
}

function dragShape(board: string, { x, y }: Point): Hand {
  const id = newId();
  WhiteboardActions.startAddVectorShape(board, id, x, y);
  return {
    move: (points) => WhiteboardActions.updateVector(board, id, points.at(-1)!.x, points.at(-1)!.y),
    end: () => WhiteboardActions.finishDrawingVector(board, id),
  };
}

export const enterLaser = (board: string) =>
  WhiteboardActions.laserPointerEnter(board, WhiteboardToolStore.getLaserLineColour(), LASER_WIDTH);

function pointAt(board: string, { x, y }: Point): Hand {
  const colour = WhiteboardToolStore.getLaserLineColour();
  WhiteboardActions.laserPointerDown(board, x, y, colour, LASER_WIDTH / 2);
  return {
    move: () => undefined,
    end: (end) => WhiteboardActions.laserPointerUp(board, end.x, end.y, colour, LASER_WIDTH),
  };
}

export function takeUp(tool: WhiteboardTool, board: string, start: Point): Hand | undefined {
  if (tool === 'LASER_POINTER') return pointAt(board, start);
  if (isVectorTool(tool)) return dragShape(board, start);
  return tool === 'TEXT' ? undefined : draw(board, start);
}

interface Options {
  readonly board: string;
  /** Nothing: the board is only looked at. */
  readonly tool: WhiteboardTool | undefined;
  /** Where an event is on the board. */
  toBoard(event: MouseEvent): Point;
}

/** Lets mouse, finger and pen draw on an element. One of them at a time: a hand that rests beside the pen draws nothing. */
export function useDrawing(element: HTMLElement | null, { board, tool, ...options }: Options): void {
  // the board may get another size while somebody draws
  const place = useRef(options.toBoard);
  useLayoutEffect(() => {
    place.current = options.toBoard;
  }, [options.toBoard]);
  useEffect(() => {
    if (!element || !tool) return undefined;
    const ends = new AbortController();
    const { signal } = ends;
    const toBoard = (event: MouseEvent) => place.current(event);
    let held: { readonly pointer: number; readonly hand: Hand; last: Point } | undefined;
    const letGo = () => {
      const { hand, last } = held ?? {};
      held = undefined;
      if (last) hand?.end(last);
    };
    const followLaser = throttle(
      ({ x, y }: Point) => WhiteboardActions.laserPointerMove(board, x, y),
      LASER_MS,
    );

    element.addEventListener(
      'pointerdown',
      (event) => {
        if (held || event.button !== 0) return;
        const last = toBoard(event);
        const hand = takeUp(tool, board, last);
        if (!hand) return;
        element.setPointerCapture(event.pointerId);
        held = { pointer: event.pointerId, hand, last };
        if (tool === 'LASER_POINTER') followLaser(last);
      },
      { signal },
    );
    element.addEventListener(
      'pointermove',
      (event) => {
        if (tool === 'LASER_POINTER') followLaser(toBoard(event));
        if (held?.pointer !== event.pointerId) return;
        // all that the pen did since the last frame, not only where it is now
        const steps = event.getCoalescedEvents?.() ?? [];
        const points = (steps.length > 0 ? steps : [event]).map(toBoard);
        held.last = points.at(-1)!;
        held.hand.move(points);
      },
      { signal },
    );
    for (const type of ['pointerup', 'pointercancel'] as const)
      element.addEventListener(type, ({ pointerId }) => held?.pointer === pointerId && letGo(), { signal });

    // a press on the board brings and hides no controls
    element.addEventListener(
      'click',
      (event) => {
        event.stopPropagation();
        if (tool === 'TEXT') WhiteboardActions.editText(board, newId(), toBoard(event));
      },
      { signal },
    );

    if (tool === 'LASER_POINTER') {
      const enter = () => enterLaser(board);
      element.addEventListener('pointerenter', enter, { signal });
      element.addEventListener('pointerleave', () => WhiteboardActions.laserPointerLeave(board), { signal });
      enter();
    }
    return () => {
      letGo();
      followLaser.cancel();
      if (tool === 'LASER_POINTER') WhiteboardActions.laserPointerLeave(board);
      ends.abort();
    };
  }, [element, board, tool]);
}
