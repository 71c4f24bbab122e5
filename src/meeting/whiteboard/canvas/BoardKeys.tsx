/*
 * Lets people draw, point, write and arrange shapes on a board by keyboard, through a focusable
 * layer over it. With a tool chosen, Drawing moves a cross with the arrow keys and feeds it to the
 * same kind of hand that useDrawing supplies; without one, Choosing steps through the viewer's own
 * shapes and carries, edits or removes them. Both compute in board pixels and use scale and
 * mirroring just for display, and both speak their results through KeyPlace's status line.
 */
import { type HTMLAttributes, type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { classes } from '@/ui/classes';
import { Text, useMessage } from '@/ui/text';
import { goToBoard } from '../boardOpener';
import type { Point, WhiteboardShape, WhiteboardTool } from '../boards';
import { COLOURS } from '../tools/colours';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardStore } from '../WhiteboardStore';
import type { BoardScene } from './BoardScene';
import { boxOf } from './boxOf';
import { enterLaser, type Hand, newId, takeUp } from './useDrawing';

/** How far an arrow key leads, alone and with Shift, in board pixels. */
const [STEP, LEAP] = [10, 100];
/**
 * Directions as seen on the screen; follow turns the horizontal ones round on a mirrored board.
 */
const WAYS: Readonly<Record<string, Point>> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
};

interface Sheet {
  readonly id: string;
  readonly width: number;
  readonly height: number;
  readonly scale: number;
  readonly isMirrored: boolean;
}

type Props = Sheet & { tool: WhiteboardTool | undefined; scene: BoardScene | undefined };

/** Everything that a mouse does on a board, by keyboard: the tool in hand follows a cross, without one things are chosen. */
export function BoardKeys({ tool, scene, ...sheet }: Props) {
  // Kept here and not in Drawing, so that the cross stays where it was when tools are changed or
  // put away. The middle is the first value alone: a later change of size doesn't move it.
  const [cross, setCross] = useState<Point>({ x: sheet.width / 2, y: sheet.height / 2 });
  if (!tool) return <Choosing scene={scene} {...sheet} />;
  return <Drawing tool={tool} cross={cross} setCross={setCross} {...sheet} />;
}

/** Where an arrow key leads from a point of the board; nowhere, if it is another key. */
function follow({ key, shiftKey }: KeyboardEvent, { x, y }: Point, { width, height, isMirrored }: Sheet) {
  // From 5,50 the left arrow leads to 0,50, as -5 is held at the edge. On a mirrored board it
  // leads to 15,50, which is further left to the eye.
  const way = WAYS[key];
  if (!way) return undefined;
  const far = shiftKey ? LEAP : STEP;
  const within = (value: number, most: number) => Math.min(Math.max(value, 0), most);
  return {
    x: within(x + way.x * (isMirrored ? -far : far), width),
    y: within(y + way.y * far, height),
  };
}

const hasModifier = ({ ctrlKey, altKey, metaKey }: KeyboardEvent) => ctrlKey || altKey || metaKey;

function usePlace({ width, height, isMirrored }: Sheet) {
  const say = useMessage();
  // Places are spoken in percent, counted from the left as seen. At x 350 on a mirrored board 1400
  // wide, 1050 remains, which is said as 75.
  const part = (value: number, whole: number) => Math.round((value / whole) * 100);
  return ({ x, y }: Point) =>
    say('whiteboard.keys.place', { x: part(isMirrored ? width - x : x, width), y: part(y, height) });
}

type PlaceProps = HTMLAttributes<HTMLDivElement> & { ways: MessageId; said: string };

/** Takes the focus, and lets the mouse through to the board below. */
function KeyPlace({ ways, said, children, ...rest }: PlaceProps) {
  const say = useMessage();
  const id = useId();
  const place = useRef<HTMLDivElement>(null);
  // Runs once, when the layer appears. Going between drawing and choosing makes a new layer, so it
  // runs then too.
  useEffect(() => goToBoard(place.current!), []);
  return (
    <div
      ref={place}
      className="board__keys"
      role="application"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: it is drawn on here
      tabIndex={0}
      aria-label={say('whiteboard.keys')}
      aria-describedby={`${id}ways ${id}said`}
      {...rest}
    >
      {children}
      <p id={`${id}ways`} className="board__ways">
        <Text id={ways} />
      </p>
      <p id={`${id}said`} className="unseen fs-exclude" role="status">
        {said}
      </p>
    </div>
  );
}

