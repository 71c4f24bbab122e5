import { LibraryEmitter } from './LibraryEmitter';
import type { MediaDevicesEventMap } from './types';

/** The page's cameras, microphones and speakers, and the browser's questions about them. */
class MediaDevicesEmitter extends LibraryEmitter<MediaDevicesEventMap> {
  #watching = false;

  /** From the library's start on, for the page's life. */
  watch(): void {
    if (this.#watching || !navigator.mediaDevices) return;
    this.#watching = true;
    navigator.mediaDevices.addEventListener('devicechange', async () =>
      this.emit('mediaDevices.deviceListChanged', await navigator.mediaDevices.enumerateDevices()),
    );
  }
}

export const mediaDevices = new MediaDevicesEmitter();
