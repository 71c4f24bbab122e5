import type { MessageId } from '@/locales';
import { Control } from '@/ui/control-bar';
import type { IconName } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';

type Props = {
  icon: IconName;
  label: MessageId;
  /** When that is the better way. */
  tooltip: MessageId;
  onClick: () => void;
  className?: string;
};

/** Another way into the meeting than with camera and microphone. */
export function OtherJoinOptionButton({ icon, label, tooltip, onClick, className }: Props) {
  return (
    <Tooltip text={tooltip}>
      <Control icon={icon} label={<Text id={label} />} onClick={onClick} className={className} />
    </Tooltip>
  );
}
