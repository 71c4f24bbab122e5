type Kind = 'audio' | 'video';

/** A light that stays on for longer, while the call doesn't come about, would worry people. */
const LONGEST_MS = 3_000;

/**
 * Camera and microphone on their way from the join page into the call. To close and open them again takes up to two
 * seconds. Whatever the call doesn't want is closed at once.
 */
class DevicesAtDoor {
  #tracks: readonly MediaStreamTrack[] = [];
  #end: ReturnType<typeof setTimeout> | undefined;

  /** Keeps them open for a call that begins in this very moment. */
  leave(stream: MediaStream): void {
    this.#tracks = [...this.#tracks, ...stream.getTracks()];
    this.#closeAfter(0);
  }

  /** The call has begun, and will ask for these. */
  keep(wanted: Readonly<Record<Kind, boolean>>): void {
    for (const kind of ['audio', 'video'] as const) if (!wanted[kind]) this.close(kind);
    if (this.#tracks.length > 0) this.#closeAfter(LONGEST_MS);
  }

  /** Gives the device away that the call would open now; without an id any will do. Another one is closed. */
  take(kind: Kind, deviceId: string | undefined): MediaStreamTrack | undefined {
    const taken = this.#tracks.find(
      (track) =>
        track.kind === kind &&
        track.readyState === 'live' &&
        (!deviceId || track.getSettings().deviceId === deviceId),
    );
    this.#tracks = this.#tracks.filter((track) => track !== taken);
    this.close(kind);
    return taken;
  }

  /** All of them, or those of one kind. */
  close(kind?: Kind): void {
    const isOver = (track: MediaStreamTrack) => !kind || track.kind === kind;
    for (const track of this.#tracks.filter(isOver)) track.stop();
    this.#tracks = this.#tracks.filter((track) => !isOver(track));
  }

  #closeAfter(delay: number): void {
    clearTimeout(this.#end);
    this.#end = setTimeout(() => this.close(), delay);
  }
}

export const DoorDevices = new DevicesAtDoor();
