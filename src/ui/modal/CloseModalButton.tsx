import { IconButton } from '../button/IconButton';
import { useMessage } from '../text';

/** The way out in a dialog's corner, also for frames that are built by hand. */
export function CloseModalButton({ onClose }: { onClose: () => void }) {
  const say = useMessage();
  return (
    <IconButton
      className="modal__close"
      icon="remove"
      label={say('aria-label.close_modal')}
      onClick={() => onClose()}
    />
  );
}
