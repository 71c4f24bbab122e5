/*
 * Keeps the microphones and the viewer's sound preferences, on top of the list, selection and
 * saved device that `DeviceStore` looks after. Actions change the state through the handlers, and
 * components read it through the getters. Preferences sent with `persist` are also written to
 * storage, from where they are read once at construction.
 */
import { DeviceKind, KeyValueKeys } from '@/core/constants';
import type { ActionDispatcher } from '@/core/dispatcher';
import { type DeviceEvents, type DeviceState, DeviceStore, NO_DEVICES } from './DeviceStore';

interface AudioInputState extends DeviceState {
  /** For the next join alone: it is never kept. */
  readonly joinWithMic: boolean;
  readonly connectAudio: boolean;
  readonly noiseSuppression: boolean;
}

interface AudioInputEvents extends DeviceEvents {
  SET_NOISE_SUPPRESSION_PREFERENCE: [];
}

/** The microphones, and how the viewer wants to be heard. */
export class AudioInputs extends DeviceStore<AudioInputState, AudioInputEvents> {
  constructor(dispatcher?: ActionDispatcher) {
    super(
      { ...NO_DEVICES, joinWithMic: true, connectAudio: true, noiseSuppression: true },
      DeviceKind.AUDIO_INPUT,
      'Microphone',
      dispatcher,
    );
    // Not awaited: the defaults above hold until the storage has answered.
    void this.#readPreferences();
  }

  protected override handlers = this.handle({
    INIT_JOIN_SETTINGS: (state, { options }) => {
      state.joinWithMic = options.joinWithMic;
      state.initialized = true;
    },
    MEDIA_DEVICES_GOT_DEVICES: (state, { devices }, emit) => {
      if (this.mapDevices(state, devices)) emit('DEVICE_LIST_CHANGED');
      // Has to follow `mapDevices`, as it checks the selection against the new list in `state`.
      if (this.hasDeviceChanged(state)) emit('SAVE_MEDIA_DEVICES');
    },
    SET_AUDIO_INPUT_DEVICE: (state, { deviceId }) => void this.setDeviceId(state, deviceId),
    CANCEL_SELECT_MEDIA_DEVICES: (state) => this.clearSelectedDevice(state),
    MEDIA_DEVICES_GET_AUDIO_ERROR: (state, { error }) => {
      state.error = error;
      // A preview stream that opens later clears the error but doesn't turn this on again.
      state.joinWithMic = false;
    },
    GOT_AUDIO_PREVIEW_STREAM: (state) => {
      state.error = undefined;
    },
    SET_JOIN_WITH_MIC: (state, { joinWithMic }) => {
      state.joinWithMic = joinWithMic;
    },
    SET_CONNECT_AUDIO: (state, { connectAudio, persist }) => {
      state.connectAudio = connectAudio;
      if (persist) void this.storage.write(KeyValueKeys.CONNECT_AUDIO, connectAudio);
    },
    SAVE_MEDIA_DEVICES: (state, _, emit) => {
      const chosen = this.getSelectedDeviceId();
      if (chosen === this.state.savedDevice?.deviceId) return;
      this.setSavedDevice(state, chosen);
      // Goes out even if `setSavedDevice` kept an unplugged microphone as the saved one, since the
      // one in use may still differ.
      emit('SAVE_MEDIA_DEVICES');
    },
    SET_NOISE_SUPPRESSION_PREFERENCE: (state, { enabled, persist }, emit) => {
      // Without a boolean the present value stays and can still be kept: after a click that sent
      // false without `persist`, a call with `persist` alone stores that false.
      if (typeof enabled === 'boolean') state.noiseSuppression = enabled;
      if (!persist) return;
      void this.storage.write(KeyValueKeys.NOISE_SUPPRESSION, state.noiseSuppression);
      emit('SET_NOISE_SUPPRESSION_PREFERENCE');
    },
  });

  joinWithMic = () => this.state.joinWithMic;
  connectAudio = () => this.state.connectAudio;
  getNoiseSuppressionPreference = () => this.state.noiseSuppression;

  async #readPreferences(): Promise<void> {
    const [connectAudio, noiseSuppression] = await Promise.all([
      this.storage.read(KeyValueKeys.CONNECT_AUDIO),
      this.storage.read(KeyValueKeys.NOISE_SUPPRESSION),
    ]);
    this.change((state) => {
      // A value that was never stored comes out differently for the two: connecting turns false,
      // noise suppression true.
      state.connectAudio = connectAudio === true;
      state.noiseSuppression = noiseSuppression !== false;
    });
  }
}

export const AudioInputStore = new AudioInputs();
