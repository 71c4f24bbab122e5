/*
 * Fits a board into the room it has and keeps its picture in step with the stores. The measured
 * place and the board's own size give one scale, and nothing is mounted for drawing until that
 * scale is above zero. From then on a BoardScene does the painting: React hands it sizes and
 * permissions through effects, while strokes, outlines and pointers reach it straight from store
 * events, without a render. What the viewer does goes the other way, from screen pixels to board
 * pixels and on to the actions.
 */
import { useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Logger, sendError } from '@/core/errors';
import { ParticipantStore } from '@/meeting/state';
import { useElementSize } from '@/ui/layout/useElementSize';
import { useMessage } from '@/ui/text';
import type { LaserSession } from '../LaserPointers';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardStore } from '../WhiteboardStore';
import { WhiteboardToolStore } from '../WhiteboardToolStore';
import { BoardKeys } from './BoardKeys';
import { BoardScene } from './BoardScene';
import { BoardTextEditor } from './BoardTextEditor';
import { cursorOf } from './cursors';
import { useDrawing } from './useDrawing';

export interface WhiteboardCanvasProps {
  id: string;
  /** The viewer may draw. */
  canContribute?: boolean | undefined;
  /** Whether it lies over the viewer's own camera, which they see in a mirror. */
  mirrorHorizontally?: boolean | undefined;
  /** As the picture below fills its place: whole, or cut to fill it. */
  fit?: 'contain' | 'cover' | undefined;
}

const PATIENCE_MS = 1_000;
/** A slow machine is no fault. */
const REPORT_MS = 15_000;
/** After the last movement of a pointer everything that it left has faded. */
const LASER_FADES_MS = 1_700;

/** A board whose background never said how large it is can't be drawn on. */
function useMissingSize(id: string, isMissing: boolean): void {
  useEffect(() => {
    // Both timers belong to one spell of missing size: if the size arrives after 3 seconds, the
    // cleanup cancels the report, though the warning has been logged.
    if (!isMissing) return undefined;
    const say = (ms: number) => `Missing whiteboard dimensions after ${ms}ms for id: ${id}`;
    const timers = [
      setTimeout(() => Logger.warn(say(PATIENCE_MS)), PATIENCE_MS),
      setTimeout(() => {
        // nothing plays on a page that nobody looks at
        if (!document.hidden) sendError('Whiteboard', new Error(say(REPORT_MS)));
      }, REPORT_MS),
    ];
    return () => timers.forEach(clearTimeout);
  }, [id, isMissing]);
}

/** Everybody knows where they point themselves. */
function withName(session: LaserSession) {
  const person = ParticipantStore.get(session.participantId);
  // The session is copied, not changed, since it comes from the store. For an unknown participant
  // the name is undefined, and the scene then paints the pointer without one.
  return person?.isCurrent ? session : { ...session, name: person?.name };
}

/** One board, as large as its place allows. */
export function WhiteboardCanvas({ id, fit = 'contain', ...rest }: WhiteboardCanvasProps) {
  // State and not a ref: the element's arrival has to cause a render, so that it can be measured.
  const [place, setPlace] = useState<HTMLDivElement | null>(null);
  const room = useElementSize(place, { wait: 50, leading: true });
  const [width, height, hasSize] = useStore(WhiteboardStore, () => {
    const size = WhiteboardStore.getSize(id);
    return [size.width, size.height, size.hasResized] as const;
  });
  const [across, down] = [room.width / width, room.height / height];
  // A board of 1600 by 900 in a room of 800 by 600 gives 0.5 across and 0.67 down: 'contain' takes
  // 0.5, 'cover' takes 0.67 and runs over the sides. Zero stands for "no size yet" and keeps the
  // sheet away.
  const scale = hasSize ? (fit === 'cover' ? Math.max(across, down) : Math.min(across, down)) : 0;
  // A place without width isn't laid out yet, so the wait for the board's size doesn't count until
  // it has some.
  useMissingSize(id, !hasSize && room.width > 0);
  useEffect(() => {
    // later changes come by themselves
    if (!WhiteboardStore.isLoaded(id)) WhiteboardActions.reload(id);
  }, [id]);
  return (
    <div ref={setPlace} className="board__place">
      {scale > 0 && <Sheet key={id} id={id} width={width} height={height} scale={scale} {...rest} />}
    </div>
  );
}

/** What is written on a board, for those who don't see it. */
function Words({ id }: { id: string }) {
  const texts = useStore(WhiteboardStore, () =>
    WhiteboardStore.getShapes(id).filter((shape) => shape.shape === 'text'),
  );
  if (texts.length === 0) return null;
  return (
    <ul className="unseen fs-exclude">
      {texts.map((shape) => (
        <li key={shape.id}>{shape.text}</li>
      ))}
    </ul>
  );
}

type SheetProps = Omit<WhiteboardCanvasProps, 'fit'> & { width: number; height: number; scale: number };

