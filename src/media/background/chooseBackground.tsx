import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { VideoActions } from '../actions/VideoActions';
import type { VirtualBackgroundSettings } from '../devices/devicePayloads';
import { VideoInputStore } from '../devices/VideoInputStore';
import { MediaStreamStore } from '../streams/MediaStreamStore';

/** Keeps the choice, and lays it behind the viewer at once where a call shows them. */
export async function chooseBackground(choice: VirtualBackgroundSettings): Promise<void> {
  const before = VideoInputStore.getVBSettings();
  VideoActions.setVBSettings(choice.enabled, choice.url);
  if (!MediaStreamStore.getLocalMediaStream()) return;
  if (await VideoActions.toggleBackgroundEffect(choice.enabled, choice.url)) return;
  Toasts.error(<Text id="virtual_backgrounds.preview_failed" />);
  const now = VideoInputStore.getVBSettings();
  // what people read must be what the others see
  if (now?.enabled === choice.enabled && now.url === choice.url)
    VideoActions.setVBSettings(before?.enabled ?? false, before?.url);
}
