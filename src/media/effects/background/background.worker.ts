import type { BackgroundPipeline } from './BackgroundPipeline';
import { Canvas2DBackgroundPipeline } from './Canvas2DBackgroundPipeline';
import { type CameraFrame, SegmentationMessage, type WorkerAnswer, type WorkerOrder } from './messages';
import { type MaskShape, PersonMask } from './PersonMask';
import { steadyMask } from './steadyMask';

/** Above this, the person is looked for in every second frame only. */
const QUICK_MS = 14;

const finders: Partial<Record<MaskShape, Promise<PersonMask>>> = {};
const findersFor = (shape: MaskShape): Promise<PersonMask> => {
  finders[shape] ??= PersonMask.load(shape);
  return finders[shape];
};

/** One stream. */
class Scene {
  readonly #small = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!;
  #pipeline: BackgroundPipeline | undefined;
  #background: ImageBitmap | undefined;
  #usesWebGL = false;
  #mask: Float32Array | undefined;
  #frames = 0;
  #slowness = 0;

  setBackground(picture: ImageBitmap | undefined): void {
    if (this.#pipeline) this.#pipeline.setBackground(picture);
    else this.#background = picture;
  }

  async draw(frame: CameraFrame, useWebGL: boolean): Promise<ImageBitmap> {
    const [width, height] =
      'displayWidth' in frame ? [frame.displayWidth, frame.displayHeight] : [frame.width, frame.height];
    const finder = await findersFor(width >= height ? 'wide' : 'square');
    const pipeline = await this.#pipelineFor(useWebGL);
    const { canvas } = this.#small;
    if (canvas.width !== finder.width || canvas.height !== finder.height) {
      Object.assign(canvas, { width: finder.width, height: finder.height });
      this.#mask = undefined;
    }
    this.#small.drawImage(frame, 0, 0, finder.width, finder.height);
    const small = this.#small.getImageData(0, 0, finder.width, finder.height);
    const newMask = !this.#mask || this.#slowness < QUICK_MS || this.#frames % 2 === 0;
    this.#frames += 1;
    if (newMask) {
      const before = performance.now();
      const found = await finder.find(small.data);
      this.#slowness += (performance.now() - before - this.#slowness) / 10;
      this.#mask = useWebGL ? found : steadyMask(found, this.#mask);
    }
    return pipeline.composite({ source: frame, width, height, mask: this.#mask!, newMask, small });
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

async function infer({ effect, frame, useWebGL }: Extract<WorkerOrder, { frame: unknown }>): Promise<void> {
  const { RESULT } = SegmentationMessage;
  try {
    const scene = scenes.get(effect);
    if (!scene) return;
    const picture = await scene.draw(frame, useWebGL);
    tell({ id: RESULT, effect, picture }, [picture]);
  } catch (error) {
    tell({ id: RESULT, effect, error: String(error) });
  } finally {
    frame.close();
  }
}

addEventListener('message', ({ data }: MessageEvent<WorkerOrder>) => {
  switch (data.id) {
    case SegmentationMessage.INIT:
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
