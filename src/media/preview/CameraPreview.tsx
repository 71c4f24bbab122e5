import { useEffect, useRef, useState } from 'react';
import { Loading } from '@/ui/loading/Loading';
import { MediaDevices } from '../devices/MediaDevices';
import { VideoElement } from '../video/VideoElement';
import './camera-preview.css';

type Props = {
  deviceId: string;
  groupId?: string;
  /** The picture's height. */
  resolution?: number;
  aspectRatio?: number;
};

const waiting = () => <Loading centered />;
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
  return (
    <div className="camera-preview">
      {stream ? <VideoElement stream={stream} renderWhileLoading={waiting} muted /> : waiting()}
    </div>
  );
}
