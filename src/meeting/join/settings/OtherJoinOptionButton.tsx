import type { MessageId } from '@/locales';
import { ButtonBarItem } from '@/ui/control-bar';
import type { IconName } from '@/ui/icon/Icon';

type Props = {
  icon: IconName;
  label: MessageId;
  /** When that is the better way. */
  tooltip?: MessageId;
  onClick: () => void;
  className?: string;
};

/** Another way into the meeting than with camera and microphone. */
export function OtherJoinOptionButton(props: Props) {
  return <ButtonBarItem {...props} />;
}
