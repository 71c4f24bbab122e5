/*
 * Draws the backgrounds of several streams inside a worker. Frames queue on one promise and are
 * drawn one after another, while the other orders act as soon as they arrive, so a stop overtakes
 * waiting frames. Each stream keeps its state in a scene; the models are shared. A background
 * order must come before a stream's first frame, even without a picture, because it makes the
 * scene.
 */
import type { BackgroundPipeline } from './BackgroundPipeline';
import { Canvas2DBackgroundPipeline } from './Canvas2DBackgroundPipeline';
import { type Picture, SegmentationMessage, type WorkerAnswer, type WorkerOrder } from './messages';
import { type MaskShape, PersonMask } from './PersonMask';
import { readFrame, shrink } from './readFrame';
import { steadyMask } from './steadyMask';

type Inference = Extract<WorkerOrder, { frame: unknown }>;

/** Above this, the person is looked for in every second frame only. */
const QUICK_MS = 14;

/**
 * Holds promises, not finished models, so that streams asking during a load share it.
 */
const finders: Partial<Record<MaskShape, Promise<PersonMask>>> = {};
const findersFor = (shape: MaskShape): Promise<PersonMask> => {
  finders[shape] ??= PersonMask.load(shape);
  return finders[shape];
};

/** One stream. */
class Scene {
  #pipeline: BackgroundPipeline | undefined;
  #background: ImageBitmap | undefined;
  #usesWebGL = false;
  /**
   * Neither model has this size, so the first frame replaces it.
   */
  #small = new ImageData(1, 1);
  #mask: Float32Array | undefined;
  #frames = 0;
  #slowness = 0;

  setBackground(picture: ImageBitmap | undefined): void {
    if (this.#pipeline) this.#pipeline.setBackground(picture);
    else this.#background = picture;
  }

  async draw({ frame, useWebGL, spare }: Inference): Promise<ImageBitmap | Picture> {
    const [width, height] =
      'displayWidth' in frame ? [frame.displayWidth, frame.displayHeight] : [frame.width, frame.height];
    const finder = await findersFor(width >= height ? 'wide' : 'square');
    const pipeline = await this.#pipelineFor(useWebGL);
    // A stream that turns from lying to standing changes models, and the old mask no longer fits
    // the new size.
    if (this.#small.width !== finder.width || this.#small.height !== finder.height) {
      this.#small = new ImageData(finder.width, finder.height);
      this.#mask = undefined;
    }
    const small = this.#small;
    const picture = await readFrame(frame, width, height, spare);
    shrink(picture, small);
    const newMask = !this.#mask || this.#slowness < QUICK_MS || this.#frames % 2 === 0;
    this.#frames += 1;
    if (newMask) {
      const before = performance.now();
      const found = await finder.find(small.data);
      // A running mean that moves a tenth of the way each time. At a steady 30 ms it goes 3, 5.7,
      // 8.13 and passes 14 with the sixth mask; from then on odd frames reuse the last one.
      this.#slowness += (performance.now() - before - this.#slowness) / 10;
      this.#mask = useWebGL ? found : steadyMask(found, this.#mask);
    }
    return pipeline.composite({ source: frame, picture, mask: this.#mask!, newMask, small });
  }

  async #pipelineFor(useWebGL: boolean): Promise<BackgroundPipeline> {
    if (!this.#pipeline || this.#usesWebGL !== useWebGL) {
      this.#pipeline?.stop();
      this.#usesWebGL = useWebGL;
      this.#pipeline = useWebGL
        ? new (await import('./webgl/WebGL2BackgroundPipeline')).WebGL2BackgroundPipeline()
        : new Canvas2DBackgroundPipeline();
      this.#pipeline.setBackground(this.#background);
      this.#background = undefined;
    }
    return this.#pipeline;
  }

  stop(): void {
    this.#pipeline?.stop();
    this.#background?.close();
  }
}

const scenes = new Map<number, Scene>();
const sceneOf = (effect: number): Scene => {
  const scene = scenes.get(effect) ?? new Scene();
  scenes.set(effect, scene);
  return scene;
};
const tell = (answer: WorkerAnswer, transfer: Transferable[] = []) => postMessage(answer, { transfer });
/** The runtime works on one picture at a time. */
let turn: Promise<void> = Promise.resolve();

async function infer(order: Inference): Promise<void> {
  const { effect, frame } = order;
  const { RESULT } = SegmentationMessage;
  try {
    // Looked up without making one, so that a frame still queued after a stop doesn't revive its
    // stream.
    const scene = scenes.get(effect);
    if (!scene) return;
    const picture = await scene.draw(order);
    // Moved, not copied: the worker can't use this memory afterwards.
    tell({ id: RESULT, effect, picture }, ['data' in picture ? picture.data.buffer : picture]);
  } catch (error) {
    // Errors must end here: a rejected turn would skip all later frames.
    tell({ id: RESULT, effect, error: String(error) });
  } finally {
    frame.close();
  }
}

addEventListener('message', ({ data }: MessageEvent<WorkerOrder>) => {
  switch (data.id) {
    case SegmentationMessage.INIT:
      // Only the wide model is awaited; the square one loads with the first standing picture.
      findersFor('wide').then(
        () => tell({ id: SegmentationMessage.READY }),
        (error) => tell({ id: SegmentationMessage.ERROR, error: String(error) }),
      );
      break;
    case SegmentationMessage.BACKGROUND:
      sceneOf(data.effect).setBackground(data.picture);
      break;
    case SegmentationMessage.STOP:
      scenes.get(data.effect)?.stop();
      scenes.delete(data.effect);
      break;
    case SegmentationMessage.INFER:
      turn = turn.then(() => infer(data));
  }
});
