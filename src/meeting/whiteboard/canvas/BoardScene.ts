import { debounce } from 'es-toolkit/function';
import Konva from 'konva/lib/Core';
import { Layer } from 'konva/lib/Layer';
import type { Shape } from 'konva/lib/Shape';
import { Stage } from 'konva/lib/Stage';
import type { Point, VectorShape, WhiteboardShape } from '../boards';
import type { LaserSession } from '../LaserPointers';
import type { Stroke } from '../whiteboardPayloads';
import { paintLaser, paintName } from './paintLaser';
import { boxOfLine, paintLine } from './paintLine';
import { shapeNode } from './shapeNode';

// A change draws what it concerns, and not all that is there.
Konva.autoDrawEnabled = false;

/** What differs by less can't be seen, in pixels of the screen. */
const FINEST = 0.2;

/** The pen rests. */
const REST_MS = 400;

interface Box extends Point {
  readonly width: number;
  readonly height: number;
}

interface Entry {
  shape: WhiteboardShape;
  /** The drawn shape, made when it is needed: strokes are drawn without. */
  node?: Shape | undefined;
  /** Its place in board pixels; worked out when something there is drawn anew. */
  box?: Box | undefined;
}

type NamedLaser = LaserSession & { readonly name?: string | undefined };

export interface SceneOptions {
  readonly width: number;
  readonly height: number;
  /** Screen pixels for each of the board's. */
  readonly scale: number;
  readonly isMirrored?: boolean;
}

export interface SceneEvents {
  onMove(shape: WhiteboardShape, to: Point): void;
  onRewrite(shape: WhiteboardShape): void;
}

const isSameLook = (a: WhiteboardShape, b: WhiteboardShape): boolean => {
  const keys = new Set([...Object.keys(a), ...Object.keys(b)]) as Set<keyof WhiteboardShape>;
  keys.delete('place');
  return [...keys].every((key) => a[key] === b[key]);
};

const meets = (a: Box, b: Box) =>
  a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;

function around(boxes: readonly Box[]): Box {
  const x = Math.min(...boxes.map((box) => box.x));
  const y = Math.min(...boxes.map((box) => box.y));
  const right = Math.max(...boxes.map((box) => box.x + box.width));
  const bottom = Math.max(...boxes.map((box) => box.y + box.height));
  return { x, y, width: right - x, height: bottom - y };
}

/** A layer whose scene is the board as we draw it. */
class InkLayer extends Layer {
  readonly #paint: () => void;
  constructor(paint: () => void) {
    super({ listening: false });
    this.#paint = paint;
  }
  override drawScene(): this {
    this.#paint();
    return this;
  }
}

const asLine = ({ width: stroke_width, ...stroke }: Stroke) => ({ ...stroke, stroke_width });

/**
 * A board as it is seen. Ink goes straight onto the picture: a new shape is drawn on top of what is there, and only where
 * something changed below is the board drawn anew. So it makes no difference how much is on it. What moves (a shape that
 * is dragged, the pointers) has a sheet of its own for as long as it does.
 */
export class BoardScene {
  readonly #stage: Stage;
  readonly #ink = new InkLayer(() => this.#repaint());
  readonly #events: SceneEvents | undefined;
  readonly #entries = new Map<string, Entry>();
  #shapes: readonly WhiteboardShape[] = [];
  #options: SceneOptions;
  #fontFamily: string;
  #isMine: ((shape: WhiteboardShape) => boolean) | undefined;
  #hidden: string | undefined;

  #stroke: Stroke | undefined;
  #top: Layer | undefined;
  #vector: Shape | undefined;
  #dragged: Shape | undefined;
  #lasers: readonly NamedLaser[] = [];

  constructor(container: HTMLDivElement, options: SceneOptions, events?: SceneEvents) {
    this.#events = events;
    this.#options = options;
    this.#fontFamily = getComputedStyle(container).fontFamily || 'sans-serif';
    this.#stage = new Stage({ container });
    this.#stage.add(this.#ink);
    this.resize(options);
  }