function Sheet({ id, width, height, scale, canContribute = false, mirrorHorizontally = false }: SheetProps) {
  const say = useMessage();
  const [element, setElement] = useState<HTMLDivElement | null>(null);
  const [scene, setScene] = useState<BoardScene>();
  const options = { width, height, scale, isMirrored: mirrorHorizontally };

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new size doesn't begin a new scene
  useLayoutEffect(() => {
    // A scene lives as long as its element and board. Setting it from a layout effect renders
    // again before the browser paints, so the effects below fill it in time.
    if (!element) return undefined;
    const made = new BoardScene(element, options, {
      onMove: (shape, { x, y }) =>
        shape.shape === 'text'
          ? WhiteboardActions.updateTextBox(id, shape.id, { text: shape.text, x, y })
          : WhiteboardActions.moveShape(id, shape.id, x, y),
      onRewrite: (shape) => shape.shape === 'text' && WhiteboardActions.editText(id, shape.id, shape),
    });
    setScene(made);
    return () => made.end();
  }, [element, id]);
  useLayoutEffect(
    () => scene?.resize({ width, height, scale, isMirrored: mirrorHorizontally }),
    [scene, width, height, scale, mirrorHorizontally],
  );

  useLayoutEffect(() => {
    if (!scene) return undefined;
    const show = () => {
      // Hiding comes first, so that whatever show repaints already leaves out the text whose
      // editor is open.
      scene.hide(WhiteboardStore.getEditedText(id)?.shape_id);
      scene.show(WhiteboardStore.getShapes(id));
    };
    // The listeners below only hear of later changes; what is there already has to be shown once
    // by hand.
    show();
    let frame = 0;
    let until = 0;
    const follow = () => {
      scene.point(WhiteboardStore.getLaserPointers(id).map(withName));
      // Zero means that no loop is running, which lets the next laser event start one.
      frame = performance.now() < until ? requestAnimationFrame(follow) : 0;
    };
    const ends = [
      WhiteboardStore.listen('CHANGE', show),
      WhiteboardStore.listen('WHITEBOARD_DRAW', (stroke) => {
        if (stroke.whiteboard_id === id) scene.ink(stroke);
      }),
      WhiteboardStore.listen('WHITEBOARD_UPDATE_VECTOR', () =>
        scene.outline(WhiteboardStore.getDrawingVector(id)),
      ),
      WhiteboardStore.listen('WHITEBOARD_GIVE_UP', () => scene.giveUp()),
      WhiteboardStore.listen('WHITEBOARD_LASER', (board) => {
        if (board !== id) return;
        // A movement at 5000 ms keeps the loop going until 6700; another at 6000 moves that to
        // 7700 and, as a frame is pending, starts no second loop.
        until = performance.now() + LASER_FADES_MS;
        frame ||= requestAnimationFrame(follow);
      }),
      () => cancelAnimationFrame(frame),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [scene, id]);

  const [active, toolWidth, colour] = useStore(WhiteboardToolStore, () => [
    WhiteboardToolStore.getActiveTool(),
    WhiteboardToolStore.getActiveToolWidth(),
    WhiteboardToolStore.getActiveToolColour(),
  ]);
  const tool = canContribute ? active : undefined;
  // Shapes can be moved only while no tool is in hand, so a drag is never both a stroke and a
  // move.
  const isMoving = canContribute && !tool;
  useEffect(() => scene?.allowMoving(isMoving ? WhiteboardStore.isDraggable : undefined), [scene, isMoving]);
  const toBoard = useCallback(
    ({ clientX, clientY }: MouseEvent) => {
      // Measured at every call, as the page may have scrolled since the last. Mirrored, with the
      // right edge at 900 and scale 0.5, a pointer at 700 is at 400 on the board.
      const { left, right, top } = element!.getBoundingClientRect();
      const x = (mirrorHorizontally ? right - clientX : clientX - left) / scale;
      // a tenth of a pixel is finer than anybody sees, and half as long to send
      const round = (value: number) => Math.round(value * 10) / 10;
      return { x: round(x), y: round((clientY - top) / scale) };
    },
    [element, scale, mirrorHorizontally],
  );
  useDrawing(element, { board: id, tool, toBoard });

  return (
    <div className="board__sheet" style={{ width: width * scale, height: height * scale }}>
      <div
        ref={setElement}
        className={tool ? 'board__surface board__surface--drawn' : 'board__surface'}
        style={{ cursor: cursorOf(tool, { width: toolWidth * scale, colour }) }}
        role="img"
        aria-label={say('aria-label.whiteboard')}
      />
      <Words id={id} />
      {canContribute && (
        <BoardKeys {...{ id, tool, width, height, scale, scene }} isMirrored={mirrorHorizontally} />
      )}
      {canContribute && (
        <BoardTextEditor id={id} scale={scale} boardWidth={width} isMirrored={mirrorHorizontally} />
      )}
    </div>
  );
}
