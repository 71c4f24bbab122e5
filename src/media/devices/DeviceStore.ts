import { castDraft, type Draft } from 'immer';
import type { DeviceKind } from '@/core/constants';
import { Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Meeting } from '../MeetingLink';
import { type DeviceEntry, deviceListFingerprint, isSameDevice, nameDevices } from './DeviceEntry';
import type { ListedDevice } from './devicePayloads';
import { PreferenceStorage } from './PreferenceStorage';

export interface DeviceState {
  readonly initialized: boolean;
  readonly devices: readonly DeviceEntry[];
  readonly deviceHasLabel: boolean;
  /** Chosen on this page, or in use. */
  readonly selectedDevice: DeviceEntry | undefined;
  /** Chosen for later meetings too. */
  readonly savedDevice: DeviceEntry | undefined;
  /** Why the last attempt to open a device of this kind failed. */
  readonly error: unknown;
}

export const NO_DEVICES: DeviceState = {
  initialized: false,
  devices: [],
  deviceHasLabel: false,
  selectedDevice: undefined,
  savedDevice: undefined,
  error: undefined,
};

export interface DeviceEvents extends StoreEvents {
  DEVICE_LIST_CHANGED: [];
  /** The devices to use have changed: a running call follows. */
  SAVE_MEDIA_DEVICES: [];
  DEVICE_IN_USE: [device: { readonly label: string; readonly kind: DeviceKind }];
}

/** After this the browser has listed its devices with their names. */
const NAMES_MS = 500;

/** The devices of one kind, and which of them is wanted. */
export abstract class DeviceStore<
  S extends DeviceState = DeviceState,
  E extends DeviceEvents = DeviceEvents,
