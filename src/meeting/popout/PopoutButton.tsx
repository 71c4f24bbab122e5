import { IconButton } from '@/ui/button/IconButton';
import { useMessage } from '@/ui/text';

/** A button in the corner of what it moves out. */
export function PopoutButton({ onClick }: { onClick: () => void }) {
  const say = useMessage();
  return (
    <IconButton
      className="popout-button"
      icon="external-link"
      size="small"
      label={say('popout.tooltip')}
      onClick={onClick}
    />
  );
}
