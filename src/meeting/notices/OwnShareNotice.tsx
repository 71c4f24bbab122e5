import { useStore } from '@/core/dispatcher';
import { MediaActions, MediaStreamStore } from '@/media';
import { Presentations } from '@/meeting/state';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';

const whatIsShared = () => {
  const isCamera = MediaStreamStore.isSharing2ndCamera();
  if (MediaStreamStore.getMediaFileBeingPresented()) return undefined;
  if (!isCamera && !MediaStreamStore.isScreenSharing()) return undefined;
  return isCamera ? 'video.own_screen_share.2nd_camera' : 'video.own_screen_share.screen';
};

/** Whoever shares something looks at the others: this line alone reminds them, and ends it. */
export function OwnShareNotice() {
  const shared = useStore(MediaStreamStore, whatIsShared);
  // a document or the whiteboard that somebody else has begun since
  const isCovered = useStore(Presentations, () => Presentations.getActive() !== undefined);
  if (!shared) return null;
  return (
    <Notice
      kind="live"
      icon="video-arrow-solid"
      actions={
        <NoticeAction isMain onClick={MediaActions.stopScreenSharing}>
          <Text id="video.own_screen_share.stop" />
        </NoticeAction>
      }
    >
      <Text id={isCovered ? 'video.own_screen_share.covered' : shared} />
    </Notice>
  );
}