> extends Store<S, E> {
  readonly kind: DeviceKind;
  readonly defaultName: string;
  protected readonly storage: PreferenceStorage;
  /** What the browser said about the last track that was in use. */
  #trackSettings: MediaTrackSettings | undefined;
  /** Whether the selected device was chosen; else it is merely the one in use. */
  #isChosen = false;

  constructor(initial: S, kind: DeviceKind, defaultName: string, dispatcher = Dispatcher) {
    super(initial, dispatcher);
    if (new.target === (DeviceStore as unknown)) throw new TypeError('Abstract Class');
    this.kind = kind;
    this.defaultName = defaultName;
    this.storage = new PreferenceStorage(kind);
    void this.#readSavedDevice();
  }

  isInitialized = () => this.state.initialized;
  getAll = () => this.state.devices;
  /** Before the browser has asked the viewer, devices have no names. */
  hasNames = () => this.state.deviceHasLabel;
  hasDevice = () => this.state.devices.length > 0;
  getSavedDevice = () => this.state.savedDevice;
  getError = () => this.state.error;
  getDeviceInfo = (label: string) => this.state.devices.find((device) => device.label === label);
  getDevice = (deviceId: string | undefined, groupId?: string) =>
    deviceId
      ? this.state.devices.find(
          (device) => device.deviceId === deviceId && (!groupId || device.groupId === groupId),
        )
      : undefined;

  getSelectedDeviceId(): string | undefined {
    const { selectedDevice, savedDevice, devices } = this.state;
    return (this.#listed(selectedDevice) ?? this.#listed(savedDevice) ?? devices[0])?.deviceId;
  }
  /** What the viewer decided; nothing where the choice is the browser's. */
  getPreferredDevice = () => this.#listed(this.state.savedDevice) ?? this.#listed(this.state.selectedDevice);

  usingPreferredDevice(): boolean {
    if (!this.#trackSettings) return true;
    const preferred = this.getPreferredDevice();
    const { deviceId, groupId } = this.#trackSettings;
    return preferred !== undefined && preferred === this.getDevice(deviceId, groupId);
  }

  /** Follows the track that is in use now; nothing: none is. */
  syncActiveDevice(track: MediaStreamTrack | undefined): void {
    if (!track) {
      this.#trackSettings = undefined;
      this.change((state) => {
        state.selectedDevice = undefined;
      });
      return;
    }
    let settings = track.getSettings();
    if (!settings.deviceId) settings = { ...settings, ...(track.getCapabilities?.() as MediaTrackSettings) };
    const device = this.getDevice(settings.deviceId, settings.groupId) ?? this.getDeviceInfo(track.label);
    if (device) this.#use(device, settings);
    if (settings.deviceId) this.#trackSettings = settings;
  }

  protected setDeviceId(state: Draft<DeviceState>, deviceId: string): boolean {
    const device = this.getDevice(deviceId);
    if (device) state.selectedDevice = castDraft({ ...device });
    this.#isChosen = device !== undefined;
    return this.#isChosen;
  }

  protected clearSelectedDevice(state: Draft<DeviceState>): void {
    const { deviceId, groupId } = this.#trackSettings ?? {};
    this.#isChosen = false;
    state.selectedDevice = castDraft(this.getDevice(deviceId, groupId));
  }

  protected setSavedDevice(state: Draft<DeviceState>, deviceId: string | undefined): void {
    const device = this.getDevice(deviceId);
    // before the browser lists its devices, the earlier choice stays
    if (!device) return;
    // a headset that is unplugged for now is wanted again later: whoever saves another camera hasn't given it up
    const { savedDevice } = this.state;
    if (savedDevice && !this.#listed(savedDevice) && !this.#isChosen) return;
    this.#isChosen = false;
    state.savedDevice = castDraft(device);
    void this.storage.write(this.kind, { ...device });
  }

  /** Takes the browser's list; true when it differs from the one before. */
  protected mapDevices(state: Draft<DeviceState>, listed: readonly ListedDevice[]): boolean {
    const own = listed.filter(({ kind }) => kind === this.kind);
    const { entries, hasLabels } = nameDevices(own, this.defaultName);
    state.deviceHasLabel = hasLabels;
    if (deviceListFingerprint(entries) === deviceListFingerprint(this.state.devices)) return false;
    state.devices = entries;
    return true;
  }

  /** Whether the new list means that another device is to be used. */
  protected hasDeviceChanged(state: Draft<DeviceState>): boolean {
    const isListed = (device: DeviceEntry | undefined) =>
      device !== undefined && state.devices.some((one) => matches(one, device));
    const { savedDevice, selectedDevice } = state;
    // this browser gives its devices new ids at every visit
    if (Platform.isSafari() && savedDevice && !isListed(savedDevice)) {
      state.savedDevice = state.devices.find(({ label }) => label === savedDevice.label);
      if (state.savedDevice) return true;
    }
    if (!selectedDevice) return false;
    if (!isListed(selectedDevice)) return true;
    return savedDevice !== undefined && isListed(savedDevice) && !matches(selectedDevice, savedDevice);
  }

  #listed = (device: DeviceEntry | undefined) => this.getDevice(device?.deviceId, device?.groupId);

  #use(device: DeviceEntry, settings: MediaTrackSettings): void {
    this.change((state) => {
      state.selectedDevice = castDraft({ ...device });
    });
    const before = this.#trackSettings;
    if (before?.deviceId && isSameDevice(before as DeviceEntry, settings as DeviceEntry)) return;
    if (this.state.deviceHasLabel) this.#announce(device);
    else if (navigator.mediaDevices?.dispatchEvent) {
      // the browser tells the names from now on, but only to those who ask again
      navigator.mediaDevices.dispatchEvent(new Event('devicechange'));
      setTimeout(() => {
        const now = this.#listed(this.state.selectedDevice);
        if (now) this.#announce(now);
      }, NAMES_MS);
    }
  }

  #announce({ label }: DeviceEntry): void {
    const device = { label, kind: this.kind };
    (this as unknown as Store<DeviceState, DeviceEvents>).emit('DEVICE_IN_USE', device);
    Meeting.log.saveDeviceInUse(device);
  }

  async #readSavedDevice(): Promise<void> {
    const saved = await this.storage.read<DeviceEntry>(this.kind);
    if (!saved?.deviceId) return;
    this.change((state) => {
      const { groupId: _, ...device } = saved;
      // what was chosen meanwhile is newer
      (state as Draft<DeviceState>).savedDevice ??= device;
    });
  }
}

/** A saved device is known by its id alone. */
const matches = (listed: DeviceEntry, wanted: DeviceEntry) =>
  listed.deviceId === wanted.deviceId && (!wanted.groupId || listed.groupId === wanted.groupId);
