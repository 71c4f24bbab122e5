import type { MessageId } from '@/locales';
import type { IconName } from '@/ui/icon/Icon';
import { Row } from '@/ui/list/Row';
import { Text } from '@/ui/text';

type Props = {
  icon: IconName;
  label: MessageId;
  /** When that is the better way. */
  tooltip?: MessageId;
  onClick: () => void;
  className?: string;
};

/** Another way into the meeting than with camera and microphone. */
export const OtherJoinOptionButton = ({ label, tooltip, ...row }: Props) => (
  <Row title={<Text id={label} />} note={tooltip && <Text id={tooltip} />} {...row} />
);