  /** The board alone, at its own size. */
  static picture(
    shapes: readonly WhiteboardShape[],
    { width, height }: { width: number; height: number },
    fontFamily: string,
  ): { canvas: HTMLCanvasElement; end(): void } {
    const scene = new BoardScene(document.createElement('div'), { width, height, scale: 1 });
    scene.#fontFamily = fontFamily;
    scene.#ink.getCanvas().setPixelRatio(1);
    scene.show(shapes);
    return { canvas: scene.#ink.getNativeCanvasElement(), end: () => scene.end() };
  }

  resize(options: SceneOptions): void {
    const { width, height, scale, isMirrored = false } = options;
    const wasMirrored = this.#options.isMirrored ?? false;
    this.#options = options;
    const size = { width: width * scale, height: height * scale };
    this.#stage.size(size);
    this.#stage.scale({ x: isMirrored ? -scale : scale, y: scale });
    this.#stage.x(isMirrored ? size.width : 0);
    if (wasMirrored !== isMirrored) {
      const shapes = this.#shapes;
      this.show([]);
      this.show(shapes);
    }
    this.#ink.draw();
    this.#paintTop();
  }

  show(shapes: readonly WhiteboardShape[]): void {
    const before = this.#shapes;
    if (shapes === before) return;
    this.#shapes = shapes;
    let same = 0;
    while (same < shapes.length && shapes[same] === before[same]) same += 1;
    const next = shapes.slice(same);
    const ids = new Set(next.map(({ id }) => id));
    const changed: Entry[] = [];
    for (const { id } of before.slice(same)) {
      if (ids.has(id)) continue;
      changed.push(this.#remove(id));
    }
    const fresh = new Set<string>();
    for (const shape of next) {
      const entry = this.#entries.get(shape.id);
      if (entry && isSameLook(entry.shape, shape)) {
        entry.shape = shape;
        continue;
      }
      if (entry) changed.push(this.#remove(shape.id));
      const added = this.#add(shape);
      if (entry) changed.push(added);
      else fresh.add(shape.id);
    }
    // what is new on top needs nothing else
    const last = next.findLastIndex(({ id }) => !fresh.has(id)) + 1;
    for (const { id } of next.slice(0, last)) if (fresh.has(id)) changed.push(this.#entries.get(id)!);
    if (changed.length > 0) this.#repaint(around(changed.map((entry) => this.#boxOf(entry))));
    // the stroke that was in hand stands there already
    const onTop = next.slice(last).filter(({ id }) => id !== this.#stroke?.id);
    this.#paint(onTop.map(({ id }) => this.#entries.get(id)!));
    const done = this.#stroke && this.#entries.get(this.#stroke.id);
    if (done) {
      this.#stroke = undefined;
      this.#pieces.push(this.#boxOf(done));
      this.#joinPiecesSoon();
    }
    if (this.#isMine) this.#drawHitsSoon();
  }

  /** The pen or the eraser goes on: one more piece of its stroke. */
  ink(stroke: Stroke): void {
    this.#stroke = stroke;
    this.#paintLine(asLine(stroke), Math.max(0, stroke.points.length - 4));
  }

  /** The stroke in hand is no more: what lies below it comes back. */
  giveUp(): void {
    if (!this.#stroke) return;
    this.#stroke = undefined;
    this.#repaint();
  }

  /** Where strokes were inked piece by piece: their joints are a shade darker than those that others see. */
  #pieces: Box[] = [];
  readonly #joinPiecesSoon = debounce(() => {
    if (this.#stroke) return;
    this.#repaint(around(this.#pieces));
    this.#pieces = [];
  }, REST_MS);

  /** A shape that is being dragged out. */
  outline(vector: VectorShape | undefined): void {
    this.#vector?.destroy();
    this.#vector = vector && shapeNode(vector, this.#look);
    if (this.#vector) this.#getTop().add(this.#vector);
    this.#paintTop();
  }

  point(lasers: readonly NamedLaser[]): void {
    if (lasers.length === 0 && this.#lasers.length === 0) return;
    this.#lasers = lasers;
    this.#paintTop();
  }

  /** A text isn't seen while its editor stands there. */
  hide(id: string | undefined): void {
    const boxes = [this.#hidden, id].flatMap((one) => {
      const entry = one && this.#entries.get(one);
      return entry ? [this.#boxOf(entry)] : [];
    });
    this.#hidden = id;
    if (boxes.length > 0) this.#repaint(around(boxes));
  }

  /** Asks whether a shape is the viewer's to move and rewrite; without it, none is. */
  allowMoving(isMine: ((shape: WhiteboardShape) => boolean) | undefined): void {
    this.#isMine = isMine;
    this.#ink.listening(isMine !== undefined);
    this.#stage.listening(isMine !== undefined);
    for (const entry of this.#entries.values()) this.#makeMovable(entry);
    if (isMine) this.#drawHitsSoon();
    else this.#stage.container().style.cursor = '';
  }

  /** A shape goes with the arrow keys, as it does with the mouse, until it is put down. */
  carry(id: string, { x, y }: Point): void {
    const entry = this.#entries.get(id);
    if (!entry) return;
    const node = this.#nodeOf(entry);
    if (this.#dragged !== node) this.#lift(entry);
    node.position({ x, y });
    this.#paintTop();
  }
  putDown(id: string): void {
    const entry = this.#entries.get(id);
    if (entry?.node && this.#dragged === entry.node) this.#settle(entry);
  }

  end(): void {
    cancelAnimationFrame(this.#hitsDue);
    this.#joinPiecesSoon.cancel();
    this.#stage.destroy();
  }

  get #look() {
    return { fontFamily: this.#fontFamily, isMirrored: this.#options.isMirrored ?? false };
  }

  #add(shape: WhiteboardShape): Entry {
    const entry: Entry = { shape };
    this.#entries.set(shape.id, entry);
    if (this.#isMine) this.#makeMovable(entry);
    return entry;
  }

  #remove(id: string): Entry {
    const entry = this.#entries.get(id)!;
    this.#boxOf(entry);
    if (this.#dragged === entry.node) this.#dragged = undefined;
    entry.node?.destroy();
    this.#entries.delete(id);
    return entry;
  }

  #nodeOf(entry: Entry): Shape {
    if (!entry.node) {
      entry.node = shapeNode(entry.shape, this.#look);
      this.#ink.add(entry.node);
    }
    return entry.node;
  }

  #boxOf(entry: Entry): Box {
    entry.box ??=
      entry.shape.shape === 'line'
        ? boxOfLine(entry.shape)
        : this.#nodeOf(entry).getClientRect({ relativeTo: this.#ink });
    return entry.box;
  }

  #paint(entries: readonly Entry[]): void {
    const context = this.#context(this.#ink);
    let isLine = false;
    for (const entry of entries) {
      const { shape } = entry;
      const wasLine = isLine;
      isLine = shape.shape === 'line';
      if (wasLine && !isLine) context.restore();
      if (!wasLine && isLine) {
        context.save();
        this.#toBoard(context);
      }
      if (shape.shape === 'line') paintLine(context, shape, 0, this.#finest);
      else this.#nodeOf(entry).drawScene();
    }
    if (isLine) context.restore();
  }

  get #finest(): number {
    return FINEST / this.#options.scale;
  }

  #paintLine(line: Parameters<typeof paintLine>[1], from = 0): void {
    const context = this.#context(this.#ink);
    context.save();
    this.#toBoard(context);
    paintLine(context, line, from, this.#finest);
    context.restore();
  }

  /** Draws the board anew, or the part of it that lies in a box. */
  #repaint(box?: Box): void {
    const context = this.#context(this.#ink);
    const { width, height, scale, isMirrored } = this.#options;
    context.save();
    if (box) {
      const left = (isMirrored ? width - box.x - box.width : box.x) * scale;
      const [x, y] = [Math.floor(left) - 1, Math.floor(box.y * scale) - 1];
      const [right, bottom] = [left + box.width * scale, (box.y + box.height) * scale];
      context.beginPath();
      context.rect(x, y, Math.ceil(right) + 1 - x, Math.ceil(bottom) + 1 - y);
      context.clip();
    }
    context.clearRect(0, 0, width * scale, height * scale);
    const seen = this.#shapes.flatMap(({ id }) => {
      const entry = this.#entries.get(id);
      if (!entry || id === this.#hidden || (this.#dragged && entry.node === this.#dragged)) return [];
      return !box || meets(box, this.#boxOf(entry)) ? [entry] : [];
    });
    this.#paint(seen);
    if (this.#stroke && !this.#entries.has(this.#stroke.id)) this.#paintLine(asLine(this.#stroke));
    context.restore();
  }

  #paintTop(): void {
    if (!this.#vector && !this.#dragged && this.#lasers.length === 0) {
      this.#top?.destroy();
      this.#top = undefined;
      return;
    }
    const top = this.#getTop();
    top.clear();
    this.#dragged?.drawScene();
    this.#vector?.drawScene();
    const context = this.#context(top);
    context.save();
    this.#toBoard(context);
    const { scale, isMirrored } = this.#options;
    for (const session of this.#lasers) {
      paintLaser(context, session);
      if (session.name && !isMirrored)
        paintName(context, session, session.name, { fontFamily: this.#fontFamily, scale });
    }
    context.restore();
  }

  #getTop(): Layer {
    if (!this.#top) {
      this.#top = new Layer({ listening: false });
      this.#stage.add(this.#top);
    }
    return this.#top;
  }

  #context(layer: Layer): CanvasRenderingContext2D {
    return layer.getNativeCanvasElement().getContext('2d')!;
  }
  #toBoard(context: CanvasRenderingContext2D): void {
    const { width, scale, isMirrored } = this.#options;
    context.transform(isMirrored ? -scale : scale, 0, 0, scale, isMirrored ? width * scale : 0, 0);
  }

  #makeMovable(entry: Entry): void {
    const isMovable = this.#isMine?.(entry.shape) ?? false;
    if (!isMovable && !entry.node) return;
    const node = this.#nodeOf(entry);
    node.off('.move');
    node.listening(isMovable);
    node.draggable(isMovable);
    if (!isMovable) return;
    const { style } = this.#stage.container();
    // thin lines are hard to meet
    node.hitStrokeWidth(Math.max(24, node.strokeWidth()));
    node.on('mouseenter.move', () => {
      style.cursor = entry.shape.shape === 'text' ? 'move' : 'pointer';
    });
    node.on('mouseleave.move', () => {
      style.cursor = '';
    });
    node.on('dragstart.move', () => this.#lift(entry));
    node.on('dragmove.move', () => this.#paintTop());
    node.on('dragend.move', () => this.#settle(entry));
    node.on('dblclick.move dbltap.move', () => this.#events?.onRewrite(entry.shape));
  }

  #lift(entry: Entry): void {
    const box = this.#boxOf(entry);
    const node = this.#nodeOf(entry);
    this.#dragged = node;
    node.moveTo(this.#getTop());
    this.#repaint(box);
    this.#paintTop();
  }
  #settle(entry: Entry): void {
    const node = this.#nodeOf(entry);
    const to = { x: node.x(), y: node.y() };
    this.#dragged = undefined;
    node.moveTo(this.#ink);
    this.#paintTop();
    const { x, y } = entry.shape;
    // back where it was, it is no change that would draw it
    if (to.x === x && to.y === y) this.#repaint(this.#boxOf(entry));
    else this.#events?.onMove(entry.shape, to);
  }

  #hitsDue = 0;
  #drawHitsSoon(): void {
    cancelAnimationFrame(this.#hitsDue);
    this.#hitsDue = requestAnimationFrame(() => this.#ink.drawHit());
  }
}
