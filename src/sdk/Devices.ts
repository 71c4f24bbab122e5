import { isEqual } from 'es-toolkit';
import { AudioInputStore, AudioOutputStore, MediaDeviceActions, VideoInputStore } from '@/media';
import { SdkBridge } from './SdkBridge';

const TYPE = 'device';

interface Devices {
  listen(event: 'CHANGE' | 'DEVICE_LIST_CHANGED', listener: () => void): () => void;
  getAll(): readonly { readonly deviceId: string; readonly label: string }[];
  getSelectedDeviceId(): string | undefined;
}
const stores: readonly { kind: string; event: string; store: Devices }[] = [
  { kind: 'videoinput', event: 'VIDEO_INPUT', store: VideoInputStore },
  { kind: 'audioinput', event: 'AUDIO_INPUT', store: AudioInputStore },
  { kind: 'audiooutput', event: 'AUDIO_OUTPUT', store: AudioOutputStore },
];

/** Chosen and kept in one: a call that runs changes its devices with the second step only. */
function use(choose: (deviceId: string) => void, deviceId: string): void {
  choose(deviceId);
  MediaDeviceActions.saveDevices();
}

/** The devices of the meeting. Their ids hold in this page alone, so the host needs the list that is told here. */
export class SdkDevices {
  #ends: (() => void)[] = [];
  #told = new Map<string, unknown>();

  set videoInputDeviceId(deviceId: string) {
    use(MediaDeviceActions.setVideoInputDevice, deviceId);
  }
  set audioInputDeviceId(deviceId: string) {
    use(MediaDeviceActions.setAudioInputDevice, deviceId);
  }
  set audioOutputDeviceId(deviceId: string) {
    use(MediaDeviceActions.setAudioOutputDevice, deviceId);
  }

  /** Tells the host which devices there are and which are in use, now and whenever that changes. */
  report(): void {
    this.stop();
    this.#ends = stores.flatMap(({ store, event }) => [
      store.listen('CHANGE', () => this.#tell(event, { deviceId: store.getSelectedDeviceId() ?? null })),
      store.listen('DEVICE_LIST_CHANGED', this.#tellList),
    ]);
    this.#tellList();
    for (const { store, event } of stores)
      this.#tell(event, { deviceId: store.getSelectedDeviceId() ?? null });
  }

  stop(): void {
    for (const end of this.#ends.splice(0)) end();
    this.#told.clear();
  }

  #tellList = (): void =>
    this.#tell('DEVICE_LIST', {
      devices: stores.flatMap(({ kind, store }) =>
        store.getAll().map(({ deviceId, label }) => ({ kind, deviceId, label })),
      ),
    });

  #tell(event: string, data: object): void {
    if (isEqual(this.#told.get(event), data)) return;
    this.#told.set(event, data);
    SdkBridge.postEvent(TYPE, event, data);
  }
}
