/*
 * Draws a notice in place while its owner keeps it open. Alert mounts Shown only when open is
 * true, so the hooks and the scroll effect in Shown start afresh at each opening. The icon and the
 * buttons appear only with a message; children are drawn below, with or without one.
 */
import { type ReactNode, useEffect, useId, useRef } from 'react';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { scrollIfNeeded } from '../layout/scrolling';
import { useMessage } from '../text';
import { NoticeButtons, type NoticeButtonsProps } from './NoticeButtons';
import './alert.css';

export type AlertType = 'info' | 'success' | 'warning' | 'error' | 'accent' | 'muted';

type Props = NoticeButtonsProps & {
  open: boolean;
  type?: AlertType;
  message?: ReactNode;
  /** Each type has its own sign; false shows none. */
  icon?: IconName | false;
  /** Scrolls into view when it appears. */
  ensureVisible?: boolean;
  id?: string;
  className?: string;
  children?: ReactNode;
};

/**
 * The Record type stops a new AlertType from compiling until it has a sign here.
 */
const signs: Record<AlertType, IconName> = {
  info: 'info',
  success: 'check',
  warning: 'info',
  error: 'circle-alert',
  accent: 'info',
  muted: 'info',
};

/**
 * The default of icon reads type, so type must come first; a default replaces only undefined, so
 * false stays false.
 */
function Shown({
  type = 'info',
  message,
  icon = signs[type],
  ensureVisible,
  id,
  className,
  children,
  ...buttons
}: Omit<Props, 'open'>) {
  const say = useMessage();
  const messageId = useId();
  const box = useRef<HTMLDivElement>(null);
  // Runs after mounting and when ensureVisible changes; a new message in an open alert does not
  // scroll again.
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
          <NoticeButtons
            {...buttons}
            className="alert__end"
            look={type === 'muted' ? 'clear' : type}
            closeLabel={say('aria-label.close_alert')}
          />
        </div>
      )}
      {children}
    </div>
  );
}

/** A message in its place on the page. It never hides by itself. */
export function Alert({ open, ...shown }: Props) {
  return open ? <Shown {...shown} /> : null;
}
