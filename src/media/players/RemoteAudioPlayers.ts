import { Platform } from '@/core/platform';
import { AudioPlayer } from './AudioPlayer';
import { SharedAudioContext } from './SharedAudioContext';

interface RemotePlayer {
  readonly player: AudioPlayer;
  /** The person whom it plays. Not a number for the telephone bridge, which nobody can adjust. */
  readonly systemId: number;
}

const within = (value: number | undefined, least: number, most: number): value is number =>
  value !== undefined && value >= least && value <= most;

/** Makes the others audible: one player for each endpoint that sends sound. */
export class RemoteAudioPlayers {
  /** Players by endpoint id, the latest last. */
  readonly #players = new Map<string, RemotePlayer>();
  #volume = 1;
  #ready = false;
  #silenced: ReadonlySet<number> = new Set();

  reset(): void {
    for (const participantId of [...this.#players.keys()]) this.stop(participantId);
    this.#volume = 1;
    this.#ready = false;
    SharedAudioContext.rest();
  }

  stop(participantId: string): void {
    this.#players.get(participantId)?.player.stop();
    this.#players.delete(participantId);
  }

  play(participantId: string, systemId: number, stream: MediaStream, outputDeviceId?: string): void {
    let held = this.#players.get(participantId);
    if (!held) {
      held = { player: new AudioPlayer(participantId, this.#isSilent(systemId), this.#volume), systemId };
      void held.player.setOutput(outputDeviceId);
      this.#players.set(participantId, held);
    }
    void held.player.play(stream);
  }

  resume(): void {
    for (const { player } of this.#players.values()) void player.resume();
  }

  setOutput(deviceId: string | undefined): void {
    if (!Platform.supportsAudioOutputAPI()) return;
    for (const { player } of this.#players.values()) void player.setOutput(deviceId);
  }

  get isAudioReady(): boolean {
    return this.#ready;
  }
  /** Mutes everybody until the viewer's own audio is connected. */
  syncPlayerState(ready: boolean): void {
    this.#ready = ready;
    this.#updateMuted();
  }

  /** Mutes these people here, whatever their clients send. */
  silence(systemIds: ReadonlySet<number>): void {
    this.#silenced = systemIds;
    this.#updateMuted();
  }

  #isSilent(systemId: number): boolean {
    return !this.#ready || this.#silenced.has(systemId);
  }

  #updateMuted(): void {
    for (const { player, systemId } of this.#players.values()) {
      const muted = this.#isSilent(systemId);
      if (player.muted !== muted) player.muted = muted;
    }
  }

  get volume(): number {
    return this.#volume;
  }
  set volume(volume: number) {
    if (!within(volume, 0, 1)) return;
    this.#volume = volume;
    for (const { player } of this.#players.values()) player.volume = volume;
  }

  /** Adjusts a person's sound. Of two players for one person, the newer one is meant. */
  adjustAudio(systemId: number, { volume, pan }: { volume?: number; pan?: number }): void {
    const player = [...this.#players.values()].findLast((held) => held.systemId === systemId)?.player;
    if (!player) return;
    if (within(pan, -1, 1)) player.pan = pan;
    if (within(volume, 0, 1)) player.volume = volume;
  }
}
