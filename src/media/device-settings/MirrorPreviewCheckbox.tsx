/*
 * Shows the stored mirror preference the other way round and sends changes through `VideoActions`.
 */
import { useStore } from '@/core/dispatcher';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { VideoInputStore } from '../devices/VideoInputStore';
import { VideoActions } from '../engine/VideoActions';

/** Ticked: one sees oneself as the others do, not as in a mirror. */
export function MirrorPreviewCheckbox({ className }: { className?: string }) {
  // Box and preference are opposites: while this is true the box is empty, and a click sends
  // false, which ticks it once the store has taken it over.
  const isMirrored = useStore(VideoInputStore, VideoInputStore.getMirrorPreviewPreference);
  return (
    <Checkbox
      id="mirror_preview_checkbox"
      name="mirrorPreviewCheckbox"
      className={className}
      checked={!isMirrored}
      onChange={() => VideoActions.setMirrorPreviewPreference(!isMirrored, true)}
    >
      <Text id="virtual_backgrounds.checkbox.description" />
    </Checkbox>
  );
}
