import { debounce, isEqual } from 'es-toolkit';
import { Emitter } from '@/core/dispatcher';
import { Mutex, Platform } from '@/core/platform';
import { AudioInputStore } from '../devices/AudioInputStore';
import { DoorDevices } from '../devices/DoorDevices';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import { type MediaDeviceAccess, MediaDevices, type Picture } from '../devices/MediaDevices';
import { WIDE } from '../devices/pictures';
import { VideoInputStore } from '../devices/VideoInputStore';

export interface PreviewOptions {
  readonly audioOnly?: boolean;
  readonly videoOnly?: boolean;
  /** Shows both, whatever the viewer chose for joining. */
  readonly requestAudioVideo?: boolean;
  /** A call runs beside it. */
  readonly inCall?: boolean;
  /** A call that begins as it ends takes the devices over. */
  readonly atDoor?: boolean;
}

/** What the device screens show. */
export interface Previews {
  readonly audioStream: MediaStream | null;
  /** The browser's own error. */
  readonly audioInputError: unknown;
  readonly videoStream: MediaStream | null;
  readonly videoInputError: unknown;
}

const NOTHING: Previews = {
  audioStream: null,
  audioInputError: null,
  videoStream: null,
  videoInputError: null,
};

type Kind = 'audio' | 'video';
const KINDS: readonly Kind[] = ['audio', 'video'];
const stores = { audio: AudioInputStore, video: VideoInputStore };
const choose = {
  audio: MediaDeviceActions.setAudioInputDevice,
  video: MediaDeviceActions.setVideoInputDevice,
};
const isChosen = { audio: AudioInputStore.joinWithMic, video: VideoInputStore.joinWithCamera };

type Devices = Pick<
  MediaDeviceAccess,
  'getAudioPreview' | 'getVideoPreview' | 'getMediaPreview' | 'updateDeviceList'
>;

interface Held {
  readonly stream: MediaStream | null;
  readonly error: unknown;
  /** What was asked for, and what the screens named then. */
  readonly wanted: string | undefined;
  readonly selected: string | undefined;
}

/** A burst of choices is one change… */
const CHOICES_MS = 50;
/** …and a device that gives way to another one needn't leave a gap. */
const GAP_MS = 200;

const stop = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};
const isLive = (stream: MediaStream | null | undefined): stream is MediaStream =>
  stream?.active === true && stream.getTracks().every(({ readyState }) => readyState !== 'ended');

/** The device that the viewer wants; nothing where the choice is the browser's. */
const wantedDevice = (kind: Kind): string | undefined =>
  stores[kind].getPreferredDevice() && stores[kind].getSelectedDeviceId();

/**
 * Keeps camera and microphone open for the device screens, exactly as the viewer has chosen them: what is switched
 * off is closed at once, also when it was still opening. It owns the streams; screens only look at them.
 */
export class PreviewStreams extends Emitter<{ CHANGE: [] }> {
  readonly #devices: Devices;
  readonly #lock = new Mutex('preview');
  readonly #held: Partial<Record<Kind, Held>> = {};
  #options: PreviewOptions = {};
  #isShown = false;
  #given = NOTHING;

  constructor(devices: Devices = MediaDevices) {
    super();
    this.#devices = devices;
  }

  get = (): Previews => this.#given;

