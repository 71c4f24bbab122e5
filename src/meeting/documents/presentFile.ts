import { MediaActions, MediaStreamStore, type PresentableFile } from '@/media';
import { takeStage } from '@/meeting/commands/takeStage';
import { DocumentPresentationActions } from './DocumentPresentationActions';

/** Shows a file to all. */
export const presentFile = (file: PresentableFile): void => takeStage(() => present(file));

/** A film begins when the stage is free of what the viewer has shown before. */
function present(file: PresentableFile): void {
  if (file.isAVFile) DocumentPresentationActions.stopPresenting();
  const isShowing = MediaStreamStore.isScreenSharing() || MediaStreamStore.isSharing2ndCamera();
  if (!isShowing) {
    MediaActions.presentMediaFile(file);
    return;
  }
  const stop = MediaStreamStore.listen('SCREEN_SHARING_STATUS_CHANGE', () => {
    if (MediaStreamStore.isScreenSharing() || MediaStreamStore.isSharing2ndCamera()) return;
    stop();
    MediaActions.presentMediaFile(file);
  });
  MediaActions.stopScreenSharing();
}
