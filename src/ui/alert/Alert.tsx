import { type MouseEventHandler, type ReactNode, useEffect, useId, useRef } from 'react';
import { Button } from '../button/Button';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { scrollIfNeeded } from '../layout/scrolling';
import { useMessage } from '../text';
import './alert.css';

export type AlertType = 'info' | 'success' | 'warning' | 'error' | 'accent' | 'muted';

type Props = {
  open: boolean;
  type?: AlertType;
  message?: ReactNode;
  closable?: boolean;
  /** The owner decides whether the alert goes away. */
  onClosed?: () => void;
  /** Each type has its own sign; false shows none. */
  icon?: IconName | false;
  /** What an action button says. */
  button?: ReactNode;
  onButtonClick?: MouseEventHandler<HTMLButtonElement>;
  /** Scrolls into view when it appears. */
  ensureVisible?: boolean;
  id?: string;
  className?: string;
  children?: ReactNode;
};

const signs: Record<AlertType, IconName> = {
  info: 'info',
  success: 'check',
  warning: 'info',
  error: 'circle-alert',
  accent: 'info',
  muted: 'info',
};

function Shown({
  type = 'info',
  message,
  closable,
  onClosed,
  icon = signs[type],
  button,
  onButtonClick,
  ensureVisible,
  id,
  className,
  children,
}: Props) {
  const say = useMessage();
  const messageId = useId();
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (ensureVisible && box.current) scrollIfNeeded(box.current);
  }, [ensureVisible]);
  return (
    <div
      ref={box}
      id={id}
      className={classes('alert', `alert--${type}`, className)}
      role="alert"
      aria-describedby={message ? messageId : undefined}
      tabIndex={-1}
    >
      {message && (
        <div className="alert__row">
          <Icon name={icon} />
          <div className="alert__message" id={messageId}>
            {message}
          </div>
          {(button || closable) && (
            <div className="alert__end">
              {button && (
                <Button look={type === 'muted' ? 'clear' : type} size="small" onClick={onButtonClick}>
                  {button}
                </Button>
              )}
              {closable && (
                <IconButton
                  icon="remove"
                  size="small"
                  label={say('aria-label.close_alert')}
                  onClick={() => onClosed?.()}
                />
              )}
            </div>
          )}
        </div>
      )}
      {children}
    </div>
  );
}

/** A message in its place on the page. It never hides by itself. */
export function Alert(props: Props) {
  return props.open ? <Shown {...props} /> : null;
}
