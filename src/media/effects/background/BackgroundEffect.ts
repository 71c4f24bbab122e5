import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { captureCanvas } from '../../captureCanvas';
import type { LocalTrack, TrackEffect } from '../../conferencing';
import { WorkerTimer } from '../../timer/WorkerTimer';
import { loadPicture } from './loadPicture';
import type { CameraFrame } from './messages';
import { type SegmentationWorker, sharedWorker } from './SegmentationWorker';

const FASTEST = 20;
const USUAL = 15;
/** How many frames in a row may fail before the effect gives up. */
const PATIENCE = 5;
/** How long a camera may take to show its first frame. */
const CAMERA_MS = 10_000;

const grab = (video: HTMLVideoElement): CameraFrame | Promise<CameraFrame> =>
  'VideoFrame' in window ? new VideoFrame(video) : createImageBitmap(video);

/**
 * Puts a picture, or a blur, behind the person of one camera stream. The real room never gets into the stream that
 * `startEffect` gives: what can't be drawn leaves the last picture standing.
 */
export class BackgroundEffect implements TrackEffect {
  static #count = 0;
  readonly #id = ++BackgroundEffect.#count;
  readonly #start: typeof sharedWorker;
  readonly #video = document.createElement('video');
  readonly #canvas = document.createElement('canvas');
  readonly #context = this.#canvas.getContext('2d', { alpha: false })!;
  readonly #useWebGL = Boolean(Platform.getLocalValue('WEBGL2'));
  /** Called once when no picture comes any more. */
  onFailed: ((error: unknown) => void) | undefined;
  #worker: SegmentationWorker | undefined;
  #url = '';
  #picture: ImageBitmap | undefined;
  #source: MediaStreamTrack | undefined;
  #timer: WorkerTimer | undefined;
  #output: MediaStream | undefined;
  /** The memory of the last picture, for the next one. */
  #spare: ArrayBuffer | undefined;
  #isDrawing = false;
  #failures = 0;

  constructor(start = sharedWorker) {
    this.#start = start;
    Object.assign(this.#video, { muted: true, playsInline: true });
  }

  isEnabled(track: LocalTrack): boolean {
    return track.local && track.kind === 'video' && track.videoType === 'camera';
  }

  isRunning(): boolean {
    return this.#timer !== undefined;
  }

  /** Without an address, the room is blurred; so it is when the picture can't be had. Then the answer is false. */
  async setBackgroundImage(url = ''): Promise<boolean> {
    if (url === this.#url) return true;
    this.#url = url;
    let picture: ImageBitmap | undefined;
    try {
      if (url) picture = await loadPicture(url);
    } catch (error) {
      Logger.error('Background effect: failed to load the picture', error);
    }
    // another one was chosen meanwhile
    if (url !== this.#url) {
      picture?.close();
      return true;
    }
    this.#picture?.close();
    this.#picture = picture;
    this.#worker?.setBackground(this.#id, picture);
    // so that the same one can be tried again
    if (url && !picture) this.#url = '';
    return !url || picture !== undefined;
  }

  /** Ends when the first picture is drawn: from then on the effect can start. */
  async init(stream: MediaStream): Promise<void> {
    const [source] = stream.getVideoTracks();
    if (!source) throw new Error('No video track!');
    if (this.isRunning()) throw new Error('The effect is running.');
    this.#source = source;
    // a stream of its own: whoever owns the given one may take tracks out of it
    this.#video.srcObject = new MediaStream([source]);
    const [worker] = await Promise.all([this.#prepare(), this.#firstFrame()]);
    if (this.#source !== source) throw new Error('The effect was stopped.');
    await this.#draw(worker);
    if (this.#source !== source) throw new Error('The effect was stopped.');
  }

  /** Takes the stream that was prepared. */
  startEffect(stream: MediaStream): MediaStream {
    const [source] = stream.getVideoTracks();
    if (this.isRunning()) throw new Error('The effect is running.');
    if (!source || source !== this.#source) throw new Error('The effect is prepared for another camera.');
    const settings = source.getSettings();
    const rate = Math.min(FASTEST, settings.frameRate || USUAL);
    this.#timer = new WorkerTimer(() => void this.#tick());
    this.#timer.start(1000 / rate);
    const output = captureCanvas(this.#canvas, rate);
    // for whoever asks, this is the camera
    for (const track of output.getVideoTracks()) track.getSettings = () => source.getSettings();
    this.#output = output;
    return output;
  }

  stopEffect(): void {
    this.#timer?.stop();
    this.#timer = undefined;
    for (const track of this.#output?.getTracks() ?? []) track.stop();
    this.#output = undefined;
    this.#source = undefined;
    this.#video.srcObject = null;
    this.#worker?.close(this.#id);
    this.#worker = undefined;
    this.#picture?.close();
    this.#picture = undefined;
    this.#url = '';
    this.#spare = undefined;
  }

  async #prepare(): Promise<SegmentationWorker> {
    if (this.#worker?.isEnded === false) return this.#worker;
    const worker = await this.#start();
    if (!this.#source) throw new Error('The effect was stopped.');
    this.#worker = worker;
    worker.setBackground(this.#id, this.#picture);
    return worker;
  }

  async #firstFrame(): Promise<void> {
    const video = this.#video;
    let timer: ReturnType<typeof setTimeout> | undefined;
    await new Promise<void>((resolve, reject) => {
      video.onloadeddata = () => resolve();
      timer = setTimeout(() => reject(new Error('The camera shows nothing.')), CAMERA_MS);
      // a page that nobody has touched yet plays without sound, which this has none of
      video.play().catch(reject);
    }).finally(() => clearTimeout(timer));
  }

  async #tick(): Promise<void> {
    const isSeen = this.#output?.getVideoTracks().some(({ enabled }) => enabled);
    if (this.#isDrawing || !isSeen || this.#source?.readyState !== 'live') return;
    this.#isDrawing = true;
    try {
      await this.#draw(await this.#prepare());
      this.#failures = 0;
    } catch (error) {
      this.#failures += 1;
      if (!this.isRunning() || this.#failures !== PATIENCE) return;
      Logger.error('Background effect: no picture any more', error);
      this.onFailed?.(error);
    } finally {
      this.#isDrawing = false;
    }
  }

  async #draw(worker: SegmentationWorker): Promise<void> {
    const frame = await grab(this.#video);
    const picture = await worker.compose(this.#id, frame, this.#useWebGL, this.#spare);
    const { width, height } = picture;
    const canvas = this.#canvas;
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
    if ('data' in picture) {
      this.#context.putImageData(new ImageData(picture.data, width, height), 0, 0);
      this.#spare = picture.data.buffer;
    } else {
      this.#context.drawImage(picture, 0, 0);
      picture.close();
    }
  }
}
