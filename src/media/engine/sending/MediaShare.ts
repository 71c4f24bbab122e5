/*
 * Turns a playing film, a sound or a second camera into a stream that can be sent, one share at a
 * time. A camera's stream is passed on as it is. A media element is redrawn on a canvas at timer
 * ticks, while its captured sound goes through a LastingSound so that the audio track outlasts a
 * replay. Starting ends the previous share and keeps the new one in #share, which pausing,
 * resuming and ending work on. A share also ends by itself when its picture track ends or a tick
 * finds the output inactive.
 */
import { TrackFlag } from '@/core/constants';
import { Logger } from '@/core/errors';
import { AssetPath, Platform } from '@/core/platform';
import { MediaActions } from '../../actions/MediaActions';
import type { MediaSharingOptions } from '../../actions/mediaPayloads';
import { captureCanvas } from '../../captureCanvas';
import { WorkerTimer } from '../../timer/WorkerTimer';
import { LastingSound } from './LastingSound';

const TAG = 'MediaShare';
const MOST_WIDTH = 1_280;
const MOST_HEIGHT = 720;
const FRAME_RATE = 30;
/** Frame rate for still pictures. */
const STILL_RATE = 5;
/** A smaller placeholder is none. */
const SMALLEST_PLACEHOLDER = 100;

type Capturing = HTMLMediaElement & { captureStream?(): MediaStream; mozCaptureStream?(): MediaStream };

interface Share {
  readonly output: MediaStream;
  /** Nothing for a second camera. */
  readonly element?: HTMLMediaElement;
  readonly timer?: Pick<WorkerTimer, 'start' | 'stop'>;
  readonly sound?: LastingSound | undefined;
}

function capture(element: Capturing): MediaStream {
  const stream = element.captureStream?.() ?? element.mozCaptureStream?.();
  if (!stream) throw new Error('Unsupported');
  return stream;
}

/** What is sent while there is only sound to hear. */
async function loadPlaceholder(): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = AssetPath.getPath('/images/pixel.png');
  await image.decode().catch((error) => Logger.error(TAG, error));
  return image;
}

function canPlay(element: HTMLMediaElement): Promise<void> {
  return new Promise((resolve, reject) => {
    element.addEventListener('canplay', () => resolve(), { once: true });
    element.addEventListener('error', () => reject(element.error), { once: true });
  });
}

/** Never enlarged, and never larger than what is sent of a screen. */
function fitInto(width: number, height: number) {
  // The 1 keeps small pictures as they are: 640x480 stays, while 1920x1080 gets 2/3 and becomes
  // 1280x720. A tall 1080x1920 is bound by its height, 0.375, and becomes 405x720.
  const scale = Math.min(MOST_WIDTH / width, MOST_HEIGHT / height, 1);
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) };
}

/** Makes a stream of something that is no screen: a film or sound that plays, or a second camera. */
export class MediaShares {
  #share: Share | undefined;
  readonly #createTimer: (onTick: () => void) => Pick<WorkerTimer, 'start' | 'stop'>;

  constructor(
    createTimer = (onTick: () => void): Pick<WorkerTimer, 'start' | 'stop'> => new WorkerTimer(onTick),
  ) {
    this.#createTimer = createTimer;
  }

  get isSupported(): boolean {
    return Platform.supportsMediaCapture();
  }
  get MediaElement(): HTMLMediaElement | undefined {
    return this.#share?.element;
  }

  start = async (options: MediaSharingOptions = {}): Promise<MediaStream> => {
    // The old share goes first, even if opening the new one then fails.
    this.stop();
    try {
      return await this.#open(options);
    } catch (error) {
      Logger.error(TAG, error);
      MediaActions.screenSharingFailed();
      throw error;
    }
  };

  stop = (): void => {
    if (this.end()) MediaActions.screenSharingStopped();
  };

  /** The same without a notice, for callers that tell of it themselves. False: nothing was shared. */
  end = (): boolean => {
    const share = this.#share;
    if (!share) return false;
    // Forgotten before anything is stopped, so that a late tick or event of this share no longer
    // matches in #end and sends no second notice.
    this.#share = undefined;
    share.timer?.stop();
    share.element?.pause();
    // An element outside the document, such as the one made for a URL, lets go of its media here;
    // one on the page keeps its source.
    if (share.element && !share.element.isConnected) share.element.removeAttribute('src');
    for (const track of share.output.getTracks()) track.stop();
    // Stopping the output leaves the track captured from the element and the audio context open;
    // this ends both.
    share.sound?.end();
    return true;
  };

  resume = async (): Promise<void> => this.#share?.element?.play();
  pause = (): void => this.#share?.element?.pause();

