import { Emitter } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform, page, SPEAKERLESS } from '@/core/platform';
import { whenTouched } from '../players/whenTouched';

const SAMPLE_MS = 200;
/** Gives 16 bins, which is plenty to see somebody speak. */
const FFT_SIZE = 32;
/** All bins at their loudest. */
export const LOUDEST = (FFT_SIZE / 2) * 255;

interface AnalyserEvents {
  /** How loud it is, from 0 to `LOUDEST`. */
  SUM: [sum: number];
}

interface Shared {
  readonly analyser: AudioAnalyser;
  watchers: number;
}
const shared = new WeakMap<MediaStream, Shared>();

/** Measures how loud a stream is, five times a second, however many meters show it. */
export class AudioAnalyser extends Emitter<AnalyserEvents> {
  static readonly SUM = 'SUM';
  readonly #createContext: () => AudioContext;
  #stream: MediaStream | undefined;
  #context: AudioContext | undefined;
  #timer: ReturnType<typeof setInterval> | undefined;
  #stopWaiting: (() => void) | undefined;

  constructor(
    createContext: () => AudioContext = () =>
      new page.AudioContext({ ...SPEAKERLESS, latencyHint: 'playback' }),
  ) {
    super();
    this.#createContext = createContext;
  }

  /** The stream's one analyser. Each call is answered by one `stopAnalyse`. */
  static monitor(stream: MediaStream, create = () => new AudioAnalyser()): AudioAnalyser {
    const held = shared.get(stream);
    if (held) {
      held.watchers += 1;
      Logger.debug('ANALYSER', held.watchers);
      return held.analyser;
    }
    const analyser = create();
    shared.set(stream, { analyser, watchers: 1 });
    analyser.analyse(stream);
    return analyser;
  }

  analyse(stream: MediaStream): void {
    // there the streams are the system's own
    if (Platform.isIOSApp()) return;
    this.#stream = stream;
    const context = this.#createContext();
    this.#context = context;
    const node = context.createAnalyser();
    node.smoothingTimeConstant = 0;
    node.fftSize = FFT_SIZE;
    context.createMediaStreamSource(stream).connect(node);
    const bins = new Uint8Array(node.frequencyBinCount);
    this.#timer = setInterval(() => {
      node.getByteFrequencyData(bins);
      this.emit(
        'SUM',
        bins.reduce((sum, bin) => sum + bin, 0),
      );
    }, SAMPLE_MS);
    if (context.state === 'suspended')
      this.#stopWaiting = whenTouched(() => void context.resume().catch(() => undefined));
  }

  /** Releases one watcher; the last one ends the measuring. */
  stopAnalyse(): void {
    const held = this.#stream && shared.get(this.#stream);
    if (held?.analyser === this) {
      held.watchers -= 1;
      if (held.watchers > 0) {
        Logger.debug('ANALYSER', '-1');
        return;
      }
      shared.delete(this.#stream!);
    }
    Logger.debug('ANALYSER', 'STOP');
    clearInterval(this.#timer);
    this.#stopWaiting?.();
    this.#context?.close().catch(() => undefined);
    this.#context = undefined;
  }
}