  /** Answers the function that ends it. */
  start(): () => void {
    this.#isShown = true;
    const follow = debounce(() => void this.#follow(), CHOICES_MS);
    const ends = [AudioInputStore.listen('CHANGE', follow), VideoInputStore.listen('CHANGE', follow)];
    void this.#follow();
    return () => {
      if (this.#isHandedOver) this.#leaveOpen();
      this.#isShown = false;
      for (const end of ends) end();
      follow.cancel();
      this.#giveSoon.cancel();
      for (const kind of KINDS) this.#close(kind);
      this.#given = NOTHING;
    };
  }

  setOptions(options: PreviewOptions): void {
    if (isEqual(options, this.#options)) return;
    this.#options = options;
    if (this.#isShown) void this.#follow();
  }

  /** Tries again what has failed. */
  retry = (): void => {
    for (const kind of KINDS) if (this.#held[kind]?.error) delete this.#held[kind];
    void this.#follow();
  };

  /** On an iPhone the newest stream of a kind silences the others, so the call opens its own there. */
  get #isHandedOver(): boolean {
    return this.#options.atDoor === true && !Platform.isOnIos();
  }

  /** A camera that the call takes over has its picture from the start: another one may take as long as to open it. */
  #picture(): Picture | undefined {
    if (!this.#isHandedOver) return undefined;
    const { getCameraMaxHeight, getCameraRatio } = VideoInputStore;
    return { resolution: getCameraMaxHeight(), aspectRatio: getCameraRatio() || WIDE };
  }

  #isWanted(kind: Kind): boolean {
    const { audioOnly, videoOnly, requestAudioVideo, inCall } = this.#options;
    if (!this.#isShown || (kind === 'audio' ? videoOnly : audioOnly)) return false;
    // there a second stream would take the call's own away
    if (inCall) return !Platform.isIosBrowser() && !Platform.isIOSApp();
    return requestAudioVideo || isChosen[kind]();
  }

  /** Nothing better can be had at present. */
  #isSettled(kind: Kind): boolean {
    const held = this.#held[kind];
    if (held?.error) return held.selected === stores[kind].getSelectedDeviceId();
    if (!isLive(held?.stream)) return false;
    const wanted = wantedDevice(kind);
    const inUse = held?.stream?.getTracks()[0]?.getSettings().deviceId;
    return wanted === undefined || wanted === held?.wanted || wanted === inUse;
  }

  /** Opens and closes until everything is as the viewer wants it now. */
  #follow(): Promise<void> {
    // a light that should be off doesn't wait for a device that opens slowly
    this.#closeUnwanted();
    return this.#lock.run(async () => {
      this.#closeUnwanted();
      const missing = KINDS.filter((kind) => this.#isWanted(kind) && !this.#isSettled(kind));
      for (const kind of missing) this.#close(kind);
      if (missing.length === 0) return;
      this.#giveSoon();
      // one question to the viewer instead of two
      if (missing.length === 1 || !(await this.#openBoth()))
        await Promise.all(missing.map((kind) => this.#open(kind)));
      await this.#noteChoices();
    });
  }

  async #openBoth(): Promise<boolean> {
    const wanted = { audio: wantedDevice('audio'), video: wantedDevice('video') };
    const stream = await this.#devices
      .getMediaPreview(wanted.audio, wanted.video, this.#picture())
      .catch(() => undefined);
    // each by itself tells what is wrong with it
    if (!stream) return false;
    const tracks = { audio: stream.getAudioTracks(), video: stream.getVideoTracks() };
    for (const kind of KINDS) this.#keep(kind, new MediaStream(tracks[kind]), wanted[kind]);
    return true;
  }

  async #open(kind: Kind): Promise<void> {
    const { getAudioPreview, getVideoPreview } = this.#devices;
    const wanted = wantedDevice(kind);
    const selected = stores[kind].getSelectedDeviceId();
    try {
      const opening = kind === 'audio' ? getAudioPreview(wanted) : getVideoPreview(wanted, this.#picture());
      this.#keep(kind, await opening, wanted);
    } catch (error) {
      if (!this.#isWanted(kind)) return;
      this.#held[kind] = { stream: null, error, wanted, selected };
      this.#giveSoon();
    }
  }

  #keep(kind: Kind, stream: MediaStream, wanted: string | undefined): void {
    // switched off, or gone, while the device opened
    if (!this.#isWanted(kind)) {
      stop(stream);
      return;
    }
    this.#held[kind] = { stream, error: null, wanted, selected: undefined };
    stream.getTracks()[0]?.addEventListener('ended', () => void this.#follow(), { once: true });
    this.#give();
  }

  /** Where the browser chose, its choice is what the screens name and what the call opens later. */
  async #noteChoices(): Promise<void> {
    await this.#devices.updateDeviceList();
    for (const kind of KINDS) {
      const deviceId = this.#held[kind]?.stream?.getTracks()[0]?.getSettings().deviceId;
      if (deviceId && !stores[kind].getPreferredDevice()) choose[kind](deviceId);
    }
  }

  #closeUnwanted(): void {
    const unwanted = KINDS.filter((kind) => this.#held[kind] && !this.#isWanted(kind));
    for (const kind of unwanted) this.#close(kind);
    if (unwanted.length > 0) this.#give();
  }

  #close(kind: Kind): void {
    const { stream } = this.#held[kind] ?? {};
    delete this.#held[kind];
    if (stream) stop(stream);
  }

  #leaveOpen(): void {
    for (const kind of KINDS) {
      const { stream } = this.#held[kind] ?? {};
      // what was switched off a moment ago may still be open
      if (!stream || !this.#isWanted(kind)) continue;
      delete this.#held[kind];
      DoorDevices.leave(stream);
    }
  }

  #give(): void {
    this.#giveSoon.cancel();
    const { audio, video } = this.#held;
    const next: Previews = {
      audioStream: isLive(audio?.stream) ? audio.stream : null,
      audioInputError: audio?.error ?? null,
      videoStream: isLive(video?.stream) ? video.stream : null,
      videoInputError: video?.error ?? null,
    };
    const keys = Object.keys(next) as (keyof Previews)[];
    if (keys.every((key) => next[key] === this.#given[key])) return;
    this.#given = next;
    this.emit('CHANGE');
  }
  readonly #giveSoon = debounce(() => this.#give(), GAP_MS);
}
