import { useEffect, useRef } from 'react';
import { DeviceKind } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { AudioInputStore, type DeviceEntry, VideoInputStore } from '@/media';
import { Icon } from '@/ui/icon/Icon';
import { Toasts } from '@/ui/toast';

type Notice = ReturnType<typeof Toasts.info>;
/** The notice of each kind of device: another device of that kind takes its place. */
const notices = new Map<DeviceKind, Notice>();

/** Says which device is in use now. */
export function showDeviceInUseToast({ kind, label }: { kind: DeviceKind; label: string }): void {
  const before = notices.get(kind);
  if (before !== undefined) Toasts.dismiss(before);
  const icon = kind === DeviceKind.AUDIO_INPUT ? 'microphone' : 'video-camera';
  notices.set(
    kind,
    Toasts.info(label, {
      icon: <Icon name={icon} />,
      position: 'top-right',
      pauseOnFocusLoss: false,
    }),
  );
}

type Device = Parameters<typeof showDeviceInUseToast>[0];

export function DeviceInUseToasts() {
  const known = useRef(new Set<DeviceKind>());
  const announce = (device: Device, chosen: DeviceEntry | undefined) => {
    const isFirst = !known.current.has(device.kind);
    known.current.add(device.kind);
    // it begins with the chosen one, or the usual one where nobody has chosen: only another one is news
    if (!isFirst || (chosen && device.label !== chosen.label)) showDeviceInUseToast(device);
  };
  useStore(AudioInputStore, null, {
    event: 'DEVICE_IN_USE',
    onEvent: (device) => announce(device, AudioInputStore.getSavedDevice()),
  });
  useStore(VideoInputStore, null, {
    event: 'DEVICE_IN_USE',
    onEvent: (device) => announce(device, VideoInputStore.getSavedDevice()),
  });
  useEffect(
    () => () => {
      for (const notice of notices.values()) Toasts.dismiss(notice);
      notices.clear();
    },
    [],
  );
  return null;
}