type DrawingProps = Sheet & { tool: WhiteboardTool; cross: Point; setCross(cross: Point): void };

const waysOf = (tool: WhiteboardTool) => {
  if (tool === 'TEXT') return 'whiteboard.keys.write';
  return tool === 'LASER_POINTER' ? 'whiteboard.keys.point' : 'whiteboard.keys.draw';
};

function Drawing({ tool, cross, setCross, ...sheet }: DrawingProps) {
  const { id, width, scale, isMirrored } = sheet;
  const say = useMessage();
  const place = usePlace(sheet);
  // Held in a ref because events read and change it between renders; isDown repeats it for the
  // look of the cross.
  const hand = useRef<Hand>(undefined);
  // letGo is made once and would otherwise see the cross of the first render for good.
  const last = useRef(cross);
  last.current = cross;
  const [isDown, setDown] = useState(false);
  const [said, setSaid] = useState('');

  // Ends what is in hand at the latest cross, and does nothing more if the hand is empty. As the
  // effect's cleanup it runs when the board or tool changes and when this goes away, so nothing
  // half drawn stays in hand. The hand is emptied before end is called, so it can't be ended
  // twice.
  const letGo = useRef(() => {
    const held = hand.current;
    hand.current = undefined;
    setDown(false);
    held?.end(last.current);
  }).current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is in hand belongs to this board and this tool
  useEffect(() => letGo, [id, tool]);

  // Arrow keys move the cross and draw if something is in hand, Enter begins and ends, Escape
  // gives up. Keys that aren't used return early, so they keep their usual effect and reach
  // handlers further up.
  const press = (event: KeyboardEvent) => {
    const { key, repeat } = event;
    if (hasModifier(event)) return;
    const next = follow(event, cross, sheet);
    if (next) {
      setCross(next);
      if (tool === 'LASER_POINTER') WhiteboardActions.laserPointerMove(id, next.x, next.y);
      hand.current?.move([next]);
    } else if (key === 'Escape' && hand.current) {
      // a line of light fades by itself
      if (tool === 'LASER_POINTER') letGo();
      // Emptied without calling end; otherwise a later blur or change of tool would still finish
      // what was given up.
      hand.current = undefined;
      setDown(false);
      WhiteboardActions.giveUp();
      setSaid(say('whiteboard.keys.given_up'));
    } else if (key !== 'Enter') return;
    else if (tool === 'TEXT') WhiteboardActions.editText(id, newId(), cross);
    // a key that is held long is still one press
    else if (hand.current && !repeat) {
      letGo();
      setSaid(say('whiteboard.keys.done'));
    } else if (!repeat) {
      hand.current = takeUp(tool, id, cross);
      if (tool === 'LASER_POINTER') WhiteboardActions.laserPointerMove(id, cross.x, cross.y);
      setDown(true);
      setSaid(say('whiteboard.keys.begun'));
    }
    // Reached by keys that did something here: the page must not scroll with the arrows, nor outer
    // handlers act on the same key.
    event.preventDefault();
    event.stopPropagation();
  };
  return (
    <KeyPlace
      ways={waysOf(tool)}
      said={said}
      onKeyDown={press}
      onKeyUp={({ key }) => key in WAYS && setSaid(place(cross))}
      onFocus={() => tool === 'LASER_POINTER' && enterLaser(id)}
      onBlur={({ relatedTarget, currentTarget }) => {
        // Losing the focus finishes a stroke at the cross and does not throw it away.
        letGo();
        // who goes on elsewhere points no longer; a press on the board itself goes on with the mouse
        if (tool === 'LASER_POINTER' && relatedTarget && !relatedTarget.contains(currentTarget))
          WhiteboardActions.laserPointerLeave(id);
      }}
    >
      <i
        className={classes('board__cross', isDown && 'board__cross--down')}
        style={{ left: (isMirrored ? width - cross.x : cross.x) * scale, top: cross.y * scale }}
      />
    </KeyPlace>
  );
}

