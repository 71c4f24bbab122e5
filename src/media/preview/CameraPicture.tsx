import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { VideoElement } from '../video/VideoElement';
import { OpeningDevices } from './OpeningDevices';
import './camera-preview.css';

type Props = {
  stream: MediaStream | null | undefined;
  /** The chosen background can't be had, and the room stays hidden. */
  hasFailed?: boolean;
  /** The chosen background is on its way. */
  isLoading?: boolean;
  isMirrored?: boolean;
};

const waiting = () => <Loading centered />;

/** What a camera sees, in a frame that is there while the camera still opens. */
export const CameraPicture = ({ stream, hasFailed, isLoading, isMirrored }: Props) => (
  <div className="camera-preview">
    {hasFailed ? (
      <p className="camera-preview__failed" role="alert">
        <Text id="virtual_backgrounds.preview_failed" />
      </p>
    ) : stream ? (
      <VideoElement isSelf stream={stream} renderWhileLoading={waiting} muted mirrorOwnVideo={isMirrored} />
    ) : isLoading ? (
      <OpeningDevices centered reason="virtual_backgrounds.loading" />
    ) : (
      waiting()
    )}
  </div>
);
