import { useStore } from '@/core/dispatcher';
import { MediaActions, MediaStreamStore } from '@/media';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';

const whatIsShared = () => {
  if (MediaStreamStore.getMediaFileBeingPresented()) return undefined;
  if (MediaStreamStore.isSharing2ndCamera()) return 'video.own_screen_share.2nd_camera';
  return MediaStreamStore.isScreenSharing() ? 'video.own_screen_share.screen' : undefined;
};

/** Whoever shares something looks at the others: this line alone reminds them, and ends it. */
export function OwnShareNotice() {
  const shared = useStore(MediaStreamStore, whatIsShared);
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
      <Text id={shared} />
    </Notice>
  );
}
