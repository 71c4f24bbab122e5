import { DeviceKind } from '@/core/constants';
import { DeviceStore, NO_DEVICES } from './DeviceStore';

/** The speakers and headphones. */
class AudioOutputs extends DeviceStore {
  protected override handlers = this.handle({
    MEDIA_DEVICES_GOT_DEVICES: (state, { devices }, emit) => {
      if (this.mapDevices(state, devices)) emit('DEVICE_LIST_CHANGED');
    },
    SET_AUDIO_OUTPUT_DEVICE: (state, { deviceId }) => void this.setDeviceId(state, deviceId),
    CANCEL_SELECT_MEDIA_DEVICES: (state) => {
      state.selectedDevice = undefined;
    },
    SAVE_MEDIA_DEVICES: (state) => {
      // the first of the list is only shown: nobody has chosen it, and the system may change its mind
      const chosen = this.state.selectedDevice?.deviceId;
      if (chosen && chosen !== this.state.savedDevice?.deviceId) this.setSavedDevice(state, chosen);
    },
  });
}

export const AudioOutputStore = new AudioOutputs(NO_DEVICES, DeviceKind.AUDIO_OUTPUT, 'Speaker');
