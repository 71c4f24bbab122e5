/*
 * Turns a file and the presentations in the chat context into one button with two roles: it
 * presents the file, or ends that when the file is shown and the viewer may control it. A press
 * goes to presentFile or to the context's stopPresenting.
 */
import { type PresentButtonProps, useChatContext } from '@/chat/room';
import { presentFile } from '@/meeting/documents';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';

/** Shows a shared file to the whole meeting, and ends that. */
export function PresentFileButton({ driveFile, previewModal = false, label = false }: PresentButtonProps) {
  const say = useMessage();
  const { currentParticipant, documentPresentation, driveFilePresentation, stopPresenting } =
    useChatContext();
  const isPresented =
    driveFile.id === documentPresentation?.drive_file_id || driveFile.id === driveFilePresentation?.id;
  const mayControl =
    currentParticipant !== undefined &&
    (currentParticipant.isModerator || currentParticipant.id === documentPresentation?.presenter_id);
  // A shown file that the viewer may not control gives false here, so the button keeps the words
  // for presenting but is disabled further down.
  const isStop = isPresented && mayControl;
  const press = () => {
    if (isStop) return stopPresenting(driveFile);
    // Closes the preview before presenting begins; stopping returns earlier and leaves it open.
    if (previewModal) ModalActions.hide();
    presentFile(driveFile);
  };
  const words = isStop ? 'docshare.button.stop_presenting' : 'docshare.button.present';
  const common = {
    id: isStop ? 'stop_presenting' : 'present',
    disabled: isPresented && !mayControl,
    onClick: press,
  };
  return label ? (
    <Button look={isStop ? 'error' : 'tertiary'} icon="desktop" {...common}>
      <Text id={words} />
    </Button>
  ) : (
    <IconButton icon="desktop" size="small" label={say(words)} {...common} />
  );
}
