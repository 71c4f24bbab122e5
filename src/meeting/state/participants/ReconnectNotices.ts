import { dispatch, type Nothing } from '@/core/dispatcher';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    WEBRTC_TRANSIENT_RECONNECTING: Nothing;
    WEBRTC_TRANSIENT_UNRECONNECTABLE: Nothing;
    WEBRTC_TRANSIENT_RECONNECTED: Nothing;
    WEBRTC_TRANSIENT_RECONNECTION_DISMISS: Nothing;
  }
}

const RECONNECTING_MS = 5_000;
const UNRECONNECTABLE_MS = 15_000;
const RECONNECTED_SHOWN_MS = 5_000;

/**
 * Says when the media are away for longer than a moment, and when they are back. An outage lasts from the first
 * side that goes down to the last that comes back.
 */
export class ReconnectNotices {
  readonly #down = new Set<'audio' | 'video'>();
  #timer: ReturnType<typeof setTimeout> | undefined;
  /** Whether the viewer was told that we reconnect, and wants to hear that we have. */
  #wasAnnounced = false;

  audioDisconnected = () => this.#goDown('audio');
  videoDisconnected = () => this.#goDown('video');
  audioConnected = () => this.#comeBack('audio');
  videoConnected = () => this.#comeBack('video');

  #goDown(side: 'audio' | 'video'): void {
    const isFirst = this.#down.size === 0;
    this.#down.add(side);
    if (!isFirst) return;
    this.#timer = setTimeout(() => {
      this.#wasAnnounced = true;
      dispatch({ type: 'WEBRTC_TRANSIENT_RECONNECTING' });
      this.#timer = setTimeout(
        () => dispatch({ type: 'WEBRTC_TRANSIENT_UNRECONNECTABLE' }),
        UNRECONNECTABLE_MS - RECONNECTING_MS,
      );
    }, RECONNECTING_MS);
  }

  #comeBack(side: 'audio' | 'video'): void {
    if (!this.#down.delete(side) || this.#down.size > 0) return;
    clearTimeout(this.#timer);
    const dismiss = () => dispatch({ type: 'WEBRTC_TRANSIENT_RECONNECTION_DISMISS' });
    if (this.#wasAnnounced) {
      dispatch({ type: 'WEBRTC_TRANSIENT_RECONNECTED' });
      setTimeout(dismiss, RECONNECTED_SHOWN_MS);
    } else dismiss();
    this.#wasAnnounced = false;
  }
}
