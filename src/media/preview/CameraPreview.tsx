import { useEffect, useRef, useState } from 'react';
import { MediaDevices } from '../devices/MediaDevices';
import { CameraPicture } from './CameraPicture';

type Props = {
  deviceId: string;
  groupId?: string;
  /** The picture's height. */
  resolution?: number;
  aspectRatio?: number;
};

const stop = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

/** What one camera sees just now. It is open only while this is shown. */
export function CameraPreview({ deviceId, groupId, resolution, aspectRatio }: Props) {
  const [stream, setStream] = useState<MediaStream>();
  /** One request at a time: some cameras refuse a second one. */
  const last = useRef<Promise<unknown>>(Promise.resolve());
  useEffect(() => {
    let isWanted = true;
    let held: MediaStream | undefined;
    last.current = last.current.then(async () => {
      if (!isWanted) return;
      const opened = await MediaDevices.getCameraStream(deviceId, groupId, { resolution, aspectRatio });
      if (!isWanted) return stop(opened);
      held = opened;
      setStream(opened);
    });
    return () => {
      isWanted = false;
      if (held) stop(held);
      setStream(undefined);
    };
  }, [deviceId, groupId, resolution, aspectRatio]);
  return <CameraPicture stream={stream} />;
}
