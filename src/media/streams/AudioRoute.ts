import { Mutex, NativeShellHelpers } from '@/core/platform';

/** Where a phone lets sound out. */
export type AudioMode = 'speaker' | 'earpiece' | 'bluetooth';

/** The phone shell's plugin for it. */
export interface AudioRoutePlugin {
  isSpeakerphoneOn(): Promise<unknown>;
  getOutputDevices(): Promise<readonly { readonly type: number }[]>;
  setAudioMode(mode: AudioMode): void;
  on(event: 'speaker', listener: (on: boolean) => void): void;
}

const BLUETOOTH_HEADSET = 7;
const POLL_MS = 1_000;

/** Moves sound between a phone's loudspeaker, its earpiece and a headset. Elsewhere it does nothing. */
export class AudioRoute {
  #mode: AudioMode | undefined;
  #polling = false;
  readonly #mutex = new Mutex('vb');
  readonly #plugin: () => AudioRoutePlugin | undefined;
  readonly #changed: () => void;

  constructor(
    changed: () => void,
    plugin = () => NativeShellHelpers.getPlugin('audioRoute') as AudioRoutePlugin | undefined,
  ) {
    this.#changed = changed;
    this.#plugin = plugin;
  }

  get exists(): boolean {
    return Boolean(this.#plugin()?.setAudioMode);
  }
  get isSpeaker(): boolean {
    return this.exists && this.#mode === 'speaker';
  }

  /** To the loudspeaker or away from it; without a word, to the other one. */
  async switch(force?: boolean): Promise<void> {
    const plugin = this.#plugin();
    if (!plugin?.setAudioMode) return;
    await this.#mutex.run(async () => {
      const mode = (force ?? !this.isSpeaker) ? 'speaker' : await this.#quietMode(plugin);
      if (mode === this.#mode) return;
      this.#mode = mode;
      plugin.setAudioMode(mode);
      setTimeout(this.#changed);
    });
  }

  /** Follows what the system and its buttons do. */
  watch(): void {
    const plugin = this.#plugin();
    if (!plugin?.setAudioMode) return;
    plugin.on('speaker', (on) => void this.switch(on));
    setInterval(async () => {
      if (this.#polling) return;
      this.#polling = true;
      try {
        await this.switch(String(await plugin.isSpeakerphoneOn()) === 'true');
      } finally {
        this.#polling = false;
      }
    }, POLL_MS);
  }

  async #quietMode(plugin: AudioRoutePlugin): Promise<AudioMode> {
    const devices = await plugin.getOutputDevices();
    return devices.some(({ type }) => type === BLUETOOTH_HEADSET) ? 'bluetooth' : 'earpiece';
  }
}
