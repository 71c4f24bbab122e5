import { type PlayOptions, TonePlayer } from './TonePlayer';
import { WaveFile } from './WaveFile';

type Samples = readonly number[];

const SAMPLE_RATE = 48_000;
const SEMITONE = 2 ** (1 / 12);
/** Loud enough to keep a device awake, too soft to be heard. */
const NOISE = 0.002;

const samplesOf = (seconds: number, sample: (i: number) => number): number[] =>
  Array.from({ length: Math.round(SAMPLE_RATE * seconds) }, (_, i) => sample(i));

/** The page's one player of short sounds. */
const player = new TonePlayer();

/** Makes short sounds out of sine tones, so that none has to be loaded: samples from -1 to 1, then a file. */
export class ToneHelper {
  tone_array: number[];

  constructor(samples: Samples) {
    this.tone_array = [...samples];
  }

  concat(samples: Samples): this {
    this.tone_array = this.tone_array.concat(samples);
    return this;
  }
  /** Makes the loudest sample `level`. */
  normalize(level: number): this {
    const loudest = this.tone_array.reduce((most, sample) => Math.max(most, sample), 0);
    if (loudest > 0) this.tone_array = this.tone_array.map((sample) => (sample / loudest) * level);
    return this;
  }
  /** From -1 … 1 to the bytes of a file. */
  convert255(): this {
    this.tone_array = this.tone_array.map((sample) => Math.floor(127.5 + 127.5 * sample));
    return this;
  }
  makeWaveFile(sampleRate = SAMPLE_RATE, channels = 1): WaveFile {
    return new WaveFile(this.tone_array, sampleRate, channels);
  }

  static tone(frequency: number, seconds: number): number[] {
    return samplesOf(seconds, (i) => Math.sin((2 * Math.PI * frequency * i) / SAMPLE_RATE));
  }
  static silence(seconds: number, noise = false): number[] {
    return samplesOf(seconds, () => (noise ? NOISE * (Math.random() - 0.5) : 0));
  }
  /** Several sounds at once. */
  static sum(...sounds: Samples[]): number[] {
    const length = Math.max(0, ...sounds.map((samples) => samples.length));
    return Array.from({ length }, (_, i) => sounds.reduce((sum, samples) => sum + (samples[i] ?? 0), 0));
  }
  static getFrequency(base: number, semitones: number): number {
    return base * SEMITONE ** semitones;
  }

  static setOutputDeviceId(deviceId: string): void {
    player.setOutputDeviceId(deviceId);
  }
  /** Ends when the sound has begun; false when the browser refused. */
  static play(uri: string, volume: number, loop = false, options?: PlayOptions): Promise<boolean> {
    return player.play(uri, volume, loop, options);
  }
  static pause(): Promise<void> {
    return player.pause();
  }
}
