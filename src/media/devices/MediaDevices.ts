import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Mutex, NativeShellHelpers, Platform, page } from '@/core/platform';
import { Meeting } from '../MeetingLink';
import { deviceListFingerprint } from './DeviceEntry';
import type { ListedDevice } from './devicePayloads';
import { applyAspectRatio, WIDE } from './pictures';

const PREVIEW_HEIGHT = 360;

export interface Picture {
  /** Height in pixels. */
  readonly resolution?: number;
  readonly aspectRatio?: number;
}

const isWide = (ratio: number) => Math.round(9 * ratio) === 16;
const exactly = (deviceId: string | undefined): MediaTrackConstraints =>
  deviceId ? { deviceId: { exact: deviceId } } : {};

/** Lists the devices, keeps the stores' lists up to date, and opens streams outside a call. */
export class MediaDeviceAccess {
  readonly #devices: () => MediaDevices | undefined;
  readonly #refreshes = new Mutex('device list');
  /** In the Android app: names learnt from open tracks, since its lists carry none. */
  readonly #names = new Map<string, string>();
  /** No list has this fingerprint: the first one counts as a change, also when it is empty. */
  #fingerprint = ' ';
  #supported: MediaTrackSupportedConstraints | undefined;

  constructor(devices: () => MediaDevices | undefined = () => page.navigator?.mediaDevices) {
    this.#devices = devices;
  }

  async subscribe(): Promise<void> {
    Logger.debug('MediaDevices: subscribe');
    // the same listener once, however many screens follow the list
    this.#devices()?.addEventListener?.('devicechange', this.#refresh);
    await this.updateDeviceList();
  }
  unsubscribe(): void {
    Logger.debug('MediaDevices: unsubscribe');
    this.#devices()?.removeEventListener?.('devicechange', this.#refresh);
  }

  getMediaPreview = (audioDeviceId?: string, videoDeviceId?: string, picture?: Picture) =>
    this.#open({ audio: exactly(audioDeviceId), video: this.#videoOf(videoDeviceId, picture) });
  getAudioPreview = (deviceId?: string) => this.#open({ audio: exactly(deviceId) });
  getVideoPreview = (deviceId?: string, picture?: Picture) =>
    this.#open({ video: this.#videoOf(deviceId, picture) });

  /** One camera among several. Gives a stream without tracks where it doesn't open. */
  async getCameraStream(
    deviceId: string,
    groupId: string | undefined,
    { resolution = PREVIEW_HEIGHT, aspectRatio = WIDE }: Picture = {},
  ): Promise<MediaStream> {
    const video: MediaTrackConstraints = {
      ...exactly(deviceId),
      groupId: this.supportConstraint('groupId') ? { exact: groupId } : { ideal: groupId },
      height: resolution,
      ...this.widthFor(resolution, aspectRatio),
      ...(!isWide(aspectRatio) && { width: Math.round(resolution * aspectRatio) }),
    };
    if (!groupId) delete video.groupId;
    try {
      const stream = await this.#open({ video }, false);
      const [track] = stream.getVideoTracks();
      if (track && !isWide(aspectRatio))
        await applyAspectRatio(track, { targetAR: aspectRatio, targetHeight: resolution });
      return stream;
    } catch (error) {
      Logger.debug('MediaDevices:', error, video);
      return new page.MediaStream();
    }
  }

  supportConstraint(): MediaTrackSupportedConstraints;
  supportConstraint(name: keyof MediaTrackSupportedConstraints): boolean;
  supportConstraint(name?: keyof MediaTrackSupportedConstraints) {
    this.#supported ??= this.#devices()?.getSupportedConstraints?.() ?? {};
    return name ? Boolean(this.#supported[name]) : { ...this.#supported };
  }

  /**
   * Firefox can't be asked for a shape, only for a size: from a height alone it cuts a picture as wide as it likes. So
   * the width goes with it there.
   */
  widthFor(height: number, ratio = WIDE): MediaTrackConstraints {
    const known = this.supportConstraint();
    return known.width && !known.aspectRatio ? { width: { ideal: Math.round(height * ratio) } } : {};
  }

  /** Reads the list again. An open stream lets the browser tell the devices' names. */
  async updateDeviceList(stream?: MediaStream): Promise<void> {
    const devices = this.#devices();
    if (!devices?.enumerateDevices) return;
    await this.#refreshes.run(async () => {
      try {
        // Before permission is given, browsers list devices without an id: those are none yet.
        const listed = (await devices.enumerateDevices())
          .filter(({ deviceId }) => deviceId)
          .map(({ deviceId, groupId, kind, label }) => ({ deviceId, groupId, kind, label }));
        this.#announce(Platform.isAndroidApp() ? this.#withNames(listed, stream) : listed);
      } catch (error) {
        Logger.warn('MediaDevices:', error);
        dispatch({ type: 'MEDIA_DEVICES_GOT_DEVICES_ERROR' });
      }
    });
  }

  #videoOf(
    deviceId: string | undefined,
    { resolution = PREVIEW_HEIGHT, aspectRatio }: Picture = {},
  ): MediaTrackConstraints {
    return {
      height: { ideal: resolution },
      ...(aspectRatio && { aspectRatio: { ideal: aspectRatio } }),
      ...this.widthFor(resolution, aspectRatio),
      ...(deviceId ? exactly(deviceId) : { facingMode: 'user' }),
    };
  }

  readonly #refresh = (): void => void this.updateDeviceList();

  #announce(devices: readonly ListedDevice[]): void {
    const fingerprint = deviceListFingerprint(devices);
    if (fingerprint === this.#fingerprint) return;
    this.#fingerprint = fingerprint;
    Logger.debug('MediaDevices: devices changed');
    dispatch({ type: 'MEDIA_DEVICES_GOT_DEVICES', devices });
    Meeting.actions.updateDevices(devices);
  }

  #withNames(devices: readonly ListedDevice[], stream?: MediaStream): readonly ListedDevice[] {
    for (const track of stream?.getTracks() ?? []) {
      const { groupId, deviceId } = track.getSettings();
      if (track.label) this.#names.set(`${groupId}|${deviceId}`, track.label);
    }
    return devices.map((device) => ({
      ...device,
      label: this.#names.get(`${device.groupId}|${device.deviceId}`) ?? device.label,
    }));
  }

  async #open(constraints: MediaStreamConstraints, updatesList = true): Promise<MediaStream> {
    if (Platform.isPhoneShell())
      await NativeShellHelpers.requestPermissions(Boolean(constraints.audio), Boolean(constraints.video));
    Logger.debug('MediaDevices: calling getUserMedia() with constraints: ', constraints);
    const devices = this.#devices();
    if (!devices?.getUserMedia) throw new DOMException('There are no media devices here.', 'NotFoundError');
    const stream = await devices.getUserMedia(constraints);
    if (updatesList) void this.updateDeviceList(stream);
    return stream;
  }
}

export const MediaDevices = new MediaDeviceAccess();
