/*
 * Keeps the state of the cameras and of the viewer's picture: the list, the chosen and the saved
 * camera, whether to join with it, its height, mirroring and background. Dispatched actions change
 * that state through the handlers, and the getters read it. The stored preferences are read in the
 * background from construction on, so actions can arrive before they do; `whenRead` tells when
 * that is over. `DeviceStore` contributes what isn't special to cameras, such as mapping the list
 * and saving a device.
 */
import { castDraft, type Draft } from 'immer';
import { DeviceKind, KeyValueKeys, SessionKeys } from '@/core/constants';
import type { ActionDispatcher } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { chooseCameraHeight, defaultCameraHeight, LIMITED_HEIGHT } from './cameraHeight';
import { type DeviceState, DeviceStore, NO_DEVICES } from './DeviceStore';
import type { VirtualBackgroundSettings } from './devicePayloads';

interface VideoInputState extends DeviceState {
  /** For this join alone. */
  readonly joinWithCamera: boolean;
  /** How the viewer likes to come in, whatever the last meeting was like. */
  readonly usesCamera: boolean;
  /** Nothing: the default. */
  readonly cameraMaxHeight: number | undefined;
  /** Width by height; 0 while the camera's own is fine. */
  readonly cameraRatio: number;
  readonly mirrorPreview: boolean;
  /** Nothing while it isn't known yet what the viewer has chosen. */
  readonly virtualBackground: VirtualBackgroundSettings | undefined;
}

/** The cameras, and how the viewer wants to be seen. */
export class VideoInputs extends DeviceStore<VideoInputState> {
  /** From then on it is known what the viewer has chosen on earlier visits. */
  readonly whenRead: Promise<void>;

  /**
   * These values hold until the stored preferences have been read. An undefined height or
   * background means "not known yet", which lets the read tell them from a choice made meanwhile.
   */
  constructor(dispatcher?: ActionDispatcher) {
    super(
      {
        ...NO_DEVICES,
        joinWithCamera: true,
        usesCamera: true,
        cameraMaxHeight: undefined,
        cameraRatio: 0,
        mirrorPreview: true,
        virtualBackground: undefined,
      },
      DeviceKind.VIDEO_INPUT,
      'Camera',
      dispatcher,
    );
    // A constructor can't wait, so the promise is kept for those who need the stored values.
    this.whenRead = this.#readPreferences();
  }

  protected override handlers = this.handle({
    // Marks the join as decided: preferences that are read later leave `joinWithCamera` alone.
    // `usesCamera` isn't touched, since this is about one meeting.
    INIT_JOIN_SETTINGS: (state, { options }) => {
      state.joinWithCamera = options.joinWithCamera;
      state.initialized = true;
    },
    // A new list can take the camera in use away or bring the saved one back. Then
    // `SAVE_MEDIA_DEVICES` goes out without anybody having saved, so that listeners change
    // cameras.
    MEDIA_DEVICES_GOT_DEVICES: (state, { devices }, emit) => {
      if (this.mapDevices(state, devices)) emit('DEVICE_LIST_CHANGED');
      if (this.hasDeviceChanged(state)) emit('SAVE_MEDIA_DEVICES');
    },
    SET_VIDEO_INPUT_DEVICE: (state, { deviceId }) => void this.setDeviceId(state, deviceId),
    CANCEL_SELECT_MEDIA_DEVICES: (state) => this.clearSelectedDevice(state),
    // Only this join goes without a camera. `usesCamera` stays, so that one failure doesn't become
    // the viewer's habit.
    MEDIA_DEVICES_GET_VIDEO_ERROR: (state, { error }) => {
      state.error = error;
      state.joinWithCamera = false;
    },
    // Takes back the error alone; `joinWithCamera` stays false until an action sets it again.
    GOT_VIDEO_PREVIEW_STREAM: (state) => {
      state.error = undefined;
    },
    SET_JOIN_WITH_CAMERA: (state, { joinWithCamera, persist }) => {
      state.joinWithCamera = joinWithCamera;
      if (!persist) return;
      state.usesCamera = joinWithCamera;
      void this.storage.write(KeyValueKeys.JOIN_WITH_CAMERA, joinWithCamera);
    },
    // Isn't stored here: the height is written along with the camera, in `setSavedDevice`.
    SET_CAMERA_MAX_HEIGHT: (state, { value }) => {
      state.cameraMaxHeight = value;
    },
    // Saving an unchanged choice does nothing, unless `emitUpdate` is set: then listeners hear of
    // it all the same, for example because another setting has changed.
    SAVE_MEDIA_DEVICES: (state, { emitUpdate }, emit) => {
      const chosen = this.getSelectedDeviceId();
      if (chosen === this.state.savedDevice?.deviceId && !emitUpdate) return;
      this.setSavedDevice(state, chosen);
      emit('SAVE_MEDIA_DEVICES');
    },
    SET_VIRTUAL_BACKGROUND_SETTINGS: (state, { settings }) => {
      state.virtualBackground = castDraft(settings);
      void this.storage.write(KeyValueKeys.VIRTUAL_BACKGROUNDS, settings);
    },
    SET_MIRROR_PREVIEW_PREFERENCE: (state, { enabled, persist }) => {
      state.mirrorPreview = Boolean(enabled);
      if (persist) void this.storage.write(KeyValueKeys.MIRROR_PREVIEW, Boolean(enabled));
    },
  });

