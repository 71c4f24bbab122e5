/*
 * Opens the microphone for one attempt at a time and tells the outcome through
 * MicrophoneServerActions. Every start first stops what came before, and an answer that arrives
 * for an outdated attempt is closed silently.
 */
import { page } from '@/core/platform';
import { classifyUserMediaError } from '@/media/devices';
import { MicrophoneServerActions } from './MicrophoneServerActions';

const close = (stream: MediaStream | undefined) => {
  for (const track of stream?.getTracks() ?? []) track.stop();
};

/** The microphone, open for as long as the test needs it. */
export class MicrophoneCapture {
  readonly #open: () => Promise<MediaStream>;
  #stream: MediaStream | undefined;
  /**
   * Raised by each stop, and so by each start. If a second start raises it from 1 to 2 while the
   * first still waits, the first finds its 1 outdated and closes its stream.
   */
  #attempt = 0;

  constructor(open = async () => page.navigator.mediaDevices.getUserMedia({ audio: true })) {
    this.#open = open;
  }

  async start(): Promise<void> {
    this.stop();
    const attempt = this.#attempt;
    let failure: unknown;
    const stream = await this.#open().catch((error) => {
      failure = error;
    });
    // People may have gone on while the browser still asked them.
    if (attempt !== this.#attempt) return close(stream || undefined);
    if (!stream) return MicrophoneServerActions.permissionDenied(classifyUserMediaError(failure));
    this.#stream = stream;
    MicrophoneServerActions.permissionAllowed();
    MicrophoneServerActions.receiveMicStream(stream);
  }

  stop(): void {
    this.#attempt += 1;
    close(this.#stream);
    this.#stream = undefined;
  }
}