  async #open(options: MediaSharingOptions): Promise<MediaStream> {
    const { mediaStream, mediaElement, mediaUrl, secondCamera, autoplay = false } = options;
    const isAllowed = secondCamera
      ? !Platform.isMobileOrTablet() && !Platform.isPhoneShell()
      : this.isSupported;
    if (!isAllowed) throw new Error('Unsupported');
    if (mediaStream) return this.#openCamera(mediaStream);
    if (mediaElement) return this.#openElement(mediaElement, autoplay);
    if (!mediaUrl) throw new Error('Invalid');
    const element = document.createElement('video');
    // Assigned in this order: crossOrigin has to be there before src starts the request, or the
    // canvas could not be captured once a film from another origin is drawn on it.
    Object.assign(element, { playsInline: true, crossOrigin: 'use-credentials', src: mediaUrl });
    await canPlay(element);
    return this.#openElement(element, autoplay);
  }

  #openCamera(output: MediaStream): MediaStream {
    const [picture] = output.getVideoTracks();
    if (!output.active || !picture) throw new Error('Invalid Stream');
    this.#share = { output };
    this.#endWith(picture, output);
    // as it was captured, whatever its shape
    Object.assign(picture, { [TrackFlag.SOURCE_MEDIA]: output, [TrackFlag.ORIGINAL_ASPECT_RATIO]: true });
    return output;
  }

  async #openElement(element: HTMLMediaElement, autoplay: boolean): Promise<MediaStream> {
    const isFilm = element instanceof HTMLVideoElement && element.videoWidth > 0 && element.videoHeight > 0;
    const source = isFilm ? element : await loadPlaceholder();
    const captured = capture(element);
    const [film] = captured.getVideoTracks();
    // Read before the captured picture is stopped below. A missing or zero frame rate falls back
    // to 30.
    const rate = isFilm ? film?.getSettings().frameRate || FRAME_RATE : STILL_RATE;
    for (const track of captured.getVideoTracks()) track.stop();
    const [heard] = captured.getAudioTracks();

    const canvas = document.createElement('canvas');
    // A video element has no natural size, so both are 0 for a film; they are also 0 for a
    // placeholder that failed to load, which leads to the 2x2 canvas.
    const { naturalWidth = 0, naturalHeight = 0 } = source as Partial<HTMLImageElement>;
    const hasPlaceholder = Math.min(naturalWidth, naturalHeight) > SMALLEST_PLACEHOLDER;
    const size = isFilm
      ? fitInto(element.videoWidth, element.videoHeight)
      : hasPlaceholder
        ? { width: naturalWidth, height: naturalHeight }
        : { width: 2, height: 2 };
    Object.assign(canvas, size);
    const context = canvas.getContext('2d', { alpha: false });
    if (!context) throw new Error('Unsupported');
    Object.assign(context, { globalCompositeOperation: 'copy', imageSmoothingEnabled: false });

    const [picture] = captureCanvas(canvas).getVideoTracks();
    if (!picture) throw new Error('Unsupported');
    Object.assign(picture, {
      // where the track names its canvas itself, nobody else may
      ...(!('canvas' in picture) && { canvas }),
      [TrackFlag.SOURCE_MEDIA]: element,
      [TrackFlag.AUDIO_ONLY]: !isFilm,
    });
    const sound = heard && new LastingSound(element, heard, () => capture(element));
    const output = new MediaStream(sound?.track ? [sound.track, picture] : [picture]);
    // A stream is active while at least one of its tracks is live, so drawing goes on until
    // picture and sound have both ended. Stopping a track from code fires no 'ended' event, which
    // is why the tick has to look.
    const timer = this.#createTimer(() => {
      // somebody else shows something by now, or the call is over
      if (output.active) context.drawImage(source, 0, 0, canvas.width, canvas.height);
      else this.#end(output);
    });
    // Set before playback and the timer start, since #end ignores an output that isn't the current
    // one.
    this.#share = { output, element, timer, sound };
    this.#endWith(picture, output);
    MediaActions.setMediaShareStream(output);
    if (autoplay)
      this.resume().catch((error) => {
        // whoever pauses at once goes on later
        if (error.name === 'AbortError') return;
        Logger.info(TAG, 'play failed', error);
        this.#end(output);
      });
    // Milliseconds between two drawings: 40 for a film at 25 frames per second, 200 for a still
    // picture.
    timer.start(1000 / rate, true);
    return output;
  }

  /** Ends this share, if it is still the one that runs. */
  #end(output: MediaStream): void {
    // A late event of an earlier share must not stop the one that has replaced it.
    if (this.#share?.output === output) this.stop();
  }
  #endWith(picture: MediaStreamTrack, output: MediaStream): void {
    picture.addEventListener('ended', () => {
      Logger.info(TAG, 'track ended');
      this.#end(output);
    });
  }
}

export const MediaShare = new MediaShares();
