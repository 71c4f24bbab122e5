/*
 * Turns pictures from a native capture plugin into a MediaStream by painting them on one canvas
 * that is captured as a stream. Starting registers a callback; the first picture switches on the
 * background mode and yields the stream, and later ones only repaint the canvas. Ending, whether
 * by a caller, a failure or an ended track, goes through one method that stops the plugin and the
 * tracks. A count of finished captures keeps late callbacks from reviving an old one.
 */
import { Logger } from '@/core/errors';
import { NativeShellHelpers, page } from '@/core/platform';
import { MediaActions } from '../actions/MediaActions';
import { captureCanvas } from '../captureCanvas';

interface Notice {
  readonly title: string;
  readonly text: string;
}
interface StopNotice extends Notice {
  readonly buttonTitle: string;
}

interface Frame {
  /** The picture as a data address. */
  readonly URI?: string;
  readonly Width: number;
  readonly Height: number;
}

/** What the phone shell's plugins offer for it. */
interface Plugins {
  readonly capture: {
    start(onFrame: (error: unknown, frame?: Frame) => void, first: number, second: number): void;
    stop(done: () => void): void;
  };
  readonly background: {
    on(event: 'activate', listener: () => void): void;
    disableWebViewOptimizations(): void;
    setDefaults(notice: Notice): void;
    enable(): void;
    disable(): void;
    isActive(): boolean;
  };
  readonly notification: {
    requestPermission(): Promise<unknown>;
    setDefaults(options: { vibrate: boolean }): void;
    schedule(notice: Notice & { actions: readonly { id: string; title: string }[] }): void;
  };
}

/** Settings of the capture plugin. */
const CAPTURE = [5, 100] as const;

/** Turns the still pictures that the Android app takes of its screen into a stream. */
class ScreenOfAndroid {
  #stopNotice: StopNotice | undefined;
  #backgroundNotice: Notice | undefined;
  #canvas: HTMLCanvasElement | undefined;
  /**
   * Made on first use and then kept. One image is enough because #paint never decodes two pictures
   * at once.
   */
  readonly #image = () => (this.#picture ??= new page.Image());
  #picture: HTMLImageElement | undefined;
  /**
   * True from the arrival of the first picture, not from the call that starts the capture, until
   * end().
   */
  #active = false;
  #painting = false;
  #output: MediaStream | undefined;
  /** How many captures are over. */
  #captures = 0;

