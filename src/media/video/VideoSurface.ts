import { debounce } from 'es-toolkit';
import type { VideoType } from '@/core/constants';
import { NativeShellHelpers, Platform, page } from '@/core/platform';
import { VideoInputStore } from '../devices/VideoInputStore';
import { Meeting } from '../MeetingLink';
import { whenTouched } from '../players/whenTouched';

export interface VideoOptions {
  /** The viewer's own camera. */
  readonly isSelf?: boolean;
  /** Marks upright videos; one's own always is. */
  readonly measureOrientation?: boolean;
  /** Tells the meeting how large the picture is, for what is drawn over it. */
  readonly checkResolution?: boolean;
  /** Keeps still pictures, to show while the video doesn't flow. */
  readonly captureFrames?: boolean;
  readonly participantId?: number;
  readonly videoType?: VideoType;
}

const FINISH_MS = 500;
const SIZE_MS = 250;
const MEASURE_MS = 1_000;
const CAPTURE_MS = 10_000;
const RETRY_MS = 1_000;
/** What a camera without a picture sends. */
const NO_PICTURE = 2;

/** Keeps one video element playing for as long as it is there, whatever is shown in it. */
export class VideoSurface {
  readonly #element: HTMLVideoElement;
  readonly #options: VideoOptions;
  readonly #isIOSApp = Platform.isIOSApp();
  readonly #isIosBrowser = Platform.isIosBrowser();
  readonly #intervals = new Map<() => void, ReturnType<typeof setInterval>>();
  readonly #ends = new AbortController();
  #stream: MediaStream | null = null;
  /** Each attempt to play waits for the one before. */
  #attempts: Promise<void> = Promise.resolve();
  /** Ends the wait for a touch, where the browser wants one first. */
  #stopWaiting: (() => void) | undefined;

  constructor(element: HTMLVideoElement, options: VideoOptions) {
    this.#element = element;
    this.#options = options;
    // There videos don't begin by themselves, and stop when they like.
    if (!this.#isIosBrowser) element.autoplay = true;
    const { checkResolution, participantId, isSelf } = options;
    this.#on('canplay', this.#finishSoon);
    this.#on('pause', this.#resume);
    if (checkResolution) for (const event of ['resize', 'canplay']) this.#on(event, this.#reportSize);
    if (participantId !== undefined && !isSelf && !NativeShellHelpers.getIosWebRtcBridge()) {
      this.#on('canplay', () => element.classList.remove('hide'));
      this.#on('suspend', () => element.classList.add('hide'));
    }
  }

  show(stream: MediaStream): void {
    if (stream === this.#stream) return;
    this.#attach(stream);
    this.#play();
  }

  mirror(mirrored: boolean): void {
    if (this.#element.classList.contains('mirror-own-video') === mirrored) return;
    this.#element.classList.toggle('mirror-own-video', mirrored);
    NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
  }

  end(): void {
    this.#ends.abort();
    this.#stopWaiting?.();
    this.#finishSoon.cancel();
    this.#reportSize.cancel();
    for (const interval of this.#intervals.values()) clearInterval(interval);
    this.#intervals.clear();
    this.#attach(null);
  }

  get #isActive(): boolean {
    return Boolean(this.#element.srcObject && this.#stream?.active);
  }
  get #hasPicture(): boolean {
    return this.#isActive && this.#element.readyState >= 2;
  }
  get #isReady(): boolean {
    return this.#hasPicture && (this.#isIOSApp || !this.#element.paused);
  }

  #on(event: string, listener: () => void): void {
    this.#element.addEventListener(event, listener, { signal: this.#ends.signal });
  }

  #attach(stream: MediaStream | null): void {
    this.#stream = stream;
    const [track] = stream?.getVideoTracks() ?? [];
    if (this.#options.isSelf && track) {
      this.#element.classList.toggle('no-mirror', isBackCamera(track));
      NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
    }
    this.#element.srcObject = stream;
    if (stream) this.#element.dataset.id = stream.id;
    else delete this.#element.dataset.id;
  }

  #play(isDue = () => this.#isActive): void {
    this.#attempts = this.#attempts.then(async () => {
      if (isDue()) await this.#element.play().catch(this.#refused);
    });
  }

  /** A phone that spares its battery plays nothing by itself. */
  readonly #refused = ({ name }: Error): void => {
    if (name !== 'NotAllowedError' || this.#ends.signal.aborted) return;
    this.#stopWaiting?.();
    this.#stopWaiting = whenTouched(() => this.#play());
  };

  readonly #resume = (): void => {
    if (!this.#isIosBrowser) {
      this.#play();
      return;
    }
    this.#element.autoplay = true;
    this.#element.srcObject = this.#stream;
  };

  /** Once the video has come to rest: everything that goes on while it plays. */
  readonly #finishSoon = debounce(() => {
    const { captureFrames, measureOrientation, isSelf } = this.#options;
    if (captureFrames) this.#repeat(this.#capture, CAPTURE_MS);
    if (measureOrientation || isSelf) this.#repeat(this.#measure, MEASURE_MS);
    if (this.#isIosBrowser) this.#repeat(this.#retry, RETRY_MS);
  }, FINISH_MS);

  #repeat(work: () => void, ms: number): void {
    if (!this.#intervals.has(work)) this.#intervals.set(work, setInterval(work, ms));
    work();
  }

  readonly #retry = (): void =>
    this.#play(() => this.#element.paused && page.document.hasFocus() && this.#hasPicture);

  readonly #measure = (): void => {
    const { videoWidth, videoHeight, classList } = this.#element;
    if (!this.#isReady || videoWidth <= NO_PICTURE) return;
    const isUpright = videoHeight > videoWidth;
    if (classList.contains('vertical') === isUpright) return;
    classList.toggle('vertical', isUpright);
    NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
  };

  readonly #capture = (): void => {
    const { participantId, videoType } = this.#options;
    if (this.#isReady && participantId !== undefined && videoType)
      Meeting.actions.captureFrame(this.#element, participantId, videoType);
  };

  readonly #reportSize = debounce(() => {
    const { videoWidth: width, videoHeight: height } = this.#element;
    const { videoType, participantId } = this.#options;
    if (width && height) Meeting.room.setVideoSize({ width, height }, videoType, participantId);
    // there the size comes without a word
    else if (this.#isIOSApp && !this.#ends.signal.aborted) this.#reportSize();
  }, SIZE_MS);
}

/** Whether the camera looks away from the viewer: a mirror of what lies in front of them would be wrong. */
function isBackCamera(track: MediaStreamTrack): boolean {
  if (NativeShellHelpers.getIosWebRtcBridge()) {
    const { deviceId } = track.getCapabilities?.() ?? {};
    return VideoInputStore.getDevice(deviceId)?.label.includes('Back Camera') ?? false;
  }
  const { facingMode } = track.getSettings?.() ?? track.getConstraints();
  return facingMode === 'environment';
}
