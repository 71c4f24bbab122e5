/**
 * Browsers let a page make sound only after somebody has pressed something. A moment of silence at that moment
 * opens the way for the sounds of the meeting that come later by themselves.
 */
class Silence {
  #context: AudioContext | undefined;

  init(): void {
    if (globalThis.AudioContext) this.#context ??= new AudioContext();
  }

  playSilence(): void {
    const context = this.#context;
    if (!context) return;
    const source = context.createBufferSource();
    source.buffer = context.createBuffer(1, 1, context.sampleRate);
    source.connect(context.destination);
    source.start();
    void context.resume().catch(() => undefined);
  }

  stop(): void {
    void this.#context?.close().catch(() => undefined);
    this.#context = undefined;
  }
}

export const SilentAudio = new Silence();
