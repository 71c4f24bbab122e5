import { type CompiledModel, type LiteRt, loadLiteRt, supportsFeature, Tensor } from '@litertjs/core';
import squareModel from '@mediapipe/selfie_segmentation/selfie_segmentation.tflite?url';
import wideModel from '@mediapipe/selfie_segmentation/selfie_segmentation_landscape.tflite?url';

/** Pictures that lie and pictures that stand have a model each. */
const MODELS = {
  wide: { address: wideModel, width: 256, height: 144 },
  square: { address: squareModel, width: 256, height: 256 },
} as const;
export type MaskShape = keyof typeof MODELS;

/** Both builds of the runtime: most browsers know the quicker instructions. */
const RUNTIMES = {
  quick: async () => ({
    factory: (await import('@litertjs/core/wasm/litert_wasm_internal.js')).default,
    address: (await import('@litertjs/core/wasm/litert_wasm_internal.wasm?url')).default,
  }),
  plain: async () => ({
    factory: (await import('@litertjs/core/wasm/litert_wasm_compat_internal.js')).default,
    address: (await import('@litertjs/core/wasm/litert_wasm_compat_internal.wasm?url')).default,
  }),
};

/** What the runtime looks for around it. */
interface RuntimeScope {
  ModuleFactory: unknown;
  Module: { locateFile: () => string; print: () => void; printErr: () => void };
  importScripts: () => void;
}

async function startRuntime(): Promise<LiteRt> {
  const build = (await supportsFeature('relaxedSimd')) ? 'quick' : 'plain';
  const { factory, address } = await RUNTIMES[build]();
  const quiet = () => undefined;
  Object.assign(self, {
    // A module worker has no importScripts, by which the runtime would fetch its loader: that is here already.
    importScripts: quiet,
    ModuleFactory: factory,
    Module: { locateFile: () => address, print: quiet, printErr: quiet },
  } satisfies RuntimeScope);
  // The model needs no graphics processor: asking for one only takes time.
  Object.defineProperty(navigator, 'gpu', { value: undefined });
  const { warn } = console;
  console.warn = quiet;
  try {
    return await loadLiteRt('loader.js');
  } finally {
    console.warn = warn;
  }
}

let runtime: Promise<LiteRt> | undefined;
const loadRuntime = (): Promise<LiteRt> => {
  runtime ??= startRuntime();
  return runtime;
};

/** Finds the person in a picture. */
export class PersonMask {
  readonly width: number;
  readonly height: number;
  readonly #model: CompiledModel;
  readonly #input: Float32Array;

  private constructor(model: CompiledModel, width: number, height: number) {
    this.#model = model;
    this.width = width;
    this.height = height;
    this.#input = new Float32Array(width * height * 3);
  }

  static async load(shape: MaskShape): Promise<PersonMask> {
    const { address, width, height } = MODELS[shape];
    const model = await (await loadRuntime()).loadAndCompile(address, { accelerator: 'wasm' });
    return new PersonMask(model, width, height);
  }

  /** Takes RGBA pixels of the mask's size. Gives for each how surely the person is there, 0 to 1. */
  async find(pixels: Uint8ClampedArray): Promise<Float32Array> {
    const input = this.#input;
    for (let from = 0, to = 0; from < pixels.length; from += 4, to += 3) {
      input[to] = pixels[from]! / 255;
      input[to + 1] = pixels[from + 1]! / 255;
      input[to + 2] = pixels[from + 2]! / 255;
    }
    const tensor = Tensor.fromTypedArray(input, [1, this.height, this.width, 3]);
    try {
      const [found] = await this.#model.run([tensor]);
      // the runtime's own memory is used again
      const certainty = Float32Array.from(found!.toTypedArray() as Float32Array);
      found!.delete();
      return certainty;
    } finally {
      tensor.delete();
    }
  }
}