/** Things are named by what they are; a text by its words. */
function useNameOf() {
  const say = useMessage();
  return (shape: WhiteboardShape) => {
    if (shape.shape === 'text') return shape.text;
    const kind = say(`whiteboard.shape.${shape.shape === 'vector' ? shape.type : 'LINE'}`);
    // A colour that isn't in the palette has no name, and then the kind is said alone.
    const colour = COLOURS.find(([one]) => one === shape.colour)?.[1];
    return colour ? `${kind}, ${say(colour)}` : kind;
  };
}

/**
 * Compared by identity to tell whether anything is being carried, so putting down has to set this
 * very object and not another zero point.
 */
const HERE: Point = { x: 0, y: 0 };

function Choosing({ scene, ...sheet }: Sheet & { scene: BoardScene | undefined }) {
  const { id, width, scale, isMirrored } = sheet;
  const say = useMessage();
  const place = usePlace(sheet);
  const nameOf = useNameOf();
  // Just what the viewer may move, in drawing order, so erasings and other people's shapes can't
  // be chosen.
  const own = useStore(WhiteboardStore, () =>
    WhiteboardStore.getShapes(id).filter(WhiteboardStore.isDraggable),
  );
  const [chosenId, choose] = useState<string>();
  // what was drawn last is what people want to put right
  const chosen = own.find((one) => one.id === chosenId) ?? own.at(-1);
  /** How far it was carried since an arrow key went down. */
  const [carried, setCarried] = useState(HERE);
  const [isRemoved, setRemoved] = useState(false);

  const box = chosen && boxOf(chosen);
  const middle = box && { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  // Called when a key goes up and again on blur; the check on carried makes the second call do
  // nothing.
  const putDown = () => {
    if (carried === HERE || !chosen) return;
    setCarried(HERE);
    scene?.putDown(chosen.id);
  };
  // Enter goes to the shape drawn before, with Shift to the one after, and both wrap round. Of
  // three shapes, the first has index 0, so -1 leads to the last; with Shift the last gives 3 % 3,
  // the first. Arrow keys may repeat while held, the other keys count once.
  const press = (event: KeyboardEvent) => {
    const { key, shiftKey, repeat } = event;
    setRemoved(false);
    if (!chosen || !middle || hasModifier(event)) return;
    // The store keeps the old position while carrying, so the way so far is added by hand. With
    // the middle at 100,100 and 10,0 carried, the right arrow leads to 120,100 and by becomes
    // 20,0. It is the middle that is held within the board, so a shape's edges may reach beyond
    // it.
    const from = { x: middle.x + carried.x, y: middle.y + carried.y };
    const to = follow(event, from, sheet);
    if (to) {
      const by = { x: to.x - middle.x, y: to.y - middle.y };
      scene?.carry(chosen.id, { x: chosen.x + by.x, y: chosen.y + by.y });
      setCarried(by);
    } else if (repeat) return;
    else if (key === 'Enter') choose(own.at((own.indexOf(chosen) + (shiftKey ? 1 : -1)) % own.length)?.id);
    else if (key === 'Delete' || key === 'Backspace') {
      WhiteboardActions.removeShape(id, chosen.id);
      setRemoved(true);
    } else if (key === 'F2' && chosen.shape === 'text') WhiteboardActions.editText(id, chosen.id, chosen);
    else return;
    event.preventDefault();
    event.stopPropagation();
  };
  // Says the stored place without what is being carried, so it isn't spoken anew for each step.
  // After a removal it names the shape that is chosen next.
  const name = chosen && middle ? `${nameOf(chosen)}, ${place(middle)}` : '';
  return (
    <KeyPlace
      ways={chosen ? 'whiteboard.keys.choose' : 'whiteboard.keys.nothing'}
      said={isRemoved ? `${say('whiteboard.keys.removed')} ${name}` : name}
      onKeyDown={press}
      onKeyUp={putDown}
      onBlur={putDown}
    >
      {box && (
        <i
          className="board__chosen"
          style={{
            left: (isMirrored ? width - box.x - carried.x - box.width : box.x + carried.x) * scale,
            top: (box.y + carried.y) * scale,
            width: box.width * scale,
            height: box.height * scale,
          }}
        />
      )}
    </KeyPlace>
  );
}
