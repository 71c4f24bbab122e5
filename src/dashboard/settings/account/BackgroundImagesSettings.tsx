import { Platform } from '@/core/platform';
import { MediaPreview, VirtualBackgroundList, VirtualBackgroundSettings } from '@/media/screens';
import { Text } from '@/ui/text';

/** The pictures that people lay behind themselves in meetings, seen on their own camera where that is possible. */
export function BackgroundImagesSettings() {
  return (
    <>
      <p>
        <Text id="virtual_backgrounds.description" />
      </p>
      {Platform.supportsVirtualBackground() ? (
        <MediaPreview requestAudioVideo videoOnly>
          {({ videoStream }) => <VirtualBackgroundSettings videoStream={videoStream} canDelete />}
        </MediaPreview>
      ) : (
        <VirtualBackgroundList canChoose={false} canDelete />
      )}
    </>
  );
}
