import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { VirtualBackgroundSettings } from '../devices/devicePayloads';
import { VideoInputStore } from '../devices/VideoInputStore';
import { VideoActions } from '../engine/VideoActions';
import { MediaStreamStore } from '../streams/MediaStreamStore';

let laying: Promise<void> | undefined;

/** Keeps the choice, and lays it behind the viewer at once where a call shows them. */
export async function chooseBackground(choice: VirtualBackgroundSettings): Promise<void> {
  const before = VideoInputStore.getVBSettings();
  VideoActions.setVBSettings(choice.enabled, choice.url);
  if (!MediaStreamStore.getLocalMediaStream()) return;
  laying ??= follow(before).finally(() => {
    laying = undefined;
  });
  await laying;
}

/** Who tries one after the other is shown with the last one: those between would only show the room for longer. */
async function follow(before: VirtualBackgroundSettings | undefined): Promise<void> {
  let laid = before;
  for (;;) {
    const wanted = VideoInputStore.getVBSettings();
    if (!wanted || wanted === laid) return;
    if (await VideoActions.toggleBackgroundEffect(wanted.enabled, wanted.url)) laid = wanted;
    // the camera is off by now, and people know why: the choice waits for it
    else if (!MediaStreamStore.getLocalMediaStream()) return;
    else if (wanted === VideoInputStore.getVBSettings()) {
      Toasts.error(<Text id="virtual_backgrounds.preview_failed" />);
      // what people read must be what the others see
      VideoActions.setVBSettings(laid?.enabled ?? false, laid?.url);
      return;
    }
  }
}
