/*
 * Stands on the viewer's side for what they share: a preview where one is possible, a line that
 * follows MediaStreamStore and names the kind of share, and a button that ends it.
 */
import { useStore } from '@/core/dispatcher';
import { MediaActions, MediaStreamStore } from '@/media';
import type { ParticipantRecord, ParticipantVideoEntry } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { TilePicture } from '../tile/TilePicture';

type Props = { participant: ParticipantRecord; video: ParticipantVideoEntry };

/**
 * The order decides: a media file wins over a second camera, and the screen is what remains when
 * neither is reported. The result is a message id, which Text turns into words.
 */
function whatIsShared() {
  if (MediaStreamStore.getMediaFileBeingPresented()) return 'video.own_screen_share.media';
  return MediaStreamStore.isSharing2ndCamera()
    ? 'video.own_screen_share.2nd_camera'
    : 'video.own_screen_share.screen';
}

/** What the viewer shows to the others. A whole screen isn't shown again: it would hold itself, without end. */
export function OwnShare({ participant, video }: Props) {
  const shared = useStore(MediaStreamStore, whatIsShared);
  return (
    <div className="own-share">
      {!video.isSharingWholeScreen && (
        <div className="own-share__preview">
          <TilePicture participant={participant} video={video} isWhole />
        </div>
      )}
      <p className="strong">
        <Text id={shared} />
      </p>
      <Button look="error" icon="remove" onClick={MediaActions.stopScreenSharing}>
        <Text id="video.own_screen_share.stop" />
      </Button>
    </div>
  );
}
