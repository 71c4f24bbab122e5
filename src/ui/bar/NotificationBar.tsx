import type { MouseEventHandler, ReactNode } from 'react';
import { Button } from '../button/Button';
import { IconButton } from '../button/IconButton';
import { Icon, type IconName } from '../icon/Icon';
import { useMessage } from '../text';
import { Bar } from './Bar';

type Props = {
  id?: string;
  color?: 'accent' | 'success' | 'info' | 'warning' | 'error';
  size?: 'small' | 'large';
  icon?: IconName | false;
  className?: string;
  message?: ReactNode;
  messageClassName?: string;
  /** What an action button says. */
  button?: ReactNode;
  onButtonClick?: MouseEventHandler<HTMLButtonElement>;
  closable?: boolean;
  /** The owner decides whether the bar goes away. */
  onClosed?: () => void;
};

/** A notice across the whole page. It never hides by itself. */
export function NotificationBar({
  id,
  color = 'warning',
  size = 'large',
  icon = 'warning',
  className = 'bar--bordered-bottom',
  message,
  messageClassName,
  button,
  onButtonClick,
  closable = false,
  onClosed,
}: Props) {
  const say = useMessage();
  return (
    <Bar id={id} color={color} size={size} className={className} role="status">
      <div className="bar__message">
        <Icon name={icon} />
        <span className={messageClassName}>{message}</span>
      </div>
      {(button || closable) && (
        <div className="bar__end">
          {button && (
            <Button size="small" onClick={onButtonClick}>
              {button}
            </Button>
          )}
          {closable && (
            <IconButton
              icon="remove"
              size="small"
              label={say('buttons.close')}
              onClick={() => onClosed?.()}
            />
          )}
        </div>
      )}
    </Bar>
  );
}
