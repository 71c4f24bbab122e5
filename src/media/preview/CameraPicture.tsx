import { Loading } from '@/ui/loading/Loading';
import { VideoElement } from '../video/VideoElement';
import './camera-preview.css';

type Props = { stream: MediaStream | null | undefined; isMirrored?: boolean };

const waiting = () => <Loading centered />;

/** What a camera sees, in a frame that is there while the camera still opens. */
export const CameraPicture = ({ stream, isMirrored }: Props) => (
  <div className="camera-preview">
    {stream ? (
      <VideoElement stream={stream} renderWhileLoading={waiting} muted mirrorOwnVideo={isMirrored} />
    ) : (
      waiting()
    )}
  </div>
);
