import { useStore } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { NativeShellHelpers } from '@/core/platform';
import { useMessage } from '@/ui/text/useMessage';
import { MediaActions } from '../actions/MediaActions';
import type { MediaSharingOptions } from '../actions/mediaPayloads';
import type { MediaShares } from '../engine/sending/MediaShare';
import { VideoActions } from '../engine/VideoActions';
import { Meeting } from '../MeetingLink';
import { MediaStreamStore } from '../streams/MediaStreamStore';

/** Few show a film, and only one app takes pictures of its screen: the code for both comes when it is asked for. */
let mediaShare: MediaShares | undefined;
const loadAndroid = async () => (await import('./AndroidScreenShare')).AndroidScreenShare;

/** Shares screens, and what is shown in place of one, when the room asks for it. */
export function ScreenShareListener() {
  const say = useMessage();
  const captureAndroid = async () =>
    (await loadAndroid()).startScreenshare(
      {
        title: say('android_screenshare.backgroundMode.title'),
        text: say('android_screenshare.backgroundMode.text'),
      },
      {
        title: say('android_screenshare.popup.title'),
        text: say('android_screenshare.popup.text'),
        buttonTitle: say('buttons.ok'),
      },
    );

  const start = async (options?: MediaSharingOptions) => {
    try {
      if (options) {
        mediaShare ??= (await import('../engine/sending/MediaShare')).MediaShare;
        await VideoActions.startScreenSharing(await mediaShare.start(options));
      } else if (NativeShellHelpers.hasAndroidScreenshare())
        await VideoActions.startScreenSharing(await captureAndroid());
      else await VideoActions.startScreenSharing();
    } catch (error) {
      Logger.error('ScreenShareListener', error);
      Meeting.log.screenSharingFailed(error);
      if (options) MediaActions.closePresentMediaControls();
    }
  };
  const stop = async () => {
    // told once: a file may wait for the end, and a second one would take it away again
    if (NativeShellHelpers.hasAndroidScreenshare()) await (await loadAndroid()).end();
    await VideoActions.stopScreenSharing();
    mediaShare?.end();
  };

  useStore(MediaStreamStore, null, {
    event: 'START_SCREEN_SHARING',
    onEvent: (options) => void start(options),
  });
  useStore(MediaStreamStore, null, { event: 'STOP_SCREEN_SHARING', onEvent: () => void stop() });
  return null;
}
