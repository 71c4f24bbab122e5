import { Platform, SPEAKERLESS } from '@/core/platform';
import type { LocalTrack } from '../../conferencing';
import { keepSounding } from '../../players/keepSounding';
import type { StartingEffect } from '..';

/** The denoiser was taught with sound of this rate. */
const RATE = 48_000;
/** A page that nobody has touched yet may not work with sound: then the microphone is sent as it is. */
const WAKE_MS = 3_000;

interface Workshop {
  readonly context: AudioContext;
  createSuppressor(): AudioWorkletNode & { destroy(): void };
}

async function furnish(): Promise<Workshop> {
  // Some browsers take microphones of their own rate only.
  const context = new AudioContext({
    ...SPEAKERLESS,
    ...(!Platform.isFirefox() && { sampleRate: RATE }),
  });
  try {
    const [library, worklet, plain, quick] = await Promise.all([
      import('@sapphi-red/web-noise-suppressor'),
      import('@sapphi-red/web-noise-suppressor/rnnoiseWorklet.js?url'),
      import('@sapphi-red/web-noise-suppressor/rnnoise.wasm?url'),
      import('@sapphi-red/web-noise-suppressor/rnnoise_simd.wasm?url'),
    ]);
    const [wasmBinary] = await Promise.all([
      library.loadRnnoise({ url: plain.default, simdUrl: quick.default }),
      context.audioWorklet.addModule(worklet.default),
    ]);
    // What arrived may be no code at all. The worklet would only be silent then, and nobody would know why.
    await WebAssembly.compile(wasmBinary);
    keepSounding(context, NoiseSuppressionEffect.isUsed);
    return {
      context,
      createSuppressor() {
        const suppressor = new library.RnnoiseWorkletNode(context, { maxChannels: 1, wasmBinary });
        // with a second, silent channel the voice would lose half its strength
        return Object.assign(suppressor, { channelCount: 1, channelCountMode: 'explicit' });
      },
    };
  } catch (error) {
    void context.close();
    throw error;
  }
}

let workshop: Promise<Workshop> | undefined;
/** One for the page. A failure may be over when people try again. */
function openWorkshop(): Promise<Workshop> {
  workshop ??= furnish().catch((error) => {
    workshop = undefined;
    throw error;
  });
  return workshop;
}

async function wake(context: AudioContext): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The browser does not work with sound yet.')), WAKE_MS);
  });
  await Promise.race([context.resume(), late]).finally(() => clearTimeout(timer));
}

/** Takes keyboards, fans and traffic out of the microphone's sound, and leaves the voice. */
export class NoiseSuppressionEffect implements StartingEffect {
  static #running = 0;
  readonly #workshop: Workshop;
  #input: MediaStreamTrack | undefined;
  #output: MediaStreamTrack | undefined;
  #end: (() => void) | undefined;

  /** Whether a voice passes through it now. */
  static readonly isUsed = () => NoiseSuppressionEffect.#running > 0;

  private constructor(opened: Workshop) {
    this.#workshop = opened;
  }

  /** All that can fail has been tried when this ends: until then the microphone is heard as it is. */
  static async create(): Promise<NoiseSuppressionEffect> {
    const opened = await openWorkshop();
    await wake(opened.context);
    return new NoiseSuppressionEffect(opened);
  }

  isEnabled(track: LocalTrack): boolean {
    return track.kind === 'audio';
  }

  startEffect(stream: MediaStream): MediaStream {
    const { context, createSuppressor } = this.#workshop;
    const suppressor = createSuppressor();
    const source = context.createMediaStreamSource(stream);
    const destination = new MediaStreamAudioDestinationNode(context, { channelCount: 1 });
    source.connect(suppressor).connect(destination);
    NoiseSuppressionEffect.#running += 1;
    [this.#input] = stream.getAudioTracks();
    [this.#output] = destination.stream.getAudioTracks();
    // Who is muted stays so: what is sent is silent, while the denoiser goes on listening.
    if (this.#input && this.#output) {
      this.#output.enabled = this.#input.enabled;
      this.#input.enabled = true;
    }
    this.#end = () => {
      for (const node of [source, suppressor, destination]) node.disconnect();
      suppressor.destroy();
      NoiseSuppressionEffect.#running -= 1;
      if (NoiseSuppressionEffect.#running === 0) void context.suspend();
    };
    return destination.stream;
  }

  stopEffect(): void {
    if (this.#input) this.#input.enabled = this.#output?.enabled ?? false;
    this.#output?.stop();
    this.#end?.();
    this.#input = this.#output = this.#end = undefined;
  }

  async isRunning(): Promise<void> {
    if (!this.#end) throw new Error('The effect was stopped.');
  }
}
