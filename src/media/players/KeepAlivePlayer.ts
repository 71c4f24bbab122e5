import { Platform } from '@/core/platform';
import { AudioPlayer } from './AudioPlayer';
import { SharedAudioContext } from './SharedAudioContext';
import { whenSeen } from './whenSeen';

const CHECK_MS = 5_000;
const SECONDS = 0.5;

/**
 * The system of iPhones and iPads pauses sound whenever it likes. A stream that never falls silent tells when
 * playing is allowed again.
 */
export class KeepAlivePlayer {
  readonly #player = new AudioPlayer('ios', true, 0);
  readonly #resume: () => void;
  #source: AudioBufferSourceNode | undefined;
  #lastCheck = 0;
  #stopLooking: (() => void) | undefined;

  constructor(resume: () => void) {
    this.#resume = resume;
  }

  start(): void {
    this.stop();
    if (!Platform.isIosBrowser()) return;
    this.#player.init();
    this.#player.audio!.addEventListener('timeupdate', this.#check);
    const context = SharedAudioContext.get();
    const buffer = context.createBuffer(1, context.sampleRate * SECONDS, context.sampleRate);
    buffer.getChannelData(0)[0] = 0.1;
    this.#source = new AudioBufferSourceNode(context, { buffer, loop: true });
    const destination = context.createMediaStreamDestination();
    this.#source.connect(destination);
    this.#source.start();
    void this.#player.play(destination.stream);
    // after a phone call this stream may be paused like the others
    this.#stopLooking = whenSeen(() => {
      void this.#player.resume();
      this.#resume();
    });
  }

  stop(): void {
    this.#stopLooking?.();
    this.#source?.stop();
    this.#source = undefined;
    this.#player.audio?.removeEventListener('timeupdate', this.#check);
    this.#player.stop();
  }

  readonly #check = (): void => {
    const now = Date.now();
    if (now - this.#lastCheck < CHECK_MS || this.#player.audio?.paused !== false) return;
    this.#lastCheck = now;
    this.#resume();
  };
}
