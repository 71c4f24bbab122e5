/*
 * Opens cameras by their labels and draws them side by side on one canvas, whose captured stream
 * is what gets sent. `start` has `layOut` give each camera a cell, keeps a playing video element
 * for it and starts a timer whose ticks run `#draw`. A tick paints the live elements, and blacks
 * out a dead one's cell while `#reopen` looks for its camera. `#output` marks a running picture:
 * without it, `#draw` and `stop` do nothing. A lone camera without a flip skips all this, and its
 * own stream is handed out.
 */
import { TrackFlag } from '@/core/constants';
import { Logger } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { captureCanvas } from '../captureCanvas';
import type { CameraDevice } from '../devices/CameraDevice';
import { MediaDevices } from '../devices/MediaDevices';
import { VideoInputStore } from '../devices/VideoInputStore';
import { WorkerTimer } from '../timer/WorkerTimer';
import { type Cell, layOut } from './grid';

const TAG = 'MultiCamera';
const FRAME_RATE = Number(RequestHelper.getQueryStringValue('fps')) || 30;
/** A camera that is gone is tried again this often. */
const REOPENING_MS = 5_000;

type CreateTimer = (onTick: () => void) => Pick<WorkerTimer, 'start' | 'stop'>;

interface Input {
  readonly camera: CameraDevice;
  readonly element: HTMLVideoElement;
  readonly cell: Cell;
  isReopening: boolean;
}

/** Cameras are told apart by their names: their ids change from visit to visit. */
async function openCamera({ label, resolution, aspectRatio }: CameraDevice): Promise<MediaStream> {
  const { deviceId, groupId } = VideoInputStore.getDeviceInfo(label) ?? {};
  // A camera that isn't found gives an empty stream instead of an error. Such a stream is
  // inactive, so the callers treat it like a lost camera and the others can still start.
  if (!deviceId || (!groupId && MediaDevices.supportConstraint('groupId'))) return new MediaStream();
  return MediaDevices.getCameraStream(deviceId, groupId, { resolution, aspectRatio });
}

function stopAll(stream: MediaProvider | null): void {
  if (stream instanceof MediaStream) for (const track of stream.getTracks()) track.stop();
}

const isLive = ({ srcObject }: HTMLVideoElement) => srcObject instanceof MediaStream && srcObject.active;

/** Marks a picture that may not be cut or mirrored. */
function mark(stream: MediaStream): MediaStream {
  const [track] = stream.getVideoTracks();
  if (track) {
    Object.assign(track, { [TrackFlag.MULTI_CAMERA]: true, [TrackFlag.ORIGINAL_ASPECT_RATIO]: true });
    if ('contentHint' in track) track.contentHint = 'motion';
  }
  return stream;
}

function show(stream: MediaStream): HTMLVideoElement {
  const element = document.createElement('video');
  Object.assign(element, { muted: true, playsInline: true, autoplay: true, srcObject: stream });
  element.play().catch(() => undefined);
  return element;
}

/** Makes one picture of several cameras. It ends when that picture's track does. */
export class MultiCamera {
  #inputs: Input[] = [];
  #output: MediaStream | undefined;
  #context: CanvasRenderingContext2D | undefined;
  #timer: Pick<WorkerTimer, 'start' | 'stop'> | undefined;
  readonly #open: typeof openCamera;
  readonly #createTimer: CreateTimer;

  constructor(open = openCamera, createTimer: CreateTimer = (draw) => new WorkerTimer(draw)) {
    this.#open = open;
    this.#createTimer = createTimer;
  }