  get #plugins(): Partial<Plugins> {
    return {
      capture: NativeShellHelpers.getAndroidScreenshare() as unknown as Plugins['capture'] | undefined,
      background: NativeShellHelpers.getBackgroundMode() as unknown as Plugins['background'] | undefined,
      notification: NativeShellHelpers.getNotification() as unknown as Plugins['notification'] | undefined,
    };
  }

  /** Ends with the first picture. */
  async startScreenshare(backgroundNotice: Notice, stopNotice: StopNotice): Promise<MediaStream> {
    this.#backgroundNotice = backgroundNotice;
    this.#stopNotice = stopNotice;
    const { background, capture } = this.#plugins;
    if (!capture) throw new Error('There is no screen capture.');
    // Done once for the object's life, so a second capture neither adds another listener nor makes
    // another canvas.
    if (!this.#canvas) {
      background?.on('activate', () => background.disableWebViewOptimizations());
      this.#canvas = page.document.createElement('canvas');
      this.#canvas.id = 'screenshareCanvas';
      this.#resize(0, 0);
    }
    if (this.#active) await this.stopScreenshare();
    // Read after the stop above, which raises the count. If own is 0 and the capture ends, the
    // count is 1 and its later callbacks are dropped.
    const own = this.#captures;
    return new Promise((resolve, reject) => {
      capture.start(
        (error, frame) => {
          // a picture that was on its way when the capture ended would begin another one
          if (own !== this.#captures) return;
          if (error) {
            Logger.error('AndroidScreenShare', error);
            reject(error);
          } else if (frame?.URI)
            this.#take(frame as Required<Frame>).then(
              (started) => started && resolve(started),
              (failure) => {
                reject(failure);
                // nobody sees the screen: it must not go on being captured
                void this.stopScreenshare();
              },
            );
          else {
            Logger.warn('AndroidScreenShare', 'callback', frame);
            reject();
            if (this.#output?.active) void this.stopScreenshare();
          }
        },
        ...CAPTURE,
      );
    });
  }

  async stopScreenshare(): Promise<void> {
    if (await this.end()) MediaActions.screenSharingStopped();
  }

  /** The same without a notice, for callers that tell of it themselves. False: nothing was captured. */
  async end(): Promise<boolean> {
    if (!this.#active) return false;
    const { background, notification, capture } = this.#plugins;
    if (background?.isActive() && this.#stopNotice) {
      const { title, text, buttonTitle } = this.#stopNotice;
      notification?.schedule({ title, text, actions: [{ id: 'ok', title: buttonTitle }] });
    }
    background?.disable();
    // Cleared before the wait for the plugin, so a second call meanwhile returns false and the
    // stop isn't announced twice.
    this.#active = false;
    this.#captures += 1;
    // Stopping a track from code fires no "ended" event, so this doesn't call the listener that
    // #take adds.
    this.#endOutput();
    await new Promise<void>((resolve) => (capture ? capture.stop(resolve) : resolve()));
    Logger.info('AndroidScreenShare', 'stopped');
    return true;
  }

  /** Paints a picture; gives the stream when it was the first. */
  async #take(frame: Required<Frame>): Promise<MediaStream | undefined> {
    const isFirst = !this.#active;
    if (isFirst) await this.#begin();
    // The capture may have ended while #begin waited for the permission.
    if (!this.#active) return undefined;
    if (this.#output && !this.#output.active) {
      await this.stopScreenshare();
      return undefined;
    }
    await this.#paint(frame);
    if (!isFirst) return undefined;
    this.#endOutput();
    const output = captureCanvas(this.#canvas!);
    for (const track of output.getTracks())
      track.addEventListener('ended', () => {
        Logger.info('AndroidScreenShare', 'track ended');
        void this.stopScreenshare();
      });
    this.#output = output;
    return output;
  }

  async #begin(): Promise<void> {
    // Set before the wait: a picture that arrives during the permission request must not count as
    // a first one too.
    this.#active = true;
    const { background, notification } = this.#plugins;
    await notification?.requestPermission();
    notification?.setDefaults({ vibrate: true });
    if (this.#backgroundNotice) background?.setDefaults(this.#backgroundNotice);
    background?.enable();
  }

  /** One at a time: what comes while a picture is being decoded is older than the next one. */
  async #paint({ URI, Width, Height }: Required<Frame>): Promise<void> {
    if (this.#painting) return;
    this.#painting = true;
    const canvas = this.#canvas!;
    // Setting a canvas's size clears it and resets its context, so this happens only when the size
    // changes, and #resize then sets the context up again.
    if (canvas.width !== Width || canvas.height !== Height) this.#resize(Width, Height);
    try {
      const image = this.#image();
      image.src = URI;
      await image.decode();
      canvas.getContext('2d')?.drawImage(image, 0, 0);
    } catch (error) {
      Logger.warn('AndroidScreenShare', error);
    } finally {
      this.#painting = false;
    }
  }

  #resize(width: number, height: number): void {
    Object.assign(this.#canvas!, { width, height });
    const context = this.#canvas!.getContext('2d', { alpha: true });
    // With "copy" a new picture replaces the old pixels, even where it is transparent.
    if (context) Object.assign(context, { globalCompositeOperation: 'copy', imageSmoothingEnabled: false });
  }

  #endOutput(): void {
    for (const track of this.#output?.getTracks() ?? []) track.stop();
    this.#output = undefined;
  }
}

export const AndroidScreenShare = new ScreenOfAndroid();
