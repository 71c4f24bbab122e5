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

  /** The microphone has closed again after it was held open: two soft tones, going down. */
  playMuted(): void {
    const context = this.#context;
    if (!context) return;
    const [start, length] = [context.currentTime, 0.16];
    const volume = new GainNode(context, { gain: 0.08 });
    volume.gain.setValueAtTime(0.08, start);
    volume.gain.linearRampToValueAtTime(0, start + length);
    volume.connect(context.destination);
    const tone = new OscillatorNode(context, { frequency: 520 });
    tone.frequency.setValueAtTime(390, start + length / 2);
    tone.connect(volume);
    tone.start(start);
    tone.stop(start + length);
  }

  stop(): void {
    void this.#context?.close().catch(() => undefined);
    this.#context = undefined;
  }
}

export const SilentAudio = new Silence();
