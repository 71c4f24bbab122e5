import type { MessageId } from '@/locales';
import { classes } from '@/ui/classes';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import './connect-method.css';

type Props = {
  id: string;
  icon: IconName;
  /** What the glyph says where the words alone don't tell the ways apart. */
  sign?: MessageId;
  heading: MessageId;
  description: MessageId;
  onClick: () => void;
  disabled?: boolean;
  autoFocus?: boolean;
  /** Whether the button is as wide as the dialog. */
  blockButton?: boolean;
};

/** One way into the meeting, and who it is for. */
export function ConnectMethodOption({ id, icon, sign, heading, description, blockButton, ...button }: Props) {
  const say = useMessage();
  return (
    <button
      type="button"
      id={id}
      className={classes('connect-method', blockButton && 'connect-method--block')}
      {...button}
    >
      <Icon name={icon} title={sign && say(sign)} />
      <span>
        <span className="strong">
          <Text id={heading} />
        </span>
        <span className="connect-method__description">
          <Text id={description} />
        </span>
      </span>
    </button>
  );
}
