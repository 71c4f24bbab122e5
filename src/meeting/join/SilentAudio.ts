/**
 * Browsers let a page make sound only after somebody has pressed something. A moment of silence at that moment
 * opens the way for the sounds of the meeting that come later by themselves.
 */
class Silence {
  #context: AudioContext | undefined;
  #last: AudioScheduledSourceNode | undefined;

  playSilence(): void {
    this.#play((context) => {
      const source = context.createBufferSource();
      source.buffer = context.createBuffer(1, 1, context.sampleRate);
      source.connect(context.destination);
      source.start();
      return source;
    });
  }

  /** The microphone has closed again after it was held open: two soft tones, going down. */
  playMuted(): void {
    this.#play((context) => {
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
      return tone;
    });
  }

  stop(): void {
    void this.#context?.close().catch(() => undefined);
    this.#context = undefined;
  }

  #play(start: (context: AudioContext) => AudioScheduledSourceNode): void {
    if (!globalThis.AudioContext) return;
    this.#context ??= new AudioContext();
    const context = this.#context;
    const sound = start(context);
    this.#last = sound;
    // between two sounds the device would be kept awake for nothing, a hundred times a second
    sound.onended = () => {
      if (this.#last === sound && context.state === 'running') void context.suspend().catch(() => undefined);
    };
    void context.resume().catch(() => undefined);
  }
}

export const SilentAudio = new Silence();
