import { useStore } from '@/core/dispatcher';
import { MirrorPreviewCheckbox } from '../device-settings/MirrorPreviewCheckbox';
import { VideoInputStore } from '../devices/VideoInputStore';
import { CameraPicture } from '../preview/CameraPicture';
import { useBackgroundPreview } from '../preview/useBackgroundPreview';
import { MediaStreamStore } from '../streams/MediaStreamStore';
import { VirtualBackgroundList } from './VirtualBackgroundList';

type Props = {
  /** The camera as it is opened for this screen. During a call people see what is sent, where they send it. */
  videoStream: MediaStream | null;
  canDelete?: boolean;
};

/** Chooses what stands behind the viewer, who sees it at once. */
export function VirtualBackgroundSettings({ videoStream, canDelete = false }: Props) {
  const isMirrored = useStore(VideoInputStore, VideoInputStore.getMirrorPreviewPreference);
  const sent = useStore(MediaStreamStore, MediaStreamStore.getLocalMediaStream);
  const preview = useBackgroundPreview(sent ? null : videoStream);
  return (
    <div className="backgrounds-panel">
      <div className="stack">
        <div className="device-settings__picture">
          <CameraPicture {...preview} stream={sent ?? preview.stream} isMirrored={isMirrored} />
        </div>
        <MirrorPreviewCheckbox />
      </div>
      <VirtualBackgroundList canDelete={canDelete} />
    </div>
  );
}
