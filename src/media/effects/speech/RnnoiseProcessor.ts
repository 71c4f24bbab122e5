import { Platform } from '@/core/platform';
import type { VoiceActivityProcessor } from '../../conferencing';
import { pitchOf } from './pitch';

const FRAME = 480;
const BYTES = FRAME * Float32Array.BYTES_PER_ELEMENT;
/** Browsers give samples from -1 to 1, the denoiser takes whole numbers of 16 bits. */
const SCALE = 32_768;
/** How many frames are searched for a pitch at once: deep voices are slow. */
const FRAMES = 4;
/** Less is a fan, which the denoiser takes for a voice until it has got used to it. */
const PITCHED = 0.3;

interface Rnnoise {
  readonly memory: WebAssembly.Memory;
  __wasm_call_ctors(): void;
  malloc(bytes: number): number;
  free(address: number): void;
  rnnoise_create(model: 0): number;
  rnnoise_destroy(state: number): void;
  /** Gives how surely somebody speaks. */
  rnnoise_process_frame(state: number, to: number, from: number): number;
}

async function fetchCode(): Promise<ArrayBuffer> {
  const [{ loadRnnoise }, plain, quick] = await Promise.all([
    import('@sapphi-red/web-noise-suppressor'),
    import('@sapphi-red/web-noise-suppressor/rnnoise.wasm?url'),
    import('@sapphi-red/web-noise-suppressor/rnnoise_simd.wasm?url'),
  ]);
  return loadRnnoise({ url: plain.default, simdUrl: quick.default });
}

async function load(fetchBytes: typeof fetchCode): Promise<Rnnoise> {
  const { instance } = await WebAssembly.instantiate(await fetchBytes(), {
    env: {
      emscripten_memcpy_big: (to: number, from: number, length: number) => {
        new Uint8Array(rnnoise.memory.buffer).copyWithin(to, from, from + length);
      },
      // what it has is enough for hundreds of microphones
      emscripten_resize_heap: () => 0,
      __assert_fail: () => {
        throw new Error('The denoiser failed.');
      },
    },
  });
  const rnnoise = instance.exports as unknown as Rnnoise;
  rnnoise.__wasm_call_ctors();
  return rnnoise;
}

let loading: Promise<Rnnoise> | undefined;

/** Tells the conferencing library whether somebody speaks, also into their muted microphone. */
export class RnnoiseProcessor implements VoiceActivityProcessor {
  readonly #rnnoise: Rnnoise;
  readonly #buffer: number;
  readonly #state: number;
  /** The sound of the last moment, for its pitch. */
  readonly #recent = new Float32Array(FRAME * FRAMES);
  #frames = 0;
  #isPitched = false;
  #isDestroyed = false;
  readonly #draw: ((score: number) => void) | undefined;

  private constructor(rnnoise: Rnnoise, draw?: (score: number) => void) {
    this.#rnnoise = rnnoise;
    this.#draw = draw;
    this.#buffer = rnnoise.malloc(BYTES);
    this.#state = this.#buffer && rnnoise.rnnoise_create(0);
    if (this.#state) return;
    if (this.#buffer) rnnoise.free(this.#buffer);
    throw new Error('There is no room for another denoiser.');
  }

  /** The code is there once for the page. A failure may be over the next time. */
  static async create(fetchBytes = fetchCode): Promise<RnnoiseProcessor> {
    loading ??= load(fetchBytes).catch((error) => {
      loading = undefined;
      throw error;
    });
    const isDrawn = Platform.getLocalValue('DEBUG_VAD') === '1';
    const draw = isDrawn ? (await import('./drawScore')).drawScore : undefined;
    return new RnnoiseProcessor(await loading, draw);
  }

  getSampleLength = () => FRAME;
  getRequiredPCMFrequency = () => 44_100;
  calculateAudioFrameVAD = (frame: Float32Array): number => this.processAudioFrame(frame);

  /** With `writeBack` the frame loses its noise. */
  processAudioFrame(frame: Float32Array, writeBack = false): number {
    if (this.#isDestroyed) return 0;
    const { memory, rnnoise_process_frame } = this.#rnnoise;
    this.#listenForPitch(frame);
    const samples = new Float32Array(memory.buffer, this.#buffer, FRAME);
    for (let i = 0; i < FRAME; i += 1) samples[i] = frame[i]! * SCALE;
    const certainty = rnnoise_process_frame(this.#state, this.#buffer, this.#buffer);
    if (writeBack) for (let i = 0; i < FRAME; i += 1) frame[i] = samples[i]! / SCALE;
    const score = this.#isPitched ? certainty : 0;
    this.#draw?.(score);
    return score;
  }

  destroy(): void {
    if (this.#isDestroyed) return;
    this.#isDestroyed = true;
    this.#rnnoise.rnnoise_destroy(this.#state);
    this.#rnnoise.free(this.#buffer);
  }

  #listenForPitch(frame: Float32Array): void {
    this.#recent.copyWithin(0, FRAME);
    this.#recent.set(frame, FRAME * (FRAMES - 1));
    this.#frames += 1;
    if (this.#frames % FRAMES === 0) this.#isPitched = pitchOf(this.#recent) > PITCHED;
  }
}
