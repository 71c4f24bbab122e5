import { SPEAKERLESS } from '@/core/platform';
import { log } from '../log';
import type { LocalMediaTrack } from '../tracks/LocalMediaTrack';
import type { VoiceActivityProcessor } from '../types';
import { loudness } from './loudness';
import { SpeechDetector } from './SpeechDetector';
import { SpeechReports } from './SpeechReports';

interface Options {
  /** Without it, a muted microphone isn't listened to. */
  createVoiceActivityProcessor?: () => Promise<VoiceActivityProcessor>;
  /** How loud this endpoint speaks, for the service that finds the dominant speaker. */
  onLevel(level: number): void;
  onTalkWhileMuted(): void;
}

const PERIOD_MS = 200;
/** About the sound of one period. */
const SAMPLES = 8_192;

/** Listens to the microphone as it is opened, muted or not, before anything is done to its sound. */
export class MicrophoneListener {
  readonly #options: Options;
  readonly #reports = new SpeechReports();
  readonly #detector = new SpeechDetector();
  readonly #samples = new Float32Array(SAMPLES);
  #track: LocalMediaTrack | undefined;
  #copy: MediaStreamTrack | undefined;
  #context: AudioContext | undefined;
  #analyser: AnalyserNode | undefined;
  #timer: ReturnType<typeof setInterval> | undefined;
  #processor: Promise<VoiceActivityProcessor | undefined> | undefined;

  constructor(options: Options) {
    this.#options = options;
  }

  /** Follows another microphone, or none. */
  follow(track: LocalMediaTrack | undefined): void {
    if (track === this.#track) return;
    this.#track?.off('track.muteChanged', this.trackMuteChanged);
    this.#release();
    this.#track = track;
    track?.on('track.muteChanged', this.trackMuteChanged);
    this.#detector.reset();
    const [source] = track?.originalStream.getAudioTracks() ?? [];
    if (!source || source.readyState === 'ended') return;
    // a copy of its own stays open while the sent one is muted
    this.#copy = source.clone();
    this.#copy.enabled = true;
    try {
      this.#context = new AudioContext({ ...SPEAKERLESS, latencyHint: 'playback' });
      this.#analyser = new AnalyserNode(this.#context, { fftSize: SAMPLES });
      this.#context.createMediaStreamSource(new MediaStream([this.#copy])).connect(this.#analyser);
      this.#timer = setInterval(() => this.#listen(), PERIOD_MS);
    } catch (error) {
      log.warn('nobody listens to the microphone', error);
      this.#release();
    }
  }

  /** The microphone was muted or unmuted: what was heard before doesn't count, and what was said may be said again. */
  readonly trackMuteChanged = (): void => this.#detector.reset();

  stop(): void {
    this.follow(undefined);
    this.#processor?.then((processor) => processor?.destroy());
    this.#processor = undefined;
  }

  #release(): void {
    clearInterval(this.#timer);
    this.#copy?.stop();
    this.#context?.close().catch(() => undefined);
    this.#context = undefined;
  }

  async #listen(): Promise<void> {
    // a page that nobody has touched yet may not open its ears
    if (this.#context?.state === 'suspended') this.#context.resume().catch(() => undefined);
    this.#analyser!.getFloatTimeDomainData(this.#samples);
    const muted = this.#track!.muted;
    const report = this.#reports.next(muted ? 0 : loudness(this.#samples));
    if (report !== undefined) this.#options.onLevel(report);
    if (muted && (await this.#hearsSpeech()) && this.#track?.muted) this.#options.onTalkWhileMuted();
  }

  /**
   * The sound has the device's own rate. That shifts its pitch by less than one voice differs from the next, and
   * spares a second audio context.
   */
  async #hearsSpeech(): Promise<boolean> {
    this.#processor ??= this.#options.createVoiceActivityProcessor?.().catch((error) => {
      log.warn('no voice activity', error);
      return undefined;
    });
    const processor = await this.#processor;
    if (!processor || !this.#processor) return false;
    const length = processor.getSampleLength();
    let sum = 0;
    let frames = 0;
    for (; (frames + 1) * length <= SAMPLES; frames += 1)
      sum += processor.calculateAudioFrameVAD(this.#samples.subarray(frames * length, (frames + 1) * length));
    return this.#detector.next(sum / frames);
  }
}
