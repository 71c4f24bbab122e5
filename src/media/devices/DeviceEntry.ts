import type { ListedDevice } from './devicePayloads';

/** A device as people choose it. */
export interface DeviceEntry {
  readonly deviceId: string;
  /** Nothing on a saved device: browsers change it between visits. */
  readonly groupId?: string;
  readonly label: string;
  /** The same as `deviceId`, for selects. */
  readonly value: string;
}

type Identity = Pick<DeviceEntry, 'deviceId' | 'groupId'>;

export const isSameDevice = (a: Identity, b: Identity): boolean =>
  `${a.deviceId}-${a.groupId}` === `${b.deviceId}-${b.groupId}`;

/** Equal for lists of the same devices, in whatever order. */
export const deviceListFingerprint = (devices: readonly (Identity & { readonly label: string })[]): string =>
  devices
    .map(({ deviceId, groupId, label }) => JSON.stringify({ deviceId, groupId, label }))
    .sort()
    .join('');

/** Gives every device a name that tells it from the others. */
export function nameDevices(
  devices: readonly ListedDevice[],
  defaultName: string,
): { entries: DeviceEntry[]; hasLabels: boolean } {
  const labels = devices.map(({ label }) => label).filter(Boolean);
  const hasLabels = labels.length > 0;
  const numbered = hasLabels && new Set(labels).size !== devices.length;
  const nameOf = ({ label, deviceId }: ListedDevice, number: number) =>
    numbered ? `${label || deviceId || defaultName} [${number}]` : label || `${defaultName} #${number}`;
  const entries = devices.map((device, i) => ({
    deviceId: device.deviceId,
    groupId: device.groupId,
    label: nameOf(device, i + 1),
    value: device.deviceId,
  }));
  return { entries, hasLabels };
}