  joinWithCamera = () => this.state.joinWithCamera;
  usuallyJoinsWithCamera = () => this.state.usesCamera;
  /**
   * The feature's limit of 180 beats whatever the viewer chose; without it the chosen height
   * counts, then the default.
   */
  getCameraMaxHeight = () =>
    Features.enabled('FEATURE_FLAG_LIMIT_RES_TO_180')
      ? LIMITED_HEIGHT
      : (this.state.cameraMaxHeight ?? defaultCameraHeight());
  getCameraRatio = () => this.state.cameraRatio;
  getMirrorPreviewPreference = () => this.state.mirrorPreview;
  getVBSettings = () => this.state.virtualBackground;

  /**
   * The height is stored together with the camera. While the limit is on, this writes 180, which
   * `chooseCameraHeight` ignores when it is read back, so the limit doesn't outlast the feature.
   */
  protected override setSavedDevice(state: Draft<VideoInputState>, deviceId: string | undefined): void {
    super.setSavedDevice(state, deviceId);
    if (state.savedDevice) void this.storage.write(KeyValueKeys.CAMERA_MAX_HEIGHT, this.getCameraMaxHeight());
  }

  async #readPreferences(): Promise<void> {
    const { storage } = this;
    const [joinWithCamera, mirrorPreview, background, height, formerHeight] = await Promise.all([
      storage.read(KeyValueKeys.JOIN_WITH_CAMERA),
      storage.read(KeyValueKeys.MIRROR_PREVIEW),
      storage.read<VirtualBackgroundSettings>(KeyValueKeys.VIRTUAL_BACKGROUNDS),
      storage.read(KeyValueKeys.CAMERA_MAX_HEIGHT),
      storage.read(KeyValueKeys.FORMER_CAMERA_MAX_HEIGHT),
    ]);
    // Its value has been read above, so the former key can go without changing the choice below.
    if (formerHeight !== undefined) void storage.remove(KeyValueKeys.FORMER_CAMERA_MAX_HEIGHT);
    const camera = chooseCameraHeight({
      stored: height,
      formerlyStored: formerHeight,
      asked: RequestHelper.getQueryStringValue('res'),
      source: Platform.getSessionValue(SessionKeys.SOURCE_VIDEO_RES),
    });
    // Comparing with `false` makes a missing value count as yes: who has never chosen joins with
    // the camera and sees a mirrored preview.
    this.change((state) => {
      state.usesCamera = joinWithCamera !== false;
      // once somebody is at a meeting's door, that is decided
      if (!state.initialized) state.joinWithCamera = state.usesCamera;
      state.mirrorPreview = mirrorPreview !== false;
      // `??=` keeps a background or height that an action has set while the read was under way.
      state.virtualBackground ??= castDraft(background ?? { enabled: false });
      state.cameraMaxHeight ??= camera.height;
      state.cameraRatio = camera.ratio;
    });
  }
}

export const VideoInputStore = new VideoInputs();