  /** Gives a stream without a picture when no camera opens. */
  async start(cameras: readonly CameraDevice[], { columns = 2 } = {}): Promise<MediaStream> {
    this.stop();
    if (cameras.length === 0) throw new Error('No devices');
    if (columns < 1) throw new Error('Invalid grid');
    const [only] = cameras;
    // `#output` stays unset on this path: there is no timer and no reopening, and a later `stop`
    // leaves the stream alone.
    if (cameras.length === 1 && only && !only.flipX && !only.flipY) return mark(await this.#open(only));

    const streams = await Promise.all(cameras.map((camera) => this.#open(camera)));
    // One live camera is enough. The cells of the others start black, and the first tick begins to
    // reopen them.
    if (!streams.some(({ active }) => active)) return new MediaStream();
    const sizes = streams.map((stream, i) => ({
      ...stream.getVideoTracks()[0]?.getSettings(),
      shape: cameras[i]?.aspectRatio,
    }));
    // A lone flipped camera gets a single column. With two, a picture 1280 wide would leave it a
    // cell of only 640.
    const { width, height, cells } = layOut(sizes, cameras.length === 1 ? 1 : columns);
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    const context = canvas.getContext('2d', { alpha: false });
    const output = context && captureCanvas(canvas);
    if (!output) {
      // `#inputs` isn't filled yet, so `stop` couldn't reach these cameras and they would stay on.
      for (const stream of streams) stopAll(stream);
      throw new Error('Unsupported');
    }
    context.imageSmoothingEnabled = false;
    this.#context = context;
    this.#output = mark(output);
    this.#inputs = streams.map((stream, i) => ({
      camera: cameras[i]!,
      element: show(stream),
      cell: cells[i]!,
      isReopening: false,
    }));
    this.#timer = this.#createTimer(this.#draw);
    this.#timer.start(1000 / FRAME_RATE, true);
    return output;
  }

  stop(): void {
    const output = this.#output;
    if (!output) return;
    this.#output = undefined;
    this.#timer?.stop();
    for (const { element } of this.#inputs) {
      stopAll(element.srcObject);
      element.srcObject = null;
    }
    // The empty list also tells a pending `#reopen` that its camera comes too late.
    this.#inputs = [];
    stopAll(output);
  }

  readonly #draw = (): void => {
    const context = this.#context;
    if (!this.#output || !context) return;
    // whoever sent the picture has let it go
    if (!this.#output.active) {
      this.stop();
      return;
    }
    for (const input of this.#inputs) {
      const { camera, element, cell } = input;
      const { x, y, width, height } = cell;
      if (!isLive(element)) {
        // its last picture would look as if nothing had happened
        context.fillRect(x, y, width, height);
        if (!input.isReopening) void this.#reopen(input);
        continue;
      }
      const [flipX, flipY] = [camera.flipX ? -1 : 1, camera.flipY ? -1 : 1];
      // A flip mirrors about the canvas origin, so the shift brings the picture back into its
      // cell. With x 640 and width 640 the shift is 1920: the left edge goes to 1920 - 640 = 1280
      // and the right one to 1920 - 1280 = 640.
      context.setTransform(
        flipX,
        0,
        0,
        flipY,
        camera.flipX ? 2 * x + width : 0,
        camera.flipY ? 2 * y + height : 0,
      );
      context.drawImage(element, x, y, width, height);
      // The next cell may be blacked out with `fillRect`, which would otherwise land at mirrored
      // coordinates.
      context.resetTransform();
    }
  };

  /** Again and again, until the camera is back. */
  async #reopen(input: Input): Promise<void> {
    // Set before the first wait, or each tick in the meantime would open the camera once more.
    input.isReopening = true;
    Logger.info(TAG, 'reopen', input.camera.label);
    const stream = await this.#open(input.camera).catch(() => undefined);
    // The picture was stopped while the camera opened. Nothing else holds this stream, so it has
    // to be ended here.
    if (!this.#inputs.includes(input)) return stopAll(stream ?? null);
    if (stream?.active) {
      input.element.srcObject = stream;
      input.element.play().catch(() => undefined);
    }
    // The pause runs after success as well: a camera lost again within it waits for the rest.
    setTimeout(() => {
      input.isReopening = false;
    }, REOPENING_MS);
  }
}
